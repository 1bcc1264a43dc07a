#pragma once
#include "core/ui/Popup.h"
#include "core/ui/Switch.h"
#include "engine/ui/Text.h"

namespace Kelvex::Vovez::Settings {
using namespace Engine;

/// Asks whether an address may be opened outside the app: the first button says no.
class ConfirmationPopup : public ::Common::Components::GenericPopup_TwoButtons {
public:
    /// In the place of whatever was asked before.
    void Ask(Callback<> onConfirmed);
    DESCRIBE(ConfirmationPopup, (GenericPopup_TwoButtons))
};

/// The page behind the gear: sound, which hand types, and what grown-ups want to know.
class SettingsPanelController : public Component {
public:
    void ToggleVisibility();
    void OnPanelSetActive();
    void OnPanelSetInactive() { ShowPrivacyPolicy(false); }

    void OnCreated() override;
    void OnStarted() override;

private:
    /// Fills a line's text, or hides the line when there is nothing to tell. True when it is shown.
    static bool FillLine(const Ref<Text>& text, const LocalisedText& format, const std::string& value);

    void SetUpAreas();
    void SetUpAccount();
    void ShowSoundHeader(bool on);
    void ToggleHandedness();
    void ShowPrivacyPolicy(bool shown);
    void TogglePrivacyPolicy();
    void AskToOpen(const LocalisedText& link, const LocalisedText& message);
    static std::string CreationDate(const std::string& date);

    Ref<SceneObject> settingsPanel;
    Ref<::Common::Components::Switch> masterSoundSwitch;
    Ref<Text> masterSoundHeaderText;
    LocalisedText masterSoundHeaderOn, masterSoundHeaderOff;
    Ref<SceneObject> versionAreaParent;
    Ref<Text> versionText;
    LocalisedText versionTextFormat;
    Ref<SceneObject> accountAreaParent;
    /// Each stands in a line of its own.
    Ref<Text> accountCreatedText, accountUserIDText;
    LocalisedText accountCreatedFormat, accountUserIDFormat;
    Ref<SceneObject> privacyPolicyPanel, privacyPolicyButton_ShownObjectsParent;
    Ref<Button> privacyPolicyButton, closePrivacyPolicyButton, fullPrivacyPolicyButton;
    /// The links are texts, so that each language has its own pages.
    LocalisedText fullPolicyPopupMessage, fullPrivacyPolicyLink;
    Ref<SceneObject> termsAreaParent;
    Ref<Button> termsButton;
    LocalisedText termsPopupMessage, termsLink;
    Ref<::Common::Components::Switch> handednessSwitch;
    Ref<ConfirmationPopup> confirmationPopup;
    Ref<Text> confirmationPopupText;
    Ref<Button> settingsButton, closeButton, clickDetectorButton;

    bool _initialised = false, _active = false;
    DESCRIBE(SettingsPanelController, (Component), settingsPanel, masterSoundSwitch, masterSoundHeaderText, masterSoundHeaderOn,
             masterSoundHeaderOff, versionAreaParent, versionText, versionTextFormat, accountAreaParent, accountCreatedText, accountCreatedFormat,
             accountUserIDText, accountUserIDFormat, privacyPolicyPanel, privacyPolicyButton_ShownObjectsParent, privacyPolicyButton,
             closePrivacyPolicyButton, fullPrivacyPolicyButton, fullPolicyPopupMessage, fullPrivacyPolicyLink, termsAreaParent, termsButton,
             termsPopupMessage, termsLink, handednessSwitch, confirmationPopup, confirmationPopupText, settingsButton, closeButton,
             clickDetectorButton, ToggleVisibility, OnPanelSetActive, OnPanelSetInactive)
};

}
