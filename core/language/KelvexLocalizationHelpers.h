#pragma once
#include <string>

#include "engine/describe/Type.h"
#include "engine/events/Callback.h"
#include "engine/language/Language.h"

namespace Kelvex::Localization {

enum class KelvexLocale { EnglishGB, EnglishUS, Welsh };
DESCRIBE_ENUM(KelvexLocale, EnglishGB, EnglishUS, Welsh)

/// "en-gb", "en-us" or "cy"
std::string ToLocaleCode(KelvexLocale locale);

/// Switching the language, and texts whose terms are put together.
class KelvexLocalizationHelpers {
public:
    static constexpr const char* MUTATED_NOUN_TAB = "NounVariantsByNumber";

    static std::string CurrentLanguageCode();
    /// Runs `onFinish` once all texts are renewed, or at once when there is nothing to do.
    static void SetLanguageAndCode(const std::string& language, bool forceRefresh, Engine::Callback<> onFinish);
    static bool CurrentLanguageHasIndefiniteArticles();
    /// Empty without a code or a translation; or the fallback.
    static std::string GetLocalizedRankName(const std::string& rankCode, const std::string& fallback = "");
    /// The form of a noun that goes with a number: "questions", "coins", "days" …
    static std::string ReturnQuantityMutatedNoun(const std::string& nounKey, int number);
};

/// A term with a message to fall back on.
struct LocalizedMessage {
    std::string fallbackMessage;
    /// The term.
    std::string localizedMessage;

    std::string DisplayMessage() const;
    DESCRIBE(LocalizedMessage, (), fallbackMessage, localizedMessage)
};

}
namespace Engine {
ENGINE_KIND(Kelvex::Localization::LocalizedMessage)
}

namespace Kelvex::GamesFramework::Utils {

/// Ranks as people say them: "1st", "2nd", Welsh "1af".
class OrdinalsExtensions {
public:
    static constexpr const char* ORDINALS_LOCALISATION_TAB = "Ordinals";
    /// An ordinal; "..." for a gap (-2) and "-" for anything else below 1.
    static std::string ToDisplayRank(int numeral);
    /// Empty when the language has none.
    static std::string AddOrdinal(int number);
};

class IndefiniteArticleUtil {
public:
    /// "a" or "an"; empty in a language without articles.
    static std::string GetIndefiniteArticle(const std::string& nounPhrase);
};

}
