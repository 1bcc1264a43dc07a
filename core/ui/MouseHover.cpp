/*
 * Decides in each frame whether the pointer shows, so a control disabled under a resting mouse
 * loses it without an exit event.
 */
#include "core/ui/MouseHover.h"

#include "engine/input/Cursor.h"

namespace Kelvex::Common::UI {

void MouseHover::ResetCursor() {
    _pointerIsOver = false;
    ShowPointer(false);
}

void MouseHover::OnFrame() {
    _shouldChangeCursor = !_element || _element->IsInteractable();
    ShowPointer(_pointerIsOver && _shouldChangeCursor);
}

void MouseHover::ShowPointer(bool show) {
    // ResetCursor and OnFrame may ask repeatedly; the cursor is set only on a change.
    if (show == _shows || !_pointer) return;
    _shows = show;
    if (show) Cursor::ShowOver(_pointer, _hotspot);
    else Cursor::ShowOver(nullptr);
}

void MouseHover_Avatar::OnDisabled() {
    if (_onDisableReset) ResetCursor();
}

REGISTER_TYPE(MouseHover)
REGISTER_TYPE(MouseHover_Avatar)

}
