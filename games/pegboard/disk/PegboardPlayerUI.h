#pragma once
#include "games/pegboard/pips/PegboardLights.h"

namespace Kelvex::Games::Pegboard {

/// Shows the marbles that are still to be dropped, as far as it has pictures for them.
class PegboardPlayerUI : public PegboardLights {
public:
    void OnEnter();
    void TurnOnMarbleAmount(int marbleAmount);
    void TurnOffLastMarble();

protected:
    float FadeTime() const override { return alphaTweenTime; }
    Animation Turn(Image& image, bool on) override;

private:
    std::vector<Ref<Image>> marbleImages;
    float alphaTweenTime = 1;
    /// How they hop as they change.
    Vec3 punch{0};
    float elasticity = 0.1f;
    int vibrato = 10;
    float scaleTweenTime = 1;

    std::vector<Ref<Image>> marbleOnList, marbleOffList;
    DESCRIBE(PegboardPlayerUI, (PegboardLights), marbleImages, alphaTweenTime, punch, elasticity, vibrato, scaleTweenTime)
};

}
