/*
 * Turns what is done with a slider, a text box or a toggle into a string, the one form in which
 * values are stored and passed on. Accepted input and resets end in ChangeValue, which stores the
 * string and reports it to the enclosing panel. Initialise goes the other way: it fills the widget
 * from a kept string first and subscribes to its events last, so that filling it in is not taken
 * for an edit.
 */
#include "framework/kit/tweaks/GameConfigElements.h"

#include "engine/language/Format.h"
#include "framework/kit/tweaks/GameConfigPanel.h"

namespace Kelvex::GameConfigManager {

REGISTER_TYPE(GameConfigElementSlider)
REGISTER_TYPE(GameConfigElementText)
REGISTER_TYPE(GameConfigElementToggle)

namespace {

std::optional<float> NumberIn(const std::string& text) {
    char* end = nullptr;
    float number = std::strtof(text.c_str(), &end);
    // The whole text must be a number: "12px" stops at "p" and is refused, and empty text needs
    // its own test because end then points at the terminator. strtof also accepts "nan" and turns
    // "1e50" into infinity, which isfinite rejects.
    return text.empty() || *end || !std::isfinite(number) ? std::nullopt : std::optional(number);
}

std::optional<bool> StateIn(std::string text) {
    // tolower is undefined for negative chars, hence the cast.
    for (char& c : text) c = char(std::tolower(static_cast<unsigned char>(c)));
    return text == "true" ? std::optional(true) : text == "false" ? std::optional(false) : std::nullopt;
}

}

void GameConfigElementBase::Initialise(const std::string& value) {
    if (displayNameText) displayNameText->SetText(DisplayName());
    if (!value.empty()) _value = value;
}
void GameConfigElementBase::ResetToDefault() {
    if (!defaultValue.empty()) ChangeValue(defaultValue);
}
void GameConfigElementBase::ChangeValue(const std::string& value) {
    // Stored before the panel is told, because the panel saves by reading Value() from its
    // elements.
    _value = value;
    if (!_parentConfigPanel) _parentConfigPanel = Object().FindInParents<GameConfigPanel>(Also::Inactive);
    if (_parentConfigPanel) _parentConfigPanel->OnValueChanged(elementId, _value);
}

void GameConfigElementSlider::Initialise(const std::string& value) {
    GameConfigElementBase::Initialise(value);
    if (auto number = NumberIn(value)) {
        slider->SetRange(minValue, maxValue);
        slider->SetSilently(wholeNumbers ? std::round(*number) : *number);
        Show();
    }
    slider->onChanged.Add({this, &GameConfigElementSlider::TakeNumber});
    if (inputField) inputField->onEndEdit.Add({this, &GameConfigElementSlider::TakeText});
}
void GameConfigElementSlider::TakeNumber(float number) {
    if (wholeNumbers) number = std::round(number);
    ChangeValue(FormatValue(number).Text());
    // Rounding may have moved the number, say from 2.6 to 3, so the handle follows; silently,
    // since onChanged leads back here.
    slider->SetSilently(number);
    Show();
}
void GameConfigElementSlider::TakeText(std::string text) {
    // std::clamp needs an upper bound that is not below the lower; with minValue 5 and maxValue 2
    // both bounds become 5.
    if (auto number = NumberIn(text)) TakeNumber(std::clamp(*number, minValue, std::max(minValue, maxValue)));
}
void GameConfigElementSlider::Show() {
    if (inputField) inputField->SetText(_value);
    if (valueText) valueText->SetText(_value);
}
void GameConfigElementSlider::ResetToDefault() {
    if (auto number = NumberIn(defaultValue)) TakeNumber(*number);
}

void GameConfigElementText::Initialise(const std::string& value) {
    GameConfigElementBase::Initialise(value);
    if (!value.empty()) inputField->SetText(value);
    inputField->onEndEdit.Add({this, [this](std::string text) { ChangeValue(text); }});
}
void GameConfigElementText::ResetToDefault() {
    GameConfigElementBase::ResetToDefault();
    if (!defaultValue.empty()) inputField->SetText(defaultValue);
}

void GameConfigElementToggle::Initialise(const std::string& value) {
    GameConfigElementBase::Initialise(value);
    if (auto on = StateIn(value)) toggle->SetSilently(*on);
    toggle->onChanged.Add({this, &GameConfigElementToggle::TakeState});
}
void GameConfigElementToggle::ResetToDefault() {
    if (auto on = StateIn(defaultValue)) {
        toggle->SetSilently(*on);
        TakeState(*on);
    }
}

}
