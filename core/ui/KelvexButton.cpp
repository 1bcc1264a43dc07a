/*
 * Switches buttons between an enabled and a disabled look. A KelvexButton learns its enabled
 * colour and shadow when it is created, and until then EnableButton only stores the wanted state;
 * the derived type takes both from its own fields. The delayer drives such a button from a routine
 * that starts anew at each enabling.
 */
#include "core/ui/KelvexButton.h"

namespace Common::Components {

void KelvexButton::FindButton() {
    if (!_button) _button = Object().Find<Engine::Button>();
}

void KelvexButton::OnCreated() {
    FindButton();
    // Read before the first Show, which may put the disabled colour here and lose the enabled one.
    if (_image) _buttonEnabledColor = _image->GetColour();
    if (_shadow) _shadowEnabledSize = _shadow->Offset();
    _looked = true;
    EnableButton(_enabledOnAwake);
}

void KelvexButton::EnableButton(bool enable) {
    // Before it was created it does not know its own look yet; it takes up its state then.
    if (_looked) Show(enable, _buttonEnabledColor, _shadowEnabledSize);
    else _enabledOnAwake = enable;
}

void KelvexButton::Show(bool enable, Colour enabledColour, Vec2 enabledShadow) {
    if (_button) _button->SetInteractable(enable);
    if (_image) {
        // With neither sprite given, the image keeps the one it has.
        if (_buttonEnabledSprite || _buttonDisabledSprite)
            _image->SetSprite(enable ? _buttonEnabledSprite : _buttonDisabledSprite);
        _image->SetColour(enable ? enabledColour : _buttonDisabledColor);
    }
    if (_shadow) _shadow->SetOffset(enable ? enabledShadow : _shadowDisabledSize);
    if (_hover) _hover->SetOn(enable);
}

void KelvexButton_NoAwakeInitialisation::OnCreated() {
    FindButton();
    EnableButton(_enabledOnAwake);
}

REGISTER_TYPE(KelvexButton)
REGISTER_TYPE(KelvexButton_NoAwakeInitialisation)

}

namespace Common {

void KelvexButtonDelayer::OnEnabled() {
    // Two countdowns at once would both write to the label.
    _countdown.Stop();
    _countdown = StartRoutine(*this, CountDown());
}

Routine KelvexButtonDelayer::CountDown() {
    co_await EndOfFrame();
    button->EnableButton(false);
    for (int i = 0; i < holdTimeInSeconds; ++i) {
        // With 3 seconds the label reads 3..., 2..., 1...; with 0 the loop is skipped.
        buttonText->SetText(std::to_string(holdTimeInSeconds - i) + "...");
        co_await Seconds(1);
    }
    buttonText->SetTerm(buttonTextMessage.term);
    button->EnableButton(true);
}

REGISTER_TYPE(KelvexButtonDelayer)

}
