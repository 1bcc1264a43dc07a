#include <regex>

#include "core/language/KelvexLocalizationHelpers.h"

namespace Kelvex::GamesFramework::Utils {

namespace {

bool Finds(const std::string& text, const char* pattern) {
    return std::regex_search(text, std::regex(pattern, std::regex::ECMAScript),
                             std::regex_constants::match_continuous);
}

}

std::string IndefiniteArticleUtil::GetIndefiniteArticle(const std::string& nounPhrase) {
    if (!Localization::KelvexLocalizationHelpers::CurrentLanguageHasIndefiniteArticles()) return "";
    std::smatch found;
    if (!std::regex_search(nounPhrase, found, std::regex("\\w+"))) return "an";
    std::string word = found[0], lower = word;
    for (char& c : lower) c = char(std::tolower(static_cast<unsigned char>(c)));
    bool capitals = std::none_of(word.begin(), word.end(), [](unsigned char c) { return std::islower(c); });
    auto begins = [&](std::string_view letters) { return letters.find(lower[0]) != letters.npos; };

    for (auto silent : {"euler", "heir", "honest", "hono"})
        if (lower.starts_with(silent)) return "an";
    if (lower.starts_with("hour") && !lower.starts_with("houri")) return "an";
    if (word.size() > 1) {
        // Abbreviations that are spelt out, and whose first letter's name begins with a vowel.
        if (Finds(word, "(?!FJO|[HLMNS]Y.|RY[EO]|SQU|(F[LR]?|[HL]|MN?|N|RH?|S[CHKLMNPTVW]?|X(YL)?)[AEIOU])"
                        "[FHLMNRSX][A-Z]"))
            return "an";
        for (auto consonant : {"e[uw]", "onc?e\\b", "uni([^nmd]|mo)", "u[bcfhjkqrst][aeiou]"})
            if (Finds(lower, consonant)) return "a";
        if (Finds(word, "U[NK][AIEO]")) return "a";
        if (!capitals) return begins("aeiou") || Finds(lower, "y(b[lor]|cl[ea]|fere|gg|p[ios]|rou|tt)") ? "an" : "a";
    }
    return begins("aefhilmnorsx") ? "an" : "a";
}

}
