/*
 * Runs the settings page: ToggleVisibility turns it on and off, and the first opening also wires
 * the switches and hides areas that have nothing to tell. Mute state and handedness live in the
 * mixer and the user record, so OnPanelSetActive reads them afresh at each opening instead of
 * keeping copies here. Links to the outside go through AskToOpen, which puts the question into the
 * confirmation popup and opens the address only after a yes.
 */
#include "hub/settings/SettingsPanelController.h"

#include "core/audio/SimpleMixer.h"
#include "core/build/BuildData.h"
#include "core/text/SafeString.h"
#include "engine/device/Device.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::Settings {

using Audio::SimpleMixer;
using ::Common::User;
using ::Utils::SafeString::Format;

// Both buttons lose their old handlers first; otherwise a yes would also run the callbacks of
// earlier questions. Button A only hides the popup, button B runs onConfirmed and then hides it.
void ConfirmationPopup::Ask(Callback<> onConfirmed) {
    auto hide = [this] { Object().SetActive(false); };
    buttonA->onClick = {};
    buttonA->onClick.Add({this, hide});
    buttonB->onClick = {};
    buttonB->onClick.Add({this, [onConfirmed, hide] {
                              onConfirmed();
                              hide();
                          }});
    Object().SetActive(true);
}

void SettingsPanelController::OnCreated() {
    // A button that is not set in the scene is skipped, so a layout may leave some of them out.
    auto wire = [this](const Ref<Button>& button, auto action) {
        if (button) button->onClick.Add({this, action});
    };
    // All three flip the same state, so whichever is touched opens a closed page and closes an
    // open one.
    for (auto& button : {settingsButton, closeButton, clickDetectorButton}) wire(button, [this] { ToggleVisibility(); });
    wire(privacyPolicyButton, [this] { TogglePrivacyPolicy(); });
    wire(closePrivacyPolicyButton, [this] { ShowPrivacyPolicy(false); });
    wire(fullPrivacyPolicyButton, [this] { AskToOpen(fullPrivacyPolicyLink, fullPolicyPopupMessage); });
    wire(termsButton, [this] { AskToOpen(termsLink, termsPopupMessage); });
}

void SettingsPanelController::OnStarted() {
    // Takes _active rather than plain false, so a toggle that came before the start is kept.
    settingsPanel->SetActive(_active);
    ShowPrivacyPolicy(false);
}

void SettingsPanelController::ToggleVisibility() {
    _active = !_active;
    // The handlers may be added only once: with ToggleMute on the switch twice, one touch would
    // mute and unmute again.
    if (!std::exchange(_initialised, true)) SetUpAreas();
    settingsPanel->SetActive(_active);
    _active ? OnPanelSetActive() : OnPanelSetInactive();
}

void SettingsPanelController::OnPanelSetActive() {
    SimpleMixer::Instance().IsMuted() ? masterSoundSwitch->SetStateOff(true) : masterSoundSwitch->SetStateOn(true);
    auto user = User::Current();
    // On stands for the right hand. Without a user or settings the switch shows off.
    bool isRightHanded = user && user->Settings && !user->Settings->left_handed;
    isRightHanded ? handednessSwitch->SetStateOn(true) : handednessSwitch->SetStateOff(true);
    settingsPanel->MoveToLast();
}

void SettingsPanelController::SetUpAreas() {
    masterSoundSwitch->onToggle.Add({&SimpleMixer::Instance(), &SimpleMixer::ToggleMute});
    masterSoundSwitch->onToggledOn.Add({this, [this] { ShowSoundHeader(true); }});
    masterSoundSwitch->onToggledOff.Add({this, [this] { ShowSoundHeader(false); }});
    ShowSoundHeader(!SimpleMixer::Instance().IsMuted());

    auto version = BuildData::Current().VersionName;
    // An empty version hides the whole area, so that no format with a gap in it is shown.
    if (version.empty()) versionAreaParent->SetActive(false);
    else versionText->SetText(Format(versionTextFormat, version));

    SetUpAccount();
    if (termsLink.Text().empty()) termsAreaParent->SetActive(false);
    handednessSwitch->onToggle.Add({this, &SettingsPanelController::ToggleHandedness});
}

void SettingsPanelController::ShowSoundHeader(bool on) {
    masterSoundHeaderText->SetText((on ? masterSoundHeaderOn : masterSoundHeaderOff).Text());
}

void SettingsPanelController::SetUpAccount() {
    auto user = User::Current();
    if (!user) return accountAreaParent->SetActive(false);
    // Both lines are filled before the results are compared, because FillLine also hides an empty
    // one. The area goes only when neither line is shown.
    bool hasDate = FillLine(accountCreatedText, accountCreatedFormat, CreationDate(user->CreationDate));
    bool hasCode = FillLine(accountUserIDText, accountUserIDFormat, user->FriendCode);
    if (!hasDate && !hasCode) accountAreaParent->SetActive(false);
}

bool SettingsPanelController::FillLine(const Ref<Text>& text, const LocalisedText& format, const std::string& value) {
    bool isShown = !value.empty() && !format.Text().empty();
    // The parent is the whole line, so anything else that stands in it goes with the text.
    text->Object().Parent()->SetActive(isShown);
    if (isShown) text->SetText(Format(format, value));
    return isShown;
}

/// "5/3/2024", in America the month first. It is the day where the account was made.
std::string SettingsPanelController::CreationDate(const std::string& date) {
    // The full text must be a readable date, or the line stays empty. The day then comes from the
    // first ten characters alone, which leaves the time out: "2024-03-05" gives 5/3/2024, and
    // 3/5/2024 when the language is en-us.
    if (!DateTime::Read(date)) return "";
    auto time = DateTime::Read(date.substr(0, 10), false);
    if (!time) return "";
    bool isAmerican = Culture::EqualIgnoringCase(Language::Now().Current(), "en-us");
    int day = time->Day(), month = time->Month();
    return Format("{0}/{1}/{2}", isAmerican ? month : day, isAmerican ? day : month, time->Year());
}

void SettingsPanelController::ToggleHandedness() {
    auto user = User::Current();
    if (!user || !user->Settings) return;
    // The record changes at once, before the school has answered; a failed request is logged and
    // does not turn it back.
    user->Settings->left_handed = !user->Settings->left_handed;
    ::Synchronisation::WebAPI::UpdateUserSettings({}, [](int code, const std::string& error, const std::string& body) {
        Log::Error(Format("[SettingsPanelController] Failed to update user settings: ({0}) | {1} | {2}", code, error, body));
    });
}

void SettingsPanelController::ShowPrivacyPolicy(bool shown) {
    privacyPolicyPanel->SetActive(shown);
    privacyPolicyButton_ShownObjectsParent->SetActive(shown);
}

void SettingsPanelController::TogglePrivacyPolicy() { ShowPrivacyPolicy(!privacyPolicyPanel->IsActive()); }

// An empty link asks nothing. The address is copied into the handler, so what opens is the link as
// it was when the question was put.
void SettingsPanelController::AskToOpen(const LocalisedText& link, const LocalisedText& message) {
    auto address = link.Text();
    if (address.empty()) return;
    confirmationPopupText->SetText(message.Text());
    confirmationPopup->Ask([address] { Device::Now().OpenAddress(address); });
}

REGISTER_TYPE(ConfirmationPopup)
REGISTER_TYPE(SettingsPanelController)

}
