/*
 * Fills labels with translated texts and fires events by language when the components' life cycle
 * calls them.
 */
#include "core/language/LanguageComponents.h"

#include "core/build/MobilePlatformDetector.h"
#include "core/text/SafeString.h"
#include "engine/language/Culture.h"

namespace Kelvex::Localization {

void LocalizedMessageText::OnEnabled() {
    auto format = messageFormat.DisplayMessage();
    // Without a format the label keeps what it shows.
    if (!text || format.empty()) return;
    text->SetText(::Utils::SafeString::FormatWithoutValidation(format, messageFormat.localizedMessage,
                                                               {arguments.begin(), arguments.end()}));
}

void LocaleInvoker::At(InvokeCase moment) {
    if (invokeCases == moment) InvokeForRelevantLocales();
}

void LocaleInvoker::InvokeForRelevantLocales() {
    bool isListed = std::any_of(locales.begin(), locales.end(), [](KelvexLocale locale) {
        // Case is ignored because "en-gb" from ToLocaleCode has to match a current language of
        // "en-GB".
        return Culture::EqualIgnoringCase(KelvexLocalizationHelpers::CurrentLanguageCode(), ToLocaleCode(locale));
    });
    // With the flag off, the list names the languages to stay silent in: Welsh listed, English
    // current, and the event fires.
    if (isListed == invokeIfInLocalesList) onInvoke();
}

REGISTER_TYPE(LocalizedMessageText)
REGISTER_TYPE(LocaleInvoker)

}

namespace Common::Components {

void PlatformTextLocaliser::Show() {
    if (!text) return;
    bool isTouched = Kelvex::Utils::MobilePlatformDetector::IsMobilePlatform();
    auto word = (isTouched ? isMobilePlatformArg : isNotMobilePlatformArg).Text();
    text->SetText(::Utils::SafeString::Format(messageFormat, word));
}

REGISTER_TYPE(PlatformTextLocaliser)

}
