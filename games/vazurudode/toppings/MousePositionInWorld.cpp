/*
 * Tells whether a pointer is held and where it is in the world. A finger is looked up among the
 * current touches; a negative number means the mouse and its button 0.
 */
#include "games/vazurudode/toppings/MousePositionInWorld.h"

#include "engine/camera/Camera.h"
#include "engine/input/Input.h"

namespace Kelvex::Games::VazuRudode::MousePositionInWorld {
using namespace Engine;

namespace {

const Touch* FingerOf(int pointer) {
    auto& touches = Input::Touches();
    auto found = std::ranges::find(touches, pointer, &Touch::finger);
    return found == touches.end() ? nullptr : &*found;
}

}

bool IsHeld(int pointer) {
    if (pointer < 0) return Input::ButtonIsDown(0);
    auto* finger = FingerOf(pointer);
    return finger && finger->phase < TouchPhase::Ended;
}

Vec3 GetWorldPosition(int pointer) {
    auto* finger = FingerOf(pointer);
    // A finger that is no longer among the touches falls back on the pointer's position.
    return Camera::Main()->ScreenToWorld({finger ? finger->position : Input::PointerPosition(), MOUSE_END_POSITION});
}

}
