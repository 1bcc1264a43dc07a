#pragma once
#include "core/ui/MouseHover.h"
#include "engine/routines/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Common::Components {
using namespace Engine;

/// The app's standard button: one call switches what it does and how it looks.
///
///     _signIn->EnableButton(!_name.empty());
///
/// A plate greys by itself. Buttons made of pictures have their own sprite, colour and shadow for each state.
class KelvexButton : public Component {
public:
    using Needs = Companions<Engine::Button>;

    Ref<Engine::Button> Button() const { return _button; }
    virtual void EnableButton(bool enable);

    void OnCreated() override;

protected:
    void Show(bool enable, Colour enabledColour, Vec2 enabledShadow);
    /// What the content gave; the button is its own unless named.
    void FindButton();

    bool _enabledOnAwake = true;

private:
    Ref<Engine::Button> _button;
    Ref<Image> _image;
    Ref<DropShadow> _shadow;
    Ref<Kelvex::Common::UI::MouseHover> _hover;
    AssetRef<Sprite> _buttonDisabledSprite, _buttonEnabledSprite;
    Colour _buttonDisabledColor;
    Vec2 _shadowDisabledSize{0};
    Colour _buttonEnabledColor;
    Vec2 _shadowEnabledSize{0};
    bool _looked = false;
    DESCRIBE(KelvexButton, (Component), _button, _image, _shadow, _hover, _buttonDisabledSprite, _buttonEnabledSprite,
             _buttonDisabledColor, _shadowDisabledSize, _enabledOnAwake, EnableButton)
};

/// One whose look has already been changed when it is created: its enabled look is given in the scene.
class KelvexButton_NoAwakeInitialisation : public KelvexButton {
public:
    void EnableButton(bool enable) override { Show(enable, buttonEnabledColor, shadowEnabledSize); }
    void OnCreated() override;

private:
    Colour buttonEnabledColor;
    Vec2 shadowEnabledSize{0};
    DESCRIBE(KelvexButton_NoAwakeInitialisation, (KelvexButton), buttonEnabledColor, shadowEnabledSize)
};

}

namespace Common {
using namespace Engine;

/// Keeps a button off for a few seconds after it appears, counting down on its label.
class KelvexButtonDelayer : public Component {
public:
    void OnEnabled() override;

private:
    Routine CountDown();

    Ref<Components::KelvexButton> button;
    Ref<Text> buttonText;
    /// The label's term once the button is on.
    LocalisedText buttonTextMessage;
    int holdTimeInSeconds = 0;
    RunningRoutine _countdown;
    DESCRIBE(KelvexButtonDelayer, (Component), button, buttonText, buttonTextMessage, holdTimeInSeconds)
};

}
