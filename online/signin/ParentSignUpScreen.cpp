#include "online/signin/ParentSignUpScreen.h"

#include <regex>

#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/device/Device.h"
#include "engine/http/Http.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/metrics/Metrics.h"
#include "online/records/AccountRecords.h"
#include "online/signin/LoginScreen.h"

namespace Kelvex::Login {

namespace Errors = ScriptLocalization::Errors;
namespace Buttons = ScriptLocalization::Buttons;
using ::Common::Metrics;
using ::Synchronisation::WebAPI;

void AppSignUpPayload::Record(const std::string& stage) {
    auto payload = std::make_shared<AppSignUpPayload>();
    payload->stage = stage;
    Metrics::RecordEventNR("App_Sign_Up", payload);
}

void SignUpInstructionsScreenMetricsHandler::OnCreated() {
    auto count = [](const Ref<Button>& button, const char* event) {
        if (!button) return;
        button->onClick.Add([event] {
            Metrics::RecordEventAWS({{METRICS_EVENT_CATEGORY, 1, event, std::make_shared<::Common::MetricsPayload>()}},
                                    true);
        });
    };
    count(signUpAsParentButton, "click_parent");
    count(signUpAsTeacherButton, "click_teacher");
    count(exitButton, "click_exit");
}

void SignUpAsParentOptionButton::GoToInAppParentSignUp() {
    signUpInstructionsScreen->SetActive(false);
    parentSignUpScreen->SetActive(true);
}

void SignUpAsParentOptionButton::GoToWebParentSignUp() {
    Device::Now().OpenAddress(GamesFramework::App::GlobalConfiguration::Now().BaseUrl + webParentSignUpUrlTail);
}

std::vector<Ref<TextInput>> ParentSignUpScreen::Fields() const {
    return {emailInputField, firstNameInputField, lastNameInputField, passwordInputField, repeatPasswordInputField};
}

void ParentSignUpScreen::OnEnabled() {
    for (auto& field : Fields()) field->SetText("");
    termsOfUseToggle->SetValue(false);
    loadingSpinner->SetActive(false);
    signUpButton->EnableButton(false);
}

void ParentSignUpScreen::CheckSignUpButton() { signUpButton->EnableButton(OkayToEnableSignUpButton()); }

bool ParentSignUpScreen::OkayToEnableSignUpButton() const {
    for (auto& field : Fields())
        if (field->GetText().empty()) {
            Log::Info("One of the input fields was empty");
            return false;
        }
    if (!termsOfUseToggle->Value()) Log::Info("Terms of use toggle was not on");
    return termsOfUseToggle->Value();
}

bool ParentSignUpScreen::IsEmailAddress(const std::string& text) {
    static const std::regex address("[^@\\s]+@[^@\\s]+\\.[^@\\s]+");
    return std::regex_match(text, address);
}

void ParentSignUpScreen::Tell(const std::string& message, const std::string& button) {
    loadingSpinner->SetActive(false);
    ShowMessage(message, button);
}

void ParentSignUpScreen::SignUpButtonHandler() {
    if (passwordInputField->GetText() != repeatPasswordInputField->GetText())
        return Tell(Errors::ParentSignUpScreen_PasswordsMustMatch_Message(), Buttons::Retry());
    loadingSpinner->SetActive(true);
    Http::ClearCookies();
    auto email = emailInputField->GetText();
    if (!IsEmailAddress(email))
        return Tell(Errors::ParentSignUpScreen_InvalidEmailAddress_Message(), Buttons::Retry());
    // An answer means that somebody has the address; only a failure says that it is free.
    WebAPI::CheckIfUserExists(
        email,
        {this,
         [this](const std::string&) {
             Tell(Errors::ParentSignUpScreen_EmailAlreadyRegistered_Message(), Buttons::Okay());
         }},
        {this, [this](int, const std::string&) { Register(); }}, {{"User-Agent", LoginUtility::UserAgent()}});
}

void ParentSignUpScreen::Register() {
    bool agreed = termsOfUseToggle->Value();
    _registration = WebAPI::ParentSignUp(emailInputField->GetText(), passwordInputField->GetText(),
                                         firstNameInputField->GetText(), lastNameInputField->GetText(),
                                         repeatPasswordInputField->GetText(), agreed, agreed,
                                         {this, [this](const std::string&) { SignIn(); }},
                                         {this, &ParentSignUpScreen::OnRefused},
                                         {{"User-Agent", LoginUtility::UserAgent()}});
}

void ParentSignUpScreen::SignIn() {
    Credentials credentials;
    credentials.username = emailInputField->GetText();
    credentials.password = passwordInputField->GetText();
    loginScreen->AttemptSignInWithCredentials(
        credentials, {[](const Credentials&) { AppSignUpPayload::Record("Parent sign up success"); }});
}

void ParentSignUpScreen::OnRefused(int, const std::string& error) {
    auto* answer = _registration ? _registration->WebRequest() : nullptr;
    std::string body = answer ? answer->body : "", reason = error;
    if (auto response = TolerantJson::Read<::Synchronisation::ErrorResponse>(body); response && !response->error.empty())
        reason = response->error;

    if (reason == "validation_failed") {
        auto response = TolerantJson::Read<::Synchronisation::PasswordErrorResponse>(body);
        auto message = response && !response->reason.password.empty()
                           ? Utils::SafeString::Format(
                                 Errors::ParentSignUpScreen_ValidationFailed_MessageNotNull_MessageFormat(),
                                 response->reason.password.front())
                           : Errors::ParentSignUpScreen_ValidationFailed_MessageNull_Message();
        return Tell(message, Buttons::Retry());
    }
    for (auto [known, message] : {std::pair{"captcha_failure", &Errors::ParentSignUpScreen_CaptchaFailed_Message},
                                  {"terms_of_use", &Errors::ParentSignUpScreen_TermsOfUse_Message},
                                  {"privacy_policy", &Errors::ParentSignUpScreen_PrivacyPolicy_Message},
                                  {"email_error", &Errors::ParentSignUpScreen_EmailError_Message}})
        if (reason == known) return Tell(message(), Buttons::Retry());
    Log::Info("Default case message: " + error);
    Tell(Errors::ParentSignUpScreen_DefaultCase_Message(), Buttons::Retry());
}

REGISTER_TYPE(AppSignUpPayload)
REGISTER_TYPE(SignUpInstructionsScreenMetricsHandler)
REGISTER_TYPE(SignUpAsParentOptionButton)
REGISTER_TYPE(ParentSignUpScreen)

}
