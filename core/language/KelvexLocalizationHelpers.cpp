/*
 * Builds the keys of texts that depend on a rank, a number or a position, looks them up in the
 * current language and falls back to another key, a given text or a rule when the table has none.
 * Welsh, "cy", is the one language treated apart.
 */
#include "core/language/KelvexLocalizationHelpers.h"

namespace Kelvex::Localization {

using Engine::Language;

std::string ToLocaleCode(KelvexLocale locale) {
    return locale == KelvexLocale::Welsh ? "cy" : locale == KelvexLocale::EnglishUS ? "en-us" : "en-gb";
}

std::string KelvexLocalizationHelpers::CurrentLanguageCode() { return Language::Now().Current(); }

void KelvexLocalizationHelpers::SetLanguageAndCode(const std::string& language, bool forceRefresh,
                                                   Engine::Callback<> onFinish) {
    // The callback runs before this returns, even when the language asked for is already the
    // current one.
    Language::Now().SwitchTo(language, forceRefresh);
    onFinish();
}

bool KelvexLocalizationHelpers::CurrentLanguageHasIndefiniteArticles() { return CurrentLanguageCode() != "cy"; }

std::string KelvexLocalizationHelpers::GetLocalizedRankName(const std::string& rankCode, const std::string& fallback) {
    auto name = rankCode.empty() ? "" : Language::Now().Text("AnimalRanks/" + rankCode + "__name");
    return name.empty() ? fallback : name;
}

std::string KelvexLocalizationHelpers::ReturnQuantityMutatedNoun(const std::string& nounKey, int number) {
    // For "coins" and 7 this tries "coins_7" and then "coins_other".
    auto stem = std::string(MUTATED_NOUN_TAB) + "/" + nounKey + "_";
    auto noun = Language::Now().Text(stem + std::to_string(number));
    return noun.empty() ? Language::Now().Text(stem + "other") : noun;
}

std::string LocalizedMessage::DisplayMessage() const {
    auto text = Language::Now().Text(localizedMessage);
    return text.empty() ? fallbackMessage : text;
}

REGISTER_TYPE(LocalizedMessage)

}

namespace Kelvex::GamesFramework::Utils {

std::string OrdinalsExtensions::ToDisplayRank(int numeral) {
    return numeral >= 1 ? AddOrdinal(numeral) : numeral == -2 ? "..." : "-";
}

std::string OrdinalsExtensions::AddOrdinal(int number) {
    auto digits = std::to_string(number);
    auto& language = Engine::Language::Now();
    // An ordinal in the table wins over the rules below.
    auto text = language.Text(std::string(ORDINALS_LOCALISATION_TAB) + "/" + digits);
    if (!text.empty()) return text;
    // Welsh has a rule only above 20: 21 gives "21ain" and 30 "30fed", while a 7 missing from the
    // table gives an empty text.
    if (language.Current() == "cy") return number <= 20 ? "" : digits + (number % 10 ? "ain" : "fed");
    // Must come before the last digit is looked at, or 111 would become "111st".
    for (auto teen : {"11", "12", "13"})
        if (digits.ends_with(teen)) return digits + "th";
    switch (digits.back()) {
        case '1': return digits + "st";
        case '2': return digits + "nd";
        case '3': return digits + "rd";
        default: return digits + "th";
    }
}

}

namespace Engine {
using Kelvex::Localization::LocalizedMessage;

std::string KindFor<LocalizedMessage>::Name() const { return "term with a message"; }
void KindFor<LocalizedMessage>::ReadValue(const Json& data, LocalizedMessage& value, const Reader& reader) const {
    Records::Read(typeid(LocalizedMessage), data, &value, reader);
    // Reported once the fields are read, as the term is not known sooner; an empty one is left
    // out.
    if (!value.localizedMessage.empty()) reader.OnTerm(value.localizedMessage);
}
Json KindFor<LocalizedMessage>::WriteValue(const LocalizedMessage& value, const Writer& writer) const {
    return Records::Write(typeid(LocalizedMessage), &value, writer);
}

}
