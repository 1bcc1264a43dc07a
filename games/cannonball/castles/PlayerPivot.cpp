/*
 * Eases the object's yaw from the last target to a new one; once the progress reaches 1, each
 * frame writes the target itself.
 */
#include "games/cannonball/castles/PlayerPivot.h"

#include "engine/maths/Numbers.h"

namespace Kelvex::Games::CannonBall {

void PlayerPivot::StartRotating(float target, float duration) {
    _startRotation = _targetRotation;
    _targetRotation = target;
    _rotationDuration = duration;
    _rotationProgress = 0;
}

void PlayerPivot::OnFrame() {
    float angle = _targetRotation;
    if (IsRotating()) {
        _rotationProgress += Time::Step() / _rotationDuration;
        // From 240 to 0 it eases towards 360, so the turn goes on upwards instead of running back.
        angle = SmoothStep(_startRotation, _targetRotation + (_startRotation > _targetRotation ? 360 : 0), _rotationProgress);
    }
    Object().SetEuler({0, angle, 0});
}

REGISTER_TYPE(PlayerPivot)
REGISTER_TYPE(CastleSlot)

}
