/*
 * Flies a released object forward, stepping its speed, heading and remaining life by the frame
 * time. When that life runs out, it goes back to its pool if it was taken from one, and is
 * otherwise switched off.
 */
#include "framework/kit/objects/CastleChicken.h"

#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Common {

void CastleChicken::Instantiate(Poolable& from, CannonBall::ObjectPool& pool) {
    Poolable::Instantiate(from, pool);
    // One that is used again has to wait for its next release.
    _released = false;
}

void CastleChicken::FlyFreeChicken(Vec3 direction) {
    Object().SetParent(nullptr);
    if (_chickenAnimator) _chickenAnimator->SetTrigger(_chickenReleaseTriggerName);
    _released = true;
    _currentSpeed = 0, _currentLifespan = _lifespan;
    _targetOrientation = LookRotation(direction);
}

void CastleChicken::OnFrame() {
    if (!_released) return;
    float step = Time::Step();
    _currentSpeed = MoveTowards(_currentSpeed, _flightSpeed, _flightAccelerationFactor * step);
    // Moves along the present heading before turning, so the flight bends towards the target
    // direction.
    Object().SetPosition(Object().Position() + Object().Forward() * _currentSpeed * step);
    Object().SetRotation(RotateTowards(Object().Rotation(), _targetOrientation, _flightTurnRate * step));
    if ((_currentLifespan -= step) > 0) return;
    _released = false;
    if (IsTaken()) Release();
    else Object().SetActive(false);
}

REGISTER_TYPE(CastleChicken)

}
