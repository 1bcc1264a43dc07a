/*
 * Connects the controls on screen to the language of the texts. In both toggles on means English
 * and off means Welsh. WelshLocaleToggle also records its choice with the manager, for the sign-in
 * to keep or drop, whereas TempEnglishLocaleToggle changes only the current language.
 * KelvexLocalizablePanel notes the language when it opens and brings it back when it closes.
 */
#include "online/localisation/LocaleToggles.h"

#include "online/config/GlobalConfiguration.h"
#include "online/localisation/KelvexLocalizationManager.h"

namespace Kelvex::Localization {

using GamesFramework::App::GlobalConfiguration;
using Manager = KelvexLocalizationManager;

namespace {

// With no preference at all the comparison is false, so the toggle starts in English.
bool PrefersWelsh() { return Manager::GetPreferredAppLanguage() == Manager::WELSH_LANGUAGE_CODE; }
std::string CodeFor(bool isEnglish) {
    return isEnglish ? Manager::DEFAULT_APP_LANGUAGE_CODE : Manager::WELSH_LANGUAGE_CODE;
}

}

void WelshLocaleToggle::OnCreated() {
    if (!GlobalConfiguration::Now().WelshLanguageToggle) Destroy(Object());
    Language::Now().OnLocalised().Add({this, &WelshLocaleToggle::UpdateVisuals});
}

void WelshLocaleToggle::OnDestroyed() {
    Language::Now().OnLocalised().Remove({this, &WelshLocaleToggle::UpdateVisuals});
}

void WelshLocaleToggle::OnStarted() {
    // The listener is added before the value is set, so a change made here runs OnChanged and
    // turns a stored preference into the temporary choice that the sign-in looks at.
    toggle->onChanged.Add({this, &WelshLocaleToggle::OnChanged});
    toggle->SetValue(!PrefersWelsh());
    UpdateVisuals();
}

void WelshLocaleToggle::OnChanged(bool isEnglish) {
    Manager::SetPreferredAppLanguage(CodeFor(isEnglish));
    KelvexLocalizationHelpers::SetLanguageAndCode(CodeFor(isEnglish), true, {});
}

void WelshLocaleToggle::UpdateVisuals() {
    if (!IsLive()) return;
    // The picture and text offer the other language: with the toggle on, in English, they invite
    // to Welsh.
    auto& offer = toggle->Value() ? welshData : englishData;
    flagImage->SetSprite(offer.flag);
    text->SetText(offer.message.Text());
}

void WelshLocaleToggle::DeletePreferredAppLanguage() { Manager::DeletePreferredAppLanguage(); }

void TempEnglishLocaleToggle::SetIsOn(bool on) {
    if (toggle) toggle->SetValue(on);
}

void TempEnglishLocaleToggle::OnEnabled() {
    toggle->onChanged.Add({this, &TempEnglishLocaleToggle::OnChanged});
    UpdateVisuals(true);
}

/// It begins with the language that is shown: a Welsh learner's panel opens in Welsh.
void TempEnglishLocaleToggle::OnStarted() {
    toggle->SetValue(KelvexLocalizationHelpers::CurrentLanguageCode() != Manager::WELSH_LANGUAGE_CODE);
    UpdateVisuals(true);
}

void TempEnglishLocaleToggle::OnDisabled() {
    // The listeners must go before the value is reset: OnChanged(false) would otherwise switch the
    // texts to Welsh. Restoring the language is left to the panel.
    toggle->onChanged.RemoveAll();
    toggle->SetValue(false);
    UpdateVisuals(true);
}

void TempEnglishLocaleToggle::OnChanged(bool isEnglish) {
    UpdateVisuals(isEnglish);
    KelvexLocalizationHelpers::SetLanguageAndCode(CodeFor(isEnglish), true, {});
}

/// The switch stands for Welsh.
void TempEnglishLocaleToggle::UpdateVisuals(bool instant) {
    if (!switchVisual) return;
    if (IsOn()) switchVisual->SetStateOff(instant);
    else switchVisual->SetStateOn(instant);
}

void KelvexLocalizablePanel::OnEnabled() {
    _languageCodeOnEnable = KelvexLocalizationHelpers::CurrentLanguageCode();
    bool isWelsh = _languageCodeOnEnable == Manager::WELSH_LANGUAGE_CODE;
    // Off stands for Welsh, the language now shown. In other languages the whole toggle is hidden,
    // as there is nothing to change from.
    if (isWelsh) toggle->SetIsOn(false);
    toggle->Object().SetActive(isWelsh);
}

void KelvexLocalizablePanel::OnDisabled() {
    // Opened in "cy" and switched to "en-GB", the panel goes back to "cy"; if the language is
    // still the same, nothing is switched.
    if (KelvexLocalizationHelpers::CurrentLanguageCode() != _languageCodeOnEnable)
        KelvexLocalizationHelpers::SetLanguageAndCode(_languageCodeOnEnable, true, {});
}

void KelvexLocaleSwitcher::SwitchToLocale() {
    KelvexLocalizationHelpers::SetLanguageAndCode(ToLocaleCode(locale), true, {});
}

void KelvexLocaleSwitcher::SwitchToPreferredAppLanguageOrDefault() {
    Manager::SetToPreferredAppLanguageOrDefault(false, {});
}

REGISTER_TYPE(LocalizationToggleData)
REGISTER_TYPE(WelshLocaleToggle)
REGISTER_TYPE(TempEnglishLocaleToggle)
REGISTER_TYPE(KelvexLocalizablePanel)
REGISTER_TYPE(KelvexLocaleSwitcher)

}
