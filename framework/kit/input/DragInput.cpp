/*
 * Turns pointer events into a drag and tells listeners how it goes. The pointer hooks follow one
 * finger and call Press, Drag and Release, which the hovering kind overrides in part. The flags
 * for dragging and success decide which events may still come, so a cancelled drag stays silent
 * until the next press.
 */
#include "framework/kit/input/DragInput.h"

#include "core/helpers/InputUtil.h"
#include "engine/camera/Camera.h"
#include "engine/input/Input.h"
#include "framework/exit/MayPlay.h"

namespace Kelvex::GamesFramework::Manager {

REGISTER_TYPE(DragInput)
REGISTER_TYPE(DragAndHoverInput)

void DragInput::OnPointerDown(PointerEvent& event) {
    // While one finger holds the object, a second is ignored.
    if (!event.CanPress() || (_pointer != none && _pointer != event.pointer)) return;
    _pointer = event.pointer, _pixel = event.position;
    Press();
}
void DragInput::OnPointerHeld(PointerEvent& event) {
    if (event.pointer != _pointer) return;
    _pixel = event.position;
    Drag();
}
void DragInput::OnPointerUp(PointerEvent& event) {
    if (event.pointer != _pointer) return;
    _pixel = event.position;
    _pointer = none;
    Release();
}
void DragInput::OnDisabled() {
    // Done even without a drag, so that a finger whose release is never seen can't block the next
    // press.
    _pointer = none;
    if (!_isDragging) return;
    // A scene that ends may have no camera any more.
    if (Camera::Main()) DragFailed(GetMousePosition());
    ResetState();
}

Vec3 DragInput::GetMousePosition() const {
    // While it hovers no finger holds it.
    return Utils::InputUtil::WorldPositionUnder(_pointer == none ? Input::PointerPosition() : _pixel, Object());
}

void DragInput::Press() {
    if (!MayPlay()) return;
    _dragStartPosition = GetMousePosition();
    _isDragSuccessful = false;
    DragStart(GetMousePosition());
    _isDragging = true;
    CheckSuccess();
}

// Runs on the press as well, so a MinDragDistance of 0 counts at once. The flag is set after the
// event: listeners still see IsDragSuccessful as false.
void DragInput::CheckSuccess() {
    if (_isDragSuccessful || glm::distance(GetMousePosition(), _dragStartPosition) < MinDragDistance) return;
    DragSuccessful(GetMousePosition());
    _isDragSuccessful = true;
}

void DragInput::Drag() {
    if (!_isDragging) return;
    // Play that stops in the middle of a drag makes it fail; listeners hear so before the state is
    // cleared.
    if (!MayPlay()) {
        DragFailed(GetMousePosition());
        return ResetState();
    }
    CheckSuccess();
    DragUpdate(GetMousePosition());
}

void DragInput::Release() {
    if (!_isDragging) return;
    if (!_isDragSuccessful) return DragFailed(GetMousePosition());
    // Cleared before the event, so listeners to DragEnd already see the drag as over.
    ResetState();
    DragEnd(GetMousePosition());
}

void DragAndHoverInput::Press() {
    if (!MayPlay()) return;
    if (!_isHovering) return DragInput::Press();
    ResetState();
    DragStart(GetMousePosition());
    _isDragging = true;
}

// A drag that counted but isn't accepted here is not ended: _isDragging stays set and OnFrame
// takes over the updates.
void DragAndHoverInput::Release() {
    if (!_isDragging) return;
    if (!_isDragSuccessful) return DragFailed(GetMousePosition());
    if (_isDragAccepted) {
        ResetState();
        return DragEnd(GetMousePosition());
    }
    Hovering();
    _isHovering = true;
}

void DragAndHoverInput::ResetState() {
    DragInput::ResetState();
    _isHovering = false;
}

// Either edge of the click will do, but only where the drop is accepted; elsewhere the thing
// hovers on.
bool DragAndHoverInput::ShouldTriggerDragEnd() const {
    return (Input::ButtonWentDown(0) || Input::ButtonWentUp(0)) && _isDragAccepted;
}

void DragAndHoverInput::OnFrame() {
    // While play is halted the hovering merely pauses; it doesn't fail as a held drag does.
    if (!_isHovering || !MayPlay()) return;
    DragUpdate(GetMousePosition());
    if (!ShouldTriggerDragEnd()) return;
    ResetState();
    DragEnd(GetMousePosition());
}

}
