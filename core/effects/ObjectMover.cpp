/*
 * Moves an object by interpolating between a stored start and a target. MoveTo stores both and
 * switches the component on; OnFrame advances the time, and switches it off on arrival.
 */
#include "core/effects/ObjectMover.h"

#include "core/helpers/VectorExtensions.h"
#include "engine/time/Time.h"

namespace Kelvex::Common::Effects {

Vec3 ObjectMover::Position() const { return _moveLocalPosition ? Object().LocalPosition() : Object().Position(); }
void ObjectMover::SetPosition(Vec3 position) {
    _moveLocalPosition ? Object().SetLocalPosition(position) : Object().SetPosition(position);
}

void ObjectMover::MoveTo(Vec3 target, float duration) {
    // Starting from the present place lets a new call take over midway without a jump.
    _startPosition = Position();
    _endPosition = target;
    _duration = duration;
    _progress = 0;
    _moving = true;
    _rotating = false;
    SetOn(true);
}

void ObjectMover::MoveTo(Vec3 target, Quat rotation, float duration) {
    // Has to come first, as it clears _rotating.
    MoveTo(target, duration);
    _startRotation = Object().Rotation();
    _endRotation = rotation;
    _rotating = true;
}

void ObjectMover::OnFrame() {
    _progress += Time::Step();
    if (!_moving) return;
    if (_progress > _duration) {
        // Sets the exact target, since the last step rarely lands on it.
        SetPosition(_endPosition);
        if (_rotating) Object().SetRotation(_endRotation);
        _moving = _rotating = false;
        SetOn(false);
        return;
    }
    // Avoids 0 / 0 when neither the duration nor the elapsed time is above zero.
    float t = _duration > 0 ? _progress / _duration : 1;
    SetPosition(GamesFramework::Utils::Vector3Extensions::SmoothStep(_startPosition, _endPosition, t));
    if (_rotating) Object().SetRotation(glm::slerp(_startRotation, _endRotation, t));
}

REGISTER_TYPE(ObjectMover)

}
