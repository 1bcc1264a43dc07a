#pragma once
#include <string>
#include <vector>

#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/events/Event.h"
#include "engine/ui/Text.h"

enum class InvokeCase { None = 0, WhenCreated = 1, WhenEnabled = 2, WhenStarted = 4, WhenDisabled = 8, WhenDestroyed = 16 };
DESCRIBE_ENUM(InvokeCase, None, WhenCreated, WhenEnabled, WhenStarted, WhenDisabled, WhenDestroyed)

namespace Kelvex::Localization {
using namespace Engine;

/// Fills a translated format with fixed texts.
class LocalizedMessageText : public Component {
public:
    void OnEnabled() override;

private:
    Ref<Text> text;
    LocalizedMessage messageFormat;
    std::vector<std::string> arguments;
    DESCRIBE(LocalizedMessageText, (Component), text, messageFormat, arguments)
};

/// Does something at one moment of its life, in some languages only.
class LocaleInvoker : public Component {
public:
    Event<> onInvoke;

    void InvokeForRelevantLocales();
    /// In every language.
    void Invoke() { onInvoke(); }

    void OnCreated() override { At(InvokeCase::WhenCreated); }
    void OnEnabled() override { At(InvokeCase::WhenEnabled); }
    void OnStarted() override { At(InvokeCase::WhenStarted); }
    void OnDisabled() override { At(InvokeCase::WhenDisabled); }

private:
    void At(InvokeCase moment);
    InvokeCase invokeCases = InvokeCase::None;
    /// Whether `locales` are the languages to act in, or those not to.
    bool invokeIfInLocalesList = true;
    std::vector<KelvexLocale> locales;
    DESCRIBE(LocaleInvoker, (Component), invokeCases, invokeIfInLocalesList, locales, onInvoke, InvokeForRelevantLocales, Invoke)
};

}

namespace Common::Components {
using namespace Engine;

/// A text that says "tap" on phones and tablets and "click" on Chromebooks.
class PlatformTextLocaliser : public Component {
public:
    void OnCreated() override { Show(); }
    void OnEnabled() override { Show(); }

private:
    void Show();
    Ref<Text> text;
    /// {0} stands for one of the other two.
    LocalisedText messageFormat, isMobilePlatformArg, isNotMobilePlatformArg;
    DESCRIBE(PlatformTextLocaliser, (Component), text, messageFormat, isMobilePlatformArg, isNotMobilePlatformArg)
};

}
