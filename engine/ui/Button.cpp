#include "engine/ui/Button.h"

#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

constexpr double pressSeconds = 0.08, releaseSeconds = 0.2;
/// How far a released plate swings beyond its place.
constexpr float overshoot = 0.06f;

}

void Control::OnCreated() {
    if (!targetGraphic) targetGraphic = Object().Find<Graphic>();
    _plate = Object().Find<Plate>();
    if (_plate) _plateLook = _plate->look;
}

bool Control::IsInteractable() const {
    if (!interactable) return false;
    for (auto* object = &Object(); object; object = object->Parent().Get())
        if (auto* rect = Rectangle::Of(*object); rect && rect->group && !rect->group->interactable) return false;
    return true;
}

void Control::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    if (!value) _down = false;
    if (IsLive()) Show(false);
}

void Control::SetColours(const ButtonColours& value) {
    colours = value;
    if (IsLive()) Show(true);
}

ButtonState Control::State() const {
    if (!IsInteractable()) return ButtonState::Disabled;
    if (_down) return ButtonState::Pressed;
    if (Pointers::Selected() == &Object()) return ButtonState::Selected;
    return _over ? ButtonState::Highlighted : ButtonState::Normal;
}

void Control::ShowState(ButtonState state, bool instant) {
    const Colour* shown[] = {&colours.normal, &colours.highlighted, &colours.pressed, &colours.selected,
                             &colours.disabled};
    if (_plate)
        _plate->look = state == ButtonState::Disabled ? PlateLook::Off : _plateLook;
    else if (targetGraphic)
        targetGraphic->CrossFade(*shown[int(state)], instant ? 0 : colours.fade);
}

void Control::OnDisabled() {
    _over = _down = false;
    if (_plate) _plate->pressed = 0;
}

void Control::OnPointerEnter(PointerEvent&) {
    _over = true;
    Show(false);
}
void Control::OnPointerExit(PointerEvent&) {
    _over = false;
    Show(false);
}
void Control::OnPointerDown(PointerEvent& event) {
    if (!event.IsPrimary() || !IsInteractable()) return;
    _down = true;
    _changed = Time::RealSeconds();
    Show(false);
}
void Control::OnPointerUp(PointerEvent& event) {
    if (!event.IsPrimary() || !_down) return;
    _down = false;
    _changed = Time::RealSeconds();
    Show(false);
}

void Control::OnFrame() {
    if (_plate && Time::RealSeconds() - _changed < 0.5) SinkPlate();
}

/// Moves the plate's face, and what stands on it, down and back up.
void Control::SinkPlate() {
    double since = Time::RealSeconds() - _changed;
    float part = float(std::min(since / (_down ? pressSeconds : releaseSeconds), 1.0));
    float eased = 1 - (1 - part) * (1 - part);
    float pressed = _down ? eased : 1 - eased;
    if (!_down && part > 0.5f && part < 1) pressed -= overshoot * std::sin((part - 0.5f) * 6.2831853f);
    if (_onFace.empty())
        for (int i = 0; i < Object().ChildCount(); ++i) {
            auto& child = Object().Child(i);
            _onFace.emplace_back(child, child.LocalPosition());
        }
    _plate->pressed = pressed;
    for (auto& [child, rest] : _onFace)
        if (child) child->Place(rest - Vec3(0, _plate->FaceDown(), 0));
    if (!_down && part >= 1) _onFace.clear();
}

void Button::Press() {
    if (IsLive() && IsInteractable()) onClick();
}

void Button::OnPointerClick(PointerEvent& event) {
    if (event.IsPrimary()) Press();
}

REGISTER_TYPE(ButtonColours)
REGISTER_TYPE(Button)

}
