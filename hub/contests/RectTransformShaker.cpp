/*
 * Shakes one object in rounds and puts it back as it was. Its place and angles are remembered at
 * the first play only, as a later one may begin in the middle of a shake and would keep a shaken
 * place.
 */
#include "hub/contests/RectTransformShaker.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

void RectTransformShaker::PlayShakeAnimation(bool once) {
    if (!shakeTransform) return;
    if (!_originalPosition) {
        _originalPosition = shakeTransform->LocalPosition();
        _originalEulerAngles = shakeTransform->LocalEuler();
    }
    _shakeTween.Stop();
    shakeTransform->SetLocalRotation({1, 0, 0, 0});
    // Gives the sequence functions that make the shakes. Object and duration are copied into them,
    // so they do not reach back into this component.
    auto shake = [this](Animate::Of what, Vec3 strength, int vibrato, float randomness) {
        return [=, object = shakeTransform, duration = shakeDuration] {
            return Animate::Shake(*object, what, strength, duration, vibrato, randomness);
        };
    };
    // Moving and turning run together, then comes a pause: by default a round takes 0.7 + 1.5 =
    // 2.2 seconds.
    _shakeTween = Sequence()
                      .Append(shake(Animate::Of::LocalPosition, Vec3(shakePositionStrength, shakePositionStrength, 0),
                                    shakePositionVibrato, shakePositionRandomness))
                      .Join(shake(Animate::Of::LocalEuler, Vec3(0, 0, shakeRotationStrength), shakeRotationVibrato,
                                  shakeRotationRandomness))
                      .Interval(holdDuration)
                      .Start(*this, {.loops = once ? 1 : 0});
}

void RectTransformShaker::StopShakeAnimation() {
    _shakeTween.Stop();
    if (!shakeTransform || !_originalPosition) return;
    // Nothing may still be moving the object when the old values are written, or they would be
    // overwritten.
    Animate::StopAllOf(*shakeTransform);
    shakeTransform->SetLocalPosition(*_originalPosition);
    shakeTransform->SetLocalEuler(*_originalEulerAngles);
}

void RectTransformShaker::ResetShakeAnimation() {
    StopShakeAnimation();
    PlayShakeAnimation();
}

REGISTER_TYPE(RectTransformShaker)

}
