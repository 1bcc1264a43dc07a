/*
 * Applies one pointer mode, shared by the whole process, to the mouse pointer on each frame.
 * Changing the mode only stores it; the next OnFrame of a controller shows it.
 */
#include "core/ui/Cursors.h"

#include "engine/base/ProcessWide.h"
#include "engine/input/Cursor.h"

namespace Kelvex::GamesFramework::Utils {

CursorController::CursorType& CursorController::CurrentCursorType() {
    static ProcessWide<CursorType> current;
    return *current;
}

void CursorController::OnStarted() {
    // Checked before the shared mode is touched, so a bad number leaves it unchanged.
    if (useThisInStart < CursorType::Default || useThisInStart > CursorType::CustomGrab)
        throw std::out_of_range("There is no pointer mode " + std::to_string(int(useThisInStart)));
    CurrentCursorType() = useThisInStart;
}

void CursorController::OnFrame() { Show(CurrentCursorType()); }
// The shared mode stays, so the picture returns with the next frame after enabling.
void CursorController::OnDisabled() { Show(CursorType::Default); }

void CursorController::Show(CursorType type) {
    // Runs each frame, so an unchanged mode ends here.
    if (std::exchange(_shown, type) == type) return;
    auto& picture = type == CursorType::Custom ? normalTexture : grabTexture;
    if (type == CursorType::Default || !picture) return Cursor::Show(nullptr);
    Vec2 size = picture->Size();
    // The middle across: a picture of 64 by 32 with a pivot of 0.25 gives (32, 8).
    Cursor::Show(picture, {size.x / 2, size.y * CursorPivotY});
}

REGISTER_TYPE(CursorController)

}
