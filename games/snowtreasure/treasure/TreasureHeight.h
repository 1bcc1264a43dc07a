#pragma once
#include "engine/animation/Animate.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// Treasure that grows out of the snow as there is more of it.
class TreasureHeight : public Component {
protected:
    /// From 0 to 1, in so many seconds.
    void SetFilled(float part, float duration);

private:
    Ref<SceneObject> visualTf;
    /// Whether heights are those in its parent, not in the world.
    bool useLocalPos = false;
    float depletedHeight = 0, filledHeight = 0;
    Animation _rising;
    DESCRIBE(TreasureHeight, (Component), visualTf, useLocalPos, depletedHeight, filledHeight)
};

}
