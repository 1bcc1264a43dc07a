#pragma once
#include "engine/animation/Animate.h"
#include "engine/describe/Type.h"

namespace Kelvex::Vovez::LearningSummary::Contest {
using namespace Engine;

/// Shakes something every now and then, so that it is noticed: a prize that waits to be opened.
class RectTransformShaker : public Component {
public:
    /// Again and again, unless it is to be once only.
    void PlayShakeAnimation(bool once = false);
    void StopShakeAnimation();
    void ResetShakeAnimation();

private:
    /// May be missing.
    Ref<SceneObject> shakeTransform;
    /// In seconds.
    float shakeDuration = 0.7f, holdDuration = 1.5f;
    float shakePositionStrength = 10, shakePositionRandomness = 90, shakeRotationStrength = 25, shakeRotationRandomness = 90;
    int shakePositionVibrato = 10, shakeRotationVibrato = 10;

    Animation _shakeTween;
    std::optional<Vec3> _originalPosition, _originalEulerAngles;
    DESCRIBE(RectTransformShaker, (Component), shakeTransform, shakeDuration, holdDuration, shakePositionStrength,
             shakePositionVibrato, shakePositionRandomness, shakeRotationStrength, shakeRotationVibrato, shakeRotationRandomness,
             PlayShakeAnimation, StopShakeAnimation, ResetShakeAnimation)
};

}
