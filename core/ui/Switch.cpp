/*
 * Keeps an on/off state and plays the animation for it, at once or with a transition. SetStateOn
 * and SetStateOff raise no events; only Toggle does.
 */
#include "core/ui/Switch.h"

namespace Common::Components {

namespace {

const int SwitchOnState = Animator::Id("Switch On"), SwitchOffState = Animator::Id("Switch Off");
const int OnInstantState = Animator::Id("On Instant"), OffInstantState = Animator::Id("Off Instant");

}

void Switch::OnCreated() {
    if (!animator) animator = Object().Find<Animator>();
}

void Switch::Show(bool on, int state) {
    if (animator && animator->IsLive()) animator->Play(state);
    // Recorded even when no live animator could play it.
    _on = on;
}

void Switch::SetStateOn(bool instant) { Show(true, instant ? OnInstantState : SwitchOnState); }
void Switch::SetStateOff(bool instant) { Show(false, instant ? OffInstantState : SwitchOffState); }

void Switch::Toggle() {
    // Listeners here still see the old state; those of the later events see the new one.
    onToggle();
    if (_on) {
        SetStateOff(false);
        onToggledOff();
    } else {
        SetStateOn(false);
        onToggledOn();
    }
}

REGISTER_TYPE(Switch)

}
