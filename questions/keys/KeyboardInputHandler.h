#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kelvex::Questions {
using namespace Engine;

/// Is told of a finished text.
class IKeyboardInputHandlerCallbacks {
public:
    virtual ~IKeyboardInputHandlerCallbacks() = default;
    virtual void InputSubmitted(const std::string& text) = 0;
};

/// A character that may be typed beside digits, and its key on the screen.
struct ExtraChar {
    std::string character;
    Ref<SceneObject> key;
    DESCRIBE(ExtraChar, (), character, key)
};

/// Gathers what is typed, on the device's keyboard or with keys on the screen. Return submits it.
class KeyboardInputHandler : public Component {
public:
    static constexpr char BackspaceCharacter = '\b';

    void Initialise(IKeyboardInputHandlerCallbacks& target) { _target = &target; }
    void StartListening() { _listening = true; }
    void StopListening() { _listening = false; }
    bool IsListening() const { return _listening; }
    void Clear() { _input.clear(); }
    /// Takes only what is allowed; line ends submit, '\b' takes the last letter back.
    void ProcessString(const std::string& text);
    /// Only while it listens, and never nothing.
    void Submit();
    void ForceSubmit();
    void Backspace();
    void EnableExtraChars() { SetCharsActiveState(true); }
    void DisableExtraChars() { SetCharsActiveState(false); }

    /// Whether its keys have all that a text needs.
    bool CanType(const std::string& text) const;
    const std::string& CurrentInput() const { return _input; }
    bool HasInput() const { return !_input.empty(); }

    void OnFrame() override;

private:
    void SetCharsActiveState(bool enabled);
    void Take(char32_t letter);
    bool IsAllowed(char32_t letter, bool extraChars) const;

    bool _onlyDigits = false;
    /// 0 for none.
    int _characterLimit = 0;
    std::vector<ExtraChar> _extraChars;

    Ref<IKeyboardInputHandlerCallbacks> _target;
    std::string _input;
    bool _listening = false, _extraCharsEnabled = false;
    DESCRIBE(KeyboardInputHandler, (Component), _onlyDigits, _characterLimit, _extraChars, Submit, Backspace, ProcessString)
};

/// One key on the screen.
class KeyboardButton : public Component {
public:
    void SwitchToUpper() { Shift(true); }
    void SwitchToLower() { Shift(false); }
    void OnCreated() override;

private:
    void Type() { Keyboard->ProcessString(_isShifted && !UpperString.empty() ? UpperString : LowerString); }
    void Shift(bool shifted);

    /// What it types into; the one among its parents unless set.
    Ref<KeyboardInputHandler> Keyboard;
    std::string LowerString, UpperString;
    /// None for keys with a picture.
    Ref<Engine::Text> Text;
    bool _isShifted = false;
    DESCRIBE(KeyboardButton, (Component), Keyboard, LowerString, UpperString, Text)
};

}
