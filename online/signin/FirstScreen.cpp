/*
 * Chooses the page with which the sign-in scene opens, and fills some of its labels. Two
 * process-wide values carry wishes into the scene: one asks for the input fields, the other holds
 * sample names. Both are read only when the components start, so they must be set before that.
 */
#include "online/signin/FirstScreen.h"

#include "core/build/BuildData.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "online/signin/LoginPresetsScreen.h"
#include "online/signin/LoginScreen.h"

namespace Kelvex::Login {

namespace {
ProcessWide<bool> showInputFieldsScreen;
ProcessWide<std::string> sampleLogins;
}

void FirstScreenLoginButtonHandler::SetShowInputFieldsScreen(bool shown) { *showInputFieldsScreen = shown; }

void FirstScreenLoginButtonHandler::OnStarted() {
    if (!_showCredentialsIfAny) return;
    // The exchange clears the wish while reading it, so it counts for one opening only. It also
    // takes precedence over remembered accounts. A component with _showCredentialsIfAny off
    // returns earlier and leaves the wish standing.
    if (std::exchange(*showInputFieldsScreen, false)) {
        _firstScreen->SetActive(false);
        _inputFieldsLoginScreen->SetActive(true);
    } else if (CredentialsUtility::HasSavedCredentials()) {
        _firstScreen->SetActive(false);
        _loginPresetsScreen->ShowScreen(CredentialsUtility::GetSavedCredentials());
    }
}

void FirstScreenLoginButtonHandler::ButtonHandler() {
    auto saved = CredentialsUtility::GetSavedCredentials();
    if (saved.empty()) return _inputFieldsLoginScreen->SetActive(true);
    Log::Info("Saved credentials.count: " + std::to_string(saved.size()));
    _loginPresetsScreen->ShowScreen(saved);
}

void InputFieldsScreenEnableHandler::OnEnabled() { loginScreen->ResetInputFields(); }

void SampleLogins::Offer(const std::string& names) { *sampleLogins = names; }

void SampleLogins::OnStarted() {
    text->SetText(*sampleLogins);
    Object().SetActive(!sampleLogins->empty());
}

void VersionDisplay::OnStarted() { versionText->SetText(versionPrefix + BuildData::Current().VersionName); }

REGISTER_TYPE(FirstScreenLoginButtonHandler)
REGISTER_TYPE(InputFieldsScreenEnableHandler)
REGISTER_TYPE(LogOutToSignInAsParentButton)
REGISTER_TYPE(RevealPasswordButton)
REGISTER_TYPE(SampleLogins)
REGISTER_TYPE(VersionDisplay)

}
