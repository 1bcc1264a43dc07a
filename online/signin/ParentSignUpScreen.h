#pragma once
#include "core/ui/KelvexButton.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "online/metrics/MetricsRecords.h"
#include "online/requests/Request.h"

/// How a parent makes an account inside the app.
namespace Kelvex::Login {
using namespace Engine;

class LoginScreen;

/// Tells how far families get on the way into the app.
struct AppSignUpPayload : ::Common::MetricsPayload {
    std::string stage;
    static void Record(const std::string& stage);
    DESCRIBE(AppSignUpPayload, (MetricsPayload), stage)
};

/// Counts the ways taken from the sign-up instructions.
class SignUpInstructionsScreenMetricsHandler : public Component {
public:
    static constexpr const char* METRICS_EVENT_CATEGORY = "zentu_sign_up_page";
    void OnCreated() override;

private:
    Ref<Button> signUpAsParentButton, signUpAsTeacherButton, exitButton;
    DESCRIBE(SignUpInstructionsScreenMetricsHandler, (Component), signUpAsParentButton, signUpAsTeacherButton, exitButton)
};

/// "I am a parent": leads to the form here, or to the one on the web site.
class SignUpAsParentOptionButton : public Component {
public:
    void ButtonHandler() { GoToInAppParentSignUp(); }
    void GoToInAppParentSignUp();
    void GoToWebParentSignUp();

private:
    std::string webParentSignUpUrlTail;
    Ref<SceneObject> signUpInstructionsScreen, parentSignUpScreen;
    DESCRIBE(SignUpAsParentOptionButton, (Component), webParentSignUpUrlTail, signUpInstructionsScreen,
             parentSignUpScreen, ButtonHandler, GoToInAppParentSignUp, GoToWebParentSignUp)
};

/// The form: checks the address, registers the parent and signs the new account in. It keeps what was typed through every
/// refusal.
class ParentSignUpScreen : public Component {
public:
    /// Lets the form be sent exactly when it is complete; wired to every change in it.
    void CheckSignUpButton();
    bool OkayToEnableSignUpButton() const;
    void SignUpButtonHandler();
    void OnEnabled() override;

    static bool IsEmailAddress(const std::string& text);

private:
    std::vector<Ref<TextInput>> Fields() const;
    void Register();
    void SignIn();
    void OnRefused(int code, const std::string& error);
    void Tell(const std::string& message, const std::string& button);

    Ref<::Common::Components::KelvexButton> signUpButton;
    Ref<TextInput> emailInputField, firstNameInputField, lastNameInputField, passwordInputField,
        repeatPasswordInputField;
    Ref<Toggle> termsOfUseToggle;
    Ref<SceneObject> loadingSpinner;
    Ref<LoginScreen> loginScreen;
    std::shared_ptr<Networking::IRequest> _registration;
    DESCRIBE(ParentSignUpScreen, (Component), signUpButton, emailInputField, firstNameInputField, lastNameInputField,
             passwordInputField, repeatPasswordInputField, termsOfUseToggle, loadingSpinner, loginScreen,
             CheckSignUpButton, SignUpButtonHandler)
};

}
