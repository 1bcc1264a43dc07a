/*
 * Turns the place of one finger within a box into a direction and moves the knob along with it.
 * The pointer that presses first owns the stick, and others are ignored until it lifts or the
 * component is disabled, both of which centre the knob.
 */
#include "world/garden/players/LookJoystick.h"

namespace Kelvex::Games::Garden {

void LookJoystick::OnPointerDown(PointerEvent& event) {
    if (!event.CanPress() || _pointer) return;
    // Has to be set before OnPointerHeld, which ignores pointers other than the owner.
    _pointer = event.pointer;
    OnPointerHeld(event);
}

void LookJoystick::OnPointerHeld(PointerEvent& event) {
    auto* box = Rectangle::Of(Object());
    auto at = box->PointFromScreen(event.position);
    if (_pointer != event.pointer || !at) return;
    // How far the knob can go from the middle: a box of 200 and a knob of 80 leave 60, so a finger
    // 30 to the right gives 0.5. Beyond 60 the length is cut to 1, which keeps the knob inside.
    Vec2 reach = (box->Size() - knob->Size()) / 2.0f;
    _direction = (*at - box->Area().Centre()) / reach;
    if (float length = glm::length(_direction); length > 1) _direction /= length;
    knob->SetAnchoredPosition(_direction * reach);
}

void LookJoystick::OnPointerUp(PointerEvent& event) {
    if (_pointer == event.pointer) LetGo();
}

void LookJoystick::LetGo() {
    _pointer.reset();
    _direction = {0, 0};
    if (knob) knob->SetAnchoredPosition({0, 0});
}

REGISTER_TYPE(LookJoystick)

}
