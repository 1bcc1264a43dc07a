#pragma once
#include "engine/ui/TextInput.h"

/// The first page of the sign-in scene and the small helpers of its pages.
namespace Kelvex::Login {
using namespace Engine;

class LoginPresetsScreen;
class LoginScreen;

/// Opens the right page when the scene starts, and behind the button "Sign in".
class FirstScreenLoginButtonHandler : public Component {
public:
    void OnStarted() override;
    void ButtonHandler();
    /// The next time the scene opens, it opens with the fields instead of the remembered accounts.
    static void SetShowInputFieldsScreen(bool shown);

private:
    bool _showCredentialsIfAny = true;
    Ref<LoginPresetsScreen> _loginPresetsScreen;
    Ref<SceneObject> _firstScreen, _inputFieldsLoginScreen;
    DESCRIBE(FirstScreenLoginButtonHandler, (Component), _showCredentialsIfAny, _loginPresetsScreen, _firstScreen,
             _inputFieldsLoginScreen, ButtonHandler)
};

/// Empties the fields each time their page is shown.
class InputFieldsScreenEnableHandler : public Component {
public:
    void OnEnabled() override;

private:
    Ref<LoginScreen> loginScreen;
    DESCRIBE(InputFieldsScreenEnableHandler, (Component), loginScreen)
};

/// For an adult who signs out to sign in again as a parent.
class LogOutToSignInAsParentButton : public Component {
public:
    void ShowInputFieldsScreenNextTime() { FirstScreenLoginButtonHandler::SetShowInputFieldsScreen(true); }
    DESCRIBE(LogOutToSignInAsParentButton, (Component), ShowInputFieldsScreenNextTime)
};

/// Shows the letters of a password, and hides them again.
class RevealPasswordButton : public Component {
public:
    void Toggle() { inputField->SetPassword(!inputField->IsPassword()); }
    void Reveal() { inputField->SetPassword(false); }
    void Hide() { inputField->SetPassword(true); }

private:
    Ref<TextInput> inputField;
    DESCRIBE(RevealPasswordButton, (Component), inputField, Toggle, Reveal, Hide)
};

/// Names to try, shown only where a school for trying things out answers.
class SampleLogins : public Component {
public:
    static void Offer(const std::string& names);
    void OnStarted() override;

private:
    Ref<Text> text;
    DESCRIBE(SampleLogins, (Component), text)
};

/// Tells which version this is.
class VersionDisplay : public Component {
public:
    void OnStarted() override;

private:
    Ref<Text> versionText;
    std::string versionPrefix;
    DESCRIBE(VersionDisplay, (Component), versionText, versionPrefix)
};

}
