#pragma once
#include "engine/animation/Animate.h"
#include "engine/drawing/DrawGroup.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// Fades a child, with all that it wears.
class VisibilityController : public Component {
public:
    void Setup();
    /// Where there is nothing to fade, nobody is told that it is done.
    void SetAlpha(float alpha, float duration, Callback<> onComplete = {});

private:
    static constexpr float TOLERANCE = 0.0001f;
    /// What fades; its own object's, unless the scene names one.
    Ref<DrawGroup> figure;
    Animation _fade;
    DESCRIBE(VisibilityController, (Component), figure)
};

}
