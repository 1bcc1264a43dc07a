/*
 * Keeps a value that is on or off and lets its looks follow. With a knob, a change only sets the
 * value, and OnFrame moves _part towards it step by step; without one, Show is called at once.
 * OnEnabled skips the slide and shows the value as it stands.
 */
#include "engine/ui/Toggle.h"

#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

constexpr float slideSeconds = 0.16f;

}

void Toggle::SetValue(bool on) {
    if (value == on) return;
    SetSilently(on);
    onChanged(on);
}

void Toggle::SetSilently(bool on) {
    value = on;
    // A knob takes its time.
    if (!knob) Show(on);
}

void Toggle::OnCreated() {
    Control::OnCreated();
    // Read before the first Show, which overwrites the knob's position.
    if (knob) _margin = knob->AnchoredPosition().x;
}

void Toggle::OnEnabled() {
    Control::OnEnabled();
    Show(value);
}

void Toggle::OnFrame() {
    Control::OnFrame();
    float wanted = value, step = Time::RealStep() / slideSeconds;
    if (_part != wanted) Show(wanted > _part ? std::min(_part + step, wanted) : std::max(_part - step, wanted));
}

void Toggle::Show(float part) {
    _part = part;
    if (!mark && !knob) SetChosen(value);
    if (mark) {
        mark->SetActive(part > 0);
        if (auto group = mark->Find<CanvasGroup>()) group->opacity = part;
    }
    if (!knob) return;
    // Starts and ends gently: a quarter of the way gives 0.0625 * 2.5, about 0.16.
    float eased = part * part * (3 - 2 * part);
    auto from = knob->AnchorMin(), to = knob->AnchorMax(), pivot = knob->Pivot(), place = knob->AnchoredPosition();
    from.x = to.x = pivot.x = eased;
    // A margin of 4 runs from 4 over 0 to -4, so the knob keeps the same distance from either end.
    place.x = _margin * (1 - 2 * eased);
    knob->SetAnchors(from, to);
    knob->SetPivot(pivot);
    knob->SetAnchoredPosition(place);
}

void Toggle::OnPointerClick(PointerEvent& event) {
    if (!TakesClick(event)) return;
    PlaySound();
    SetValue(!value);
}

REGISTER_TYPE(Toggle)

}
