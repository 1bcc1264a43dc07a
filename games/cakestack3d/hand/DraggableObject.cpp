/*
 * Follows one pointer from press to release and turns its screen positions into movements in the
 * world.
 */
#include "games/cakestack3d/hand/DraggableObject.h"

#include "framework/exit/MayPlay.h"

namespace Kelvex::Games::CakeStack3D {

void DraggableObject::DisableDragging() {
    if (std::exchange(_enabled, false)) Destroy(*this);
}

void DraggableObject::OnPointerDown(PointerEvent& event) {
    if (!_enabled || _pointer || !event.CanPress() || !GamesFramework::MayPlay()) return;
    _pointer = event.pointer;
    _lastFrameMousePosition = Input->ToWorld(event.position);
    MouseDown();
}

void DraggableObject::OnPointerHeld(PointerEvent& event) {
    if (_pointer != event.pointer || !_enabled) return;
    Vec3 now = Input->ToWorld(event.position);
    // Moves on even while play is halted, so that the object does not jump by the whole missed way
    // afterwards.
    Vec3 movement = now - std::exchange(_lastFrameMousePosition, now);
    if (GamesFramework::MayPlay()) MouseDrag(movement);
}

void DraggableObject::OnPointerUp(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    // Forgotten even if dragging is disabled by now; only the event is held back.
    _pointer.reset();
    if (_enabled) MouseUp();
}

REGISTER_TYPE(DraggableObject)

}
