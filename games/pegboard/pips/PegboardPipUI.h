#pragma once
#include "games/pegboard/pips/PegboardLights.h"

namespace Kelvex::Games::Pegboard {

/// The meter that right answers fill: two rows of pips, each with a marble at its end.
class PegboardPipUI : public PegboardLights {
public:
    void OnEnter();
    /// What no longer fits is left out.
    void IncreasePipAmount(int pipScore);
    void ResetPipCharge();

    /// Those that are lit, or about to be.
    const std::vector<Ref<Image>>& HasBeenTweened() const { return hasBeenTweened; }
    float PipOpacityTweenTime() const { return pipOpacityTweenTime; }
    const std::deque<Ref<Image>>& PipLightUpQueue() const { return _lightUpQueue; }

protected:
    float FadeTime() const override { return pipOpacityTweenTime; }

private:
    /// How many pips are left once the row is full.
    int Fill(const std::vector<Ref<Image>>& row, std::size_t marker, bool& isCompleted, int pips);
    void LightUp(const Ref<Image>& image);

    /// For one pip, in seconds.
    float pipOpacityTweenTime = 1;
    std::vector<Ref<Image>> leftPipPieces, rightPipPieces;
    /// One lights when the left row is full, one with the right row.
    std::vector<Ref<Image>> marbleMarkers;

    bool leftPipCompleted = false, rightPipCompleted = false;
    std::vector<Ref<Image>> hasBeenTweened;
    DESCRIBE(PegboardPipUI, (PegboardLights), pipOpacityTweenTime, leftPipPieces, rightPipPieces, marbleMarkers)
};

}
