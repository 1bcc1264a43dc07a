#pragma once
#include "engine/describe/Type.h"
#include "engine/drawing/Texture.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// Shows the mouse pointer for the one pointer mode that the whole app shares:
///
///     CursorController::CurrentCursorType() = CursorController::CursorType::CustomGrab;
class CursorController : public Component {
public:
    enum class CursorType { Default, Custom, CustomGrab };
    static CursorType& CurrentCursorType();

    static void ResetToDefaultCursor() { CurrentCursorType() = CursorType::Default; }
    void ResetToDefaultCursorInstanceMethod() { ResetToDefaultCursor(); }
    void ShowCustomCursor() { CurrentCursorType() = CursorType::Custom; }
    void ShowCustomGrabCursor() { CurrentCursorType() = CursorType::CustomGrab; }

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Show(CursorType type);

    CursorType useThisInStart = CursorType::Default;
    AssetRef<Texture> normalTexture, grabTexture;
    /// From the upper edge of the pictures, in parts of their height.
    float CursorPivotY = 0;
    CursorType _shown = CursorType::Default;
    DESCRIBE(CursorController, (Component), useThisInStart, normalTexture, grabTexture, CursorPivotY,
             ResetToDefaultCursorInstanceMethod, ShowCustomCursor, ShowCustomGrabCursor)
};
DESCRIBE_ENUM(CursorController::CursorType, Default, Custom, CustomGrab)

}
