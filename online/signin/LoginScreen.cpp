#include "online/signin/LoginScreen.h"

#include <regex>

#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/scenes/KelvexCore.h"
#include "engine/device/Device.h"
#include "engine/language/Language.h"
#include "engine/log/Log.h"
#include "online/config/Deployment.h"
#include "online/config/GlobalConfiguration.h"
#include "online/signin/LoginPresetsScreen.h"

namespace Kelvex::Login {

namespace Errors = ScriptLocalization::Errors;

void ShowMessage(const std::string& message, const std::string& button) {
    ::Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(message, button, [] {}, false);
}

namespace {
void Retry(const std::string& message) { ShowMessage(message, ScriptLocalization::Buttons::Retry()); }
}

void LoginScreen::OnEnabled() {
    _loginButton->onClick.Add({this, &LoginScreen::AttemptSignIn});
    for (auto& button : _guestButtons) button->onClick.Add({this, &LoginScreen::GuestButtonClicked});
    ResetInputFields();
}

void LoginScreen::OnDisabled() {
    if (_loginButton) _loginButton->onClick.Remove({this, &LoginScreen::AttemptSignIn});
    for (auto& button : _guestButtons)
        if (button) button->onClick.Remove({this, &LoginScreen::GuestButtonClicked});
}

void LoginScreen::ResetInputFields() {
    for (auto& field : {_usernameInputField, _passwordInputField, _schoolInputField}) field->SetText("");
    ShowSchoolCode(false);
    auto listen = [](Event<std::string>& event, Callback<std::string> listener) {
        event.Remove(listener);
        event.Add(listener);
    };
    listen(_usernameInputField->onEndEdit, {this, &LoginScreen::OnEndEditUsername});
    listen(_passwordInputField->onEndEdit, {this, &LoginScreen::OnEndEditPassword});
}

void LoginScreen::ShowSchoolCode(bool shown) {
    _schoolInputField->Object().SetActive(shown);
    _schoolCodeText->SetActive(shown);
    if (!shown) _schoolInputField->SetText("");
}

/// Names of two letters or digits and a number are unique without a school, and so are e-mail addresses.
bool LoginScreen::NeedsSchoolCode(const std::string& username) const {
    if (username.find_first_not_of(" \t") == username.npos) return false;
    static const std::regex unique("[A-Za-z0-9]{2}[0-9]+");
    if (!std::regex_match(username, unique) && username.find('@') == username.npos) return true;
    auto& required = schoolCodeRequiredForTheseUsernames;
    return std::find(required.begin(), required.end(), username) != required.end();
}

void LoginScreen::OnEndEditUsername(std::string username) {
    ShowSchoolCode(NeedsSchoolCode(username));
    if (_usernameInputField->WasDone()) _passwordInputField->Activate();
}

void LoginScreen::OnEndEditPassword(std::string) {
    if (_passwordInputField->WasDone() && _schoolInputField->Object().IsActive()) _schoolInputField->Activate();
}

void LoginScreen::SubmitPassword() {
    if (!_schoolInputField->Object().IsActive()) AttemptSignIn();
}

void LoginScreen::AttemptSignIn() {
    auto username = _usernameInputField->GetText(), password = _passwordInputField->GetText(),
         schoolCode = _schoolInputField->GetText();
    if (username.empty()) return Retry(Errors::LoginScreen_PleaseEnterUsernameOrEmail_Message());
    if (password.empty()) return Retry(Errors::LoginScreen_PleaseEnterPassword_Message());
    if (_schoolInputField->Object().IsActive() && schoolCode.empty())
        return Retry(Errors::LoginScreen_PleaseEnterSchoolCode_Message());
    Credentials credentials;
    credentials.username = username;
    credentials.password = password;
    credentials.schoolCode = schoolCode;
    ShowSpinner(true);
    LoginUtility::Login(credentials, LoginType::standard_login, {this, &LoginScreen::OnUserLoadSuccess},
                        {this, &LoginScreen::OnError});
}

void LoginScreen::AttemptSignInWithCredentials(const Credentials& credentials,
                                               std::vector<LoginUtility::OnSignedIn> onSuccess) {
    ShowSpinner(true);
    onSuccess.push_back({this, &LoginScreen::OnUserLoadSuccess});
    LoginUtility::Login(credentials, LoginType::saved_login, std::move(onSuccess), {this, &LoginScreen::OnError});
}

void LoginScreen::GuestButtonClicked() {
    ShowSpinner(true);
    LoginUtility::GuestLogin({this, &LoginScreen::OnUserLoadSuccess}, {this, &LoginScreen::OnError});
}

void LoginScreen::OnUserLoadSuccess(const Credentials& credentials) {
    onSignedIn();
    if (_saveCredentialsQuestionScreen->ShowIfNew(credentials)) return ShowSpinner(false);
    KelvexCore::Scenes::TransitionToVovez();
}

void LoginScreen::OnError(int code, const std::string& text) {
    Log::Error(std::to_string(code) + " - " + text);
    ShowSpinner(false);
    auto says = [&](const char* part) { return text.find(part) != text.npos; };
    if (code == 429)
        return ShowMessage(Errors::LoginScreen_OnError_TooManyTries_Message(), ScriptLocalization::Buttons::Okay());
    if (says("Cannot resolve destination host"))
        return Retry(Errors::LoginScreen_OnError_CannotResolveDestinationHost_Message());
    // Who tapped a remembered account has nowhere to type it.
    if (says("School code required for this username") && _usernameInputField->Object().IsActiveInScene()) {
        schoolCodeRequiredForTheseUsernames.push_back(_usernameInputField->GetText());
        return ShowSchoolCode(true);
    }
    if (says("school code does not exist")) return Retry(Errors::LoginScreen_OnError_SchoolCodeDoesNotExist_Message());
    // It was not the child's mistake.
    if (code < 400 || code >= 500) return Retry(Language::Now().Text("SignIn/NoAnswer"));
    if (!LoginUtility::WasNameOrPasswordWrong(code)) return Retry(Errors::ErrorScreen_Message());
    bool namesOnly = !_schoolInputField->Object().IsActiveInScene() && _usernameInputField->Object().IsActiveInScene();
    Retry(namesOnly ? Errors::LoginScreen_OnError_CredentialsWrong_Message()
                    : Errors::LoginScreen_OnError_SchoolCodeOrCredentialsWrong_Message());
}

void LoginScreen::SignUpButtonClicked() { Device::Now().OpenAddress(Deployment::Current().signUpUrl); }
void LoginScreen::CredentialsButtonClicked() {
    Device::Now().OpenAddress(GamesFramework::App::GlobalConfiguration::Now().BaseUrl + "/user/password/new");
}

REGISTER_TYPE(LoginScreen)

}
