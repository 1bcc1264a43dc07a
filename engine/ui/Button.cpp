/*
 * Follows how pointers stand to a control and turns that into a state and a look. The pointer
 * hooks only note flags and times; OnFrame compares State with what was shown last, calls Show on
 * a change and moves the plate by the time since the last press or release. A control without a
 * plate fades its target graphic's colour instead. Button adds the click.
 */
#include "engine/ui/Button.h"

#include "engine/base/ProcessWide.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

namespace Engine {

namespace {

constexpr double pressSeconds = 0.08, releaseSeconds = 0.2;
/// How far a released plate swings beyond its place.
constexpr float overshoot = 0.06f;
constexpr float ringWidth = 6;
constexpr Colour chosenRing{1, 0.753f, 0.18f, 1}, offText{0.435f, 0.4f, 0.537f, 1};

}

void Control::OnCreated() {
    if (!targetGraphic) targetGraphic = Object().Find<Graphic>();
    _plate = Object().Find<Plate>();
    if (_plate) _plateLook = _plate->look;
}

bool Control::IsInteractable() const {
    if (!interactable) return false;
    // One group that is not interactable, on the object itself or on any ancestor, is enough to
    // turn the control off.
    for (auto* object = &Object(); object; object = object->Parent().Get())
        if (auto* rect = Rectangle::Of(*object); rect && rect->group && !rect->group->interactable) return false;
    return true;
}

void Control::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    // Otherwise it would still count as pressed if it were made interactable again before the
    // pointer is let go.
    if (!value) _down = false;
    if (IsLive()) Show(false);
}

void Control::SetColours(const ButtonColours& value) {
    colours = value;
    if (IsLive()) Show(true);
}

ButtonState Control::State() const {
    // The first match wins: a pressed control under the mouse is Pressed, and a selected one shows
    // that only while the mouse is elsewhere.
    if (!IsInteractable()) return ButtonState::Disabled;
    if (_down) return ButtonState::Pressed;
    if (_over) return ButtonState::Highlighted;
    return Pointers::Selected() == &Object() ? ButtonState::Selected : ButtonState::Normal;
}

void Control::Show(bool instant) {
    _shown = State();
    ShowState(_shown, instant);
}

void Control::ShowState(ButtonState state, bool instant) {
    if (_plate) {
        // It may have been given another look.
        if (_plate->look != PlateLook::Off) _plateLook = _plate->look;
        bool off = state == ButtonState::Disabled;
        _plate->SetLook(off ? PlateLook::Off : _plateLook);
        _plate->CrossFade(off ? Colour() : colours.normal, 0);
        GreyTexts(off);
    } else if (targetGraphic) {
        // In the order of ButtonState, whose value is the index.
        const Colour* shown[] = {&colours.normal, &colours.highlighted, &colours.pressed, &colours.selected,
                                 &colours.disabled};
        targetGraphic->CrossFade(*shown[int(state)], instant ? 0 : colours.fade);
    }
}

void Control::GreyTexts(bool grey) {
    // A filled list means that the texts are grey already. Going on would save the grey as their
    // own colour.
    if (grey == !_greyed.empty()) return;
    for (auto& [text, colour, shadeDown, outline] : std::exchange(_greyed, {}))
        if (text) {
            text->SetColour(colour);
            text->SetShade(shadeDown);
            text->SetOutline(outline);
        }
    if (!grey) return;
    for (auto& text : Object().FindAllBelow<Text>(Also::Inactive)) {
        _greyed.push_back({text, text->GetColour(), text->Shade(), text->Outline()});
        text->SetColour(offText);
        text->SetShade(0);
        text->SetOutline(0);
    }
}

void Control::OnDisabled() {
    _over = _down = false;
    // So long ago that MovePlate finds the movement finished and puts the plate at rest at once.
    _changed = -10;
    if (_plate) MovePlate();
}

void Control::OnPointerEnter(PointerEvent& event) { _over = event.pointer < 0; }
void Control::OnPointerExit(PointerEvent&) { _over = false; }
void Control::OnPointerDown(PointerEvent& event) {
    if (!event.CanPress() || !IsInteractable()) return;
    if (_down) {
        // The first pointer keeps its hold; this one is only remembered, so that TakesClick
        // refuses it until a new press begins.
        _second = event.pointer;
        return;
    }
    _down = true;
    _pointer = event.pointer;
    _second = noPointer;
    _changed = Time::RealSeconds();
}
void Control::OnPointerUp(PointerEvent& event) {
    if (!IsHeldBy(event)) return;
    _down = false;
    _changed = Time::RealSeconds();
}

bool Control::TakesClick(const PointerEvent& event) const {
    return event.CanPress() && event.pointer != _second && IsInteractable();
}

void Control::OnFrame() {
    if (State() != _shown) Show(false);
    if (_plate) MovePlate();
}

/// Sinks the plate, with what stands on it, and lets it spring back.
void Control::MovePlate() {
    float part = float(std::min((Time::RealSeconds() - _changed) / (_down ? pressSeconds : releaseSeconds), 1.0));
    float eased = 1 - (1 - part) * (1 - part);
    float pressed = _down ? eased : 1 - eased;
    // Half a sine wave over the second half of the release. After 0.18 of the 0.2 seconds, part is
    // 0.9 and this gives 0.01 - 0.06 * 0.59, about -0.025: beyond the place of rest, to which it
    // returns at 1.
    if (!_down && part > 0.5f && part < 1) pressed -= overshoot * std::sin((part - 0.5f) * 6.2831853f);
    _plate->pressed = pressed;
    bool focused = _shown == ButtonState::Highlighted;
    _plate->ring = chosen || focused ? ringWidth : 0;
    _plate->ringColour = chosen ? chosenRing : Colour{1, 1, 1, 1};
}

void Control::PlaySound() const {
    if (!sound) return;
    // All controls share one speaker, which is kept across scenes so that a sound outlasts the
    // scene its control belongs to.
    static ProcessWide<Ref<AudioSource>> speaker;
    if (!*speaker) {
        auto& object = SceneObject::Create("Interface sounds");
        KeepAcrossScenes(object);
        *speaker = object.Add<AudioSource>();
        (*speaker)->group = "World";
    }
    (*speaker)->PlayOneShot(sound);
}

void Button::Press() {
    if (IsLive() && IsInteractable()) onClick();
}

void Button::OnPointerClick(PointerEvent& event) {
    if (!TakesClick(event)) return;
    // Comes first, because the listeners of onClick may change or remove this control. Press
    // called by itself makes no sound.
    PlaySound();
    Press();
}

REGISTER_TYPE(ButtonColours)
REGISTER_TYPE(Button)

}
