/*
 * Shows a hand sprite at the mouse and hides the system's pointer meanwhile. InputWrapper closes
 * and opens the hand with the main button, while the hand follows the mouse each frame and gives
 * way to the system's pointer over the interface.
 */
#include "games/cakestack3d/hand/GrabbingHandCursor.h"

#include "core/build/MobilePlatformDetector.h"
#include "engine/drawing/Texture.h"
#include "engine/input/Cursor.h"
#include "engine/input/PointerHooks.h"

namespace Kelvex::Games::CakeStack3D {

void InputWrapper::OnFrame() {
    if (Input::ButtonWentDown(0)) _cursor->Clench();
    if (Input::ButtonWentUp(0)) _cursor->Unclench();
}

bool GrabbingHandCursor::EnabledForPlatform() { return !Utils::MobilePlatformDetector::IsMobilePlatform(); }

void GrabbingHandCursor::OnCreated() {
    if (!_spriteRenderer) _spriteRenderer = Object().Find<SpriteRenderer>();
    Unclench();
    Hide();
}

void GrabbingHandCursor::Show() {
    if (!EnabledForPlatform()) return;
    _spriteRenderer->SetOn(true);
    ShowSystemPointer(false);
}

void GrabbingHandCursor::Hide() {
    _spriteRenderer->SetOn(false);
    ShowSystemPointer(true);
}

/// A clear picture takes the place of the system's pointer.
void GrabbingHandCursor::ShowSystemPointer(bool visible) {
    // Does nothing unless the state changes, as OnFrame asks in each frame. At the start
    // _hidesPointer is false, so the first Hide leaves the pointer alone.
    if (std::exchange(_hidesPointer, !visible) == !visible) return;
    Cursor::Show(visible ? nullptr : AssetRef<Texture>(Texture::MakeEmpty({8, 8})));
}

void GrabbingHandCursor::OnFrame() {
    Object().SetPosition(Input->MouseWorldPosition() + Vec3(0, 0, ZOffset));
    // The hand lies behind buttons.
    if (_spriteRenderer->IsOn()) ShowSystemPointer(Pointers::IsOverInterface());
}
// Otherwise the clear picture would outlast the hand.
void GrabbingHandCursor::OnDestroyed() { ShowSystemPointer(true); }

REGISTER_TYPE(InputWrapper)
REGISTER_TYPE(GrabbingHandCursor)

}
