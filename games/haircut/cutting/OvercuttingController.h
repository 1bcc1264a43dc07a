#pragma once
#include "games/haircut/cutting/HairCutter.h"

namespace Kelvex::Games::Haircut {

/// Notices when too much comes off: the finished style, unseen, is cut by the same strokes. The visible hair leads it.
class OvercuttingController : public HairCutter {
public:
    float currentOvercutCount = 0;

    void GenerateHairCutMesh() override;
    void Follow(Vec2 point) { Draw(point, distanceCheck); }
    /// The finger is gone, or may no longer cut.
    void LetGo() { EndCut(); }
    /// The visible hair has been cut.
    void CompleteCut();
    /// A stroke followed no guide.
    void IncrementOvercuts();

protected:
    const HairOutline::Points& OutlineOf(const HairCutData& haircut) const override;

private:
    /// So many strokes beside the guides spoil a haircut.
    float overcutsAllowed = 5;
    /// Between two points of a cut.
    float distanceCheck = 0.5f;

    float startingArea = 0, currentArea = 0;
    DESCRIBE(OvercuttingController, (HairCutter), overcutsAllowed, distanceCheck)
};

}
