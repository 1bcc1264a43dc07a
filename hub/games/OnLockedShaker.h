/*
 * Describes a short shake whose length, strength and randomness are fields that can be set for
 * each object.
 */
#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Rectangle.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// Shakes its rectangle: "this is locked".
class OnLockedShaker : public Component {
public:
    void Trigger();
    // Trigger does nothing until a rectangle has been found here.
    void OnEnabled() override { _rt = Rectangle::Of(Object()); }

private:
    float onLockedDur = 0.75f;
    /// In units of the interface.
    Vec3 onLockedStrength{15, 0, 0};
    int onLockedVibrato = 10;
    float onLockedRandomness = 0;
    Ref<Rectangle> _rt;
    // Kept so that Trigger can tell whether the last shake still runs.
    Animation _onLockedTween;
    DESCRIBE(OnLockedShaker, (Component), onLockedDur, onLockedStrength, onLockedVibrato, onLockedRandomness, Trigger)
};

}
