#include "engine/ui/Toggle.h"

namespace Engine {

void Toggle::SetValue(bool on) {
    if (value == on) return;
    SetSilently(on);
    onChanged(on);
}

void Toggle::SetSilently(bool on) {
    value = on;
    if (mark) mark->SetActive(on);
    else SetChosen(on);
}

void Toggle::OnEnabled() {
    Control::OnEnabled();
    SetSilently(value);
}

void Toggle::OnPointerClick(PointerEvent& event) {
    if (event.IsPrimary() && IsInteractable()) SetValue(!value);
}

REGISTER_TYPE(Toggle)

}
