/*
 * Lets the object sink evenly from _height above its place, then switches itself off, so that
 * switching it on again starts a new fall.
 */
#include "games/chef/burger/DropOnStart.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(DropOnStart)

void DropOnStart::OnEnabled() {
    _startPosition = Object().LocalPosition();
    _startTime = Time::Seconds();
    // Lifts the object at once, before it can be seen at its resting place.
    OnFrame();
}

void DropOnStart::OnFrame() {
    float part = _duration > 0 ? std::clamp(float(Time::Seconds() - _startTime) / _duration, 0.0f, 1.0f) : 1;
    Object().SetLocalPosition(_startPosition + Vec3(0, _height * (1 - part), 0));
    if (part >= 1) SetOn(false);
}

}
