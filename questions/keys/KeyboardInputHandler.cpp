/*
 * Turns typed characters into one line of text and hands it to a target on submission. The
 * device's keyboard, read each frame, and the keys on the screen both go through ProcessString, so
 * the same filter and limit hold for both. Nothing is taken in unless StartListening has been
 * called.
 */
#include "questions/keys/KeyboardInputHandler.h"

#include "engine/input/PointerHooks.h"
#include "engine/text/Utf16.h"
#include "questions/display/AnswerButton.h"

namespace Kelvex::Questions {

void KeyboardInputHandler::OnFrame() { ProcessString(TypedAnswerFor(Object())); }

void KeyboardInputHandler::ProcessString(const std::string& text) {
    // Return submits, and presses no button that was tapped before.
    if (_listening && !text.empty()) Pointers::Select(nullptr);
    // Asked again for each letter, since a line end submits and the target may stop the listening.
    // Then "12\n3" submits "12" and drops the 3.
    for (char32_t letter : ToCodePoints(text))
        if (_listening) Take(letter);
}

void KeyboardInputHandler::Take(char32_t letter) {
    if (letter == '\n' || letter == '\r') return Submit();
    if (letter == BackspaceCharacter) return Backspace();
    // Counts code points and not bytes. It comes after line end and backspace, so both still work
    // when the line is full.
    if (_characterLimit > 0 && int(ToCodePoints(_input).size()) >= _characterLimit) return;
    if (IsAllowed(letter, _extraCharsEnabled)) _input += ToUtf8(std::u32string_view(&letter, 1));
}

bool KeyboardInputHandler::IsAllowed(char32_t letter, bool extraChars) const {
    if (!_onlyDigits || (letter >= '0' && letter <= '9')) return true;
    return extraChars && std::ranges::any_of(_extraChars, [text = ToUtf8(std::u32string_view(&letter, 1))](auto& extra) { return extra.character == text; });
}

bool KeyboardInputHandler::CanType(const std::string& text) const {
    auto letters = ToCodePoints(text);
    // Extra characters count as typable here even while their keys are switched off.
    return !letters.empty() && (_characterLimit <= 0 || int(letters.size()) <= _characterLimit) &&
           std::ranges::all_of(letters, [this](char32_t letter) { return IsAllowed(letter, true); });
}

void KeyboardInputHandler::Submit() {
    if (_listening && HasInput()) ForceSubmit();
}

void KeyboardInputHandler::ForceSubmit() {
    // The input is emptied before the target is told, so a target that prepares the next question
    // at once starts with an empty line.
    auto text = std::exchange(_input, "");
    if (_target) _target->InputSubmitted(text);
}

void KeyboardInputHandler::Backspace() {
    // Works on code points, so a letter of several bytes in UTF-8, such as "é", goes as a whole.
    auto letters = ToCodePoints(_input);
    if (!letters.empty()) letters.pop_back();
    _input = ToUtf8(letters);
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
    // A key without an upper text keeps its lower one, the same choice that Type makes.
    if (Text) Text->SetText(shifted && !UpperString.empty() ? UpperString : LowerString);
}

REGISTER_TYPE(ExtraChar)
REGISTER_TYPE(KeyboardInputHandler)
REGISTER_TYPE(KeyboardButton)

}
