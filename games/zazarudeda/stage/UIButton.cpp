/*
 * Sets off the animation for a press or release, then raises the matching event.
 */
#include "games/zazarudeda/stage/UIButton.h"

namespace Kelvex::Games::ZazaruDeda {

void UIButton::OnStarted() { _animator = Object().Find<Animator>(); }

void UIButton::OnPointerDown(PointerEvent&) {
    TriggerPressAnimation();
    PointerDown();
}

void UIButton::OnPointerUp(PointerEvent&) {
    TriggerReleaseAnimation();
    PointerUp();
}

void UIButton::Trigger(const char* name) {
    // Without an animator, the events are still raised.
    if (_animator) _animator->SetTrigger(name);
}

REGISTER_TYPE(UIButton)

}
