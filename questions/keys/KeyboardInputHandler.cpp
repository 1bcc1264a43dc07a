#include "questions/keys/KeyboardInputHandler.h"

#include "engine/input/Input.h"

namespace Kelvex::Questions {

namespace {

/// How many bytes a letter has that begins with this one.
std::size_t LengthOf(char first) {
    auto byte = std::uint8_t(first);
    return byte < 0x80 ? 1 : byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : 2;
}

int CountLetters(const std::string& text) {
    return int(std::count_if(text.begin(), text.end(), [](char byte) { return (byte & 0xC0) != 0x80; }));
}

}

void KeyboardInputHandler::OnFrame() { ProcessString(Input::TypedText()); }

void KeyboardInputHandler::ProcessString(const std::string& text) {
    for (std::size_t at = 0; at < text.size() && _listening;) {
        auto letter = text.substr(at, LengthOf(text[at]));
        at += letter.size();
        Take(letter);
    }
}

void KeyboardInputHandler::Take(const std::string& letter) {
    if (letter == "\n" || letter == "\r") return Submit();
    if (letter[0] == BackspaceCharacter) return Backspace();
    if (_characterLimit > 0 && CountLetters(_input) >= _characterLimit) return;
    bool isDigit = letter.size() == 1 && letter[0] >= '0' && letter[0] <= '9';
    bool isExtra = _extraCharsEnabled && std::any_of(_extraChars.begin(), _extraChars.end(), [&](auto& extra) { return extra.character == letter; });
    if (!_onlyDigits || isDigit || isExtra) _input += letter;
}

void KeyboardInputHandler::Submit() {
    if (_listening && HasInput()) ForceSubmit();
}

void KeyboardInputHandler::ForceSubmit() {
    auto text = std::exchange(_input, "");
    if (_target) _target->InputSubmitted(text);
}

void KeyboardInputHandler::Backspace() {
    while (!_input.empty()) {
        char last = _input.back();
        _input.pop_back();
        if ((last & 0xC0) != 0x80) return;
    }
}

void KeyboardInputHandler::SetCharsActiveState(bool enabled) {
    _extraCharsEnabled = enabled;
    for (auto& extra : _extraChars)
        if (extra.key) extra.key->SetActive(enabled);
}

void KeyboardButton::OnCreated() {
    if (!Keyboard) Keyboard = Object().FindInParents<KeyboardInputHandler>(Also::Inactive);
    Object().Find<Button>()->onClick.Add({this, &KeyboardButton::Type});
    Shift(false);
}

void KeyboardButton::Shift(bool shifted) {
    _isShifted = shifted;
    if (Text) Text->SetText(shifted && !UpperString.empty() ? UpperString : LowerString);
}

REGISTER_TYPE(ExtraChar)
REGISTER_TYPE(KeyboardInputHandler)
REGISTER_TYPE(KeyboardButton)

}
