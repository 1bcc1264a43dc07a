#pragma once
#include "engine/ui/TextInput.h"
#include "online/signin/LoginUtility.h"

namespace Kelvex::Login {
using namespace Engine;

class SaveCredentialsQuestionScreen;

/// The page with user name, password and, where it is needed, school code. All ways of signing in from the sign-in scene
/// go through it.
class LoginScreen : public Component {
public:
    Event<> onSignedIn;

    void AttemptSignIn();
    /// After Return: the same, unless a school code is still to come.
    void SubmitPassword();
    /// With an account that is known already; the extra actions run before the hub opens.
    void AttemptSignInWithCredentials(const Credentials& credentials,
                                      std::vector<LoginUtility::OnSignedIn> onSuccess = {});
    void GuestButtonClicked();
    /// Where a successful sign-in leads: to the hub, perhaps by way of the question whether to remember it.
    void OnUserLoadSuccess(const Credentials& credentials);
    void OnError(int code, const std::string& text);

    void SignUpButtonClicked();
    /// For a forgotten password.
    void CredentialsButtonClicked();
    void ResetInputFields();
    void OnEndEditUsername(std::string username);
    void OnEndEditPassword(std::string password);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool NeedsSchoolCode(const std::string& username) const;
    void ShowSchoolCode(bool shown);
    /// One sign-in at a time: the spinner covers the page meanwhile.
    void ShowSpinner(bool shown) { _loadingSpinner->SetActive(shown); }

    std::vector<Ref<Button>> _guestButtons;
    Ref<TextInput> _usernameInputField, _passwordInputField, _schoolInputField;
    Ref<SceneObject> _schoolCodeText;
    Ref<Button> _loginButton;
    Ref<SaveCredentialsQuestionScreen> _saveCredentialsQuestionScreen;
    Ref<SceneObject> _loadingSpinner;
    /// User names that the server asked a school code for since the scene was opened.
    std::vector<std::string> schoolCodeRequiredForTheseUsernames;
    DESCRIBE(LoginScreen, (Component), _guestButtons, _usernameInputField, _passwordInputField, _schoolInputField,
             _schoolCodeText, _loginButton, _saveCredentialsQuestionScreen, _loadingSpinner, onSignedIn, AttemptSignIn,
             SubmitPassword, GuestButtonClicked, SignUpButtonClicked, CredentialsButtonClicked, ResetInputFields)
};

/// A message with one button that closes it.
void ShowMessage(const std::string& message, const std::string& button);

}
