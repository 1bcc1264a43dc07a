#pragma once
#include <string>

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/ui/Switch.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace Kelvex::Localization {
using namespace Engine;

/// The offer to change to a language.
struct LocalizationToggleData {
    LocalisedText message;
    AssetRef<Sprite> flag;
    DESCRIBE(LocalizationToggleData, (), message, flag)
};

/// Chooses between English (on) and Welsh on the sign-in screen. It is there only where Welsh is offered.
class WelshLocaleToggle : public Component {
public:
    void DeletePreferredAppLanguage();
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void OnChanged(bool isEnglish);
    void UpdateVisuals();
    Ref<Toggle> toggle;
    Ref<Image> flagImage;
    Ref<Text> text;
    LocalizationToggleData englishData, welshData;
    DESCRIBE(WelshLocaleToggle, (Component), toggle, flagImage, text, englishData, welshData, DeletePreferredAppLanguage)
};

/// Lets a Welsh learner read a screen in English for a while.
class TempEnglishLocaleToggle : public Component {
public:
    bool IsOn() const { return toggle && toggle->Value(); }
    void SetIsOn(bool on);
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    void OnChanged(bool isEnglish);
    void UpdateVisuals(bool instant);
    Ref<Toggle> toggle;
    Ref<Common::Components::Switch> switchVisual;
    DESCRIBE(TempEnglishLocaleToggle, (Component), toggle, switchVisual)
};

/// A panel with such a toggle; when it closes, the language is again that in which it was opened.
class KelvexLocalizablePanel : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<TempEnglishLocaleToggle> toggle;
    std::string _languageCodeOnEnable;
    DESCRIBE(KelvexLocalizablePanel, (Component), toggle)
};

/// Changes the language when a control asks for it.
class KelvexLocaleSwitcher : public Component {
public:
    void SwitchToLocale();
    void SwitchToPreferredAppLanguageOrDefault();

private:
    KelvexLocale locale = KelvexLocale::EnglishGB;
    DESCRIBE(KelvexLocaleSwitcher, (Component), locale, SwitchToLocale, SwitchToPreferredAppLanguageOrDefault)
};

}
