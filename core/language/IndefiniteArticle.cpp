/*
 * Picks the article by how the first word sounds. Lists of exceptions are tried in turn and the
 * first that fits decides, so their order matters; plain spelling comes last.
 */
#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/language/Culture.h"
#include "engine/language/Patterns.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

std::string IndefiniteArticleUtil::GetIndefiniteArticle(const std::string& nounPhrase) {
    if (!Localization::KelvexLocalizationHelpers::CurrentLanguageHasIndefiniteArticles()) return "";
    static const Pattern firstWord("\\w+");
    auto found = firstWord.Find(nounPhrase);
    if (!found) return "an";
    auto& word = found->Text();
    auto lower = Culture::Current().Lower(word);
    auto begins = [&](std::string_view letters) { return letters.find(lower[0]) != letters.npos; };

    // The lookahead keeps "houri" out, which then ends up with "a".
    static const Pattern silentH("^(euler|heir|hono|honest|hour(?!i))");
    if (silentH.IsIn(lower)) return "an";
    if (word.size() > 1) {
        // Abbreviations that are spelt out, and whose first letter's name begins with a vowel.
        static const Pattern speltOut("^(?!FJO|[HLMNS]Y.|RY[EO]|SQU|(F[LR]?|[HL]|MN?|N|RH?|S[CHKLMNPTVW]?|X(YL)?)[AEIOU])"
                                      "[FHLMNRSX][A-Z]");
        // Written with a vowel, spoken with a consonant: European, once, unicorn, user.
        static const Pattern consonant("^(e[uw]|onc?e\\b|uni([^nmd]|mo)|u[bcfhjkqrst][aeiou])");
        static const Pattern capitalU("^U[NK][AIEO]");
        static const Pattern vowelY("^y(b[lor]|cl[ea]|fere|gg|p[ios]|rou|tt)");
        // Tested on the word as written, since only capitals mark an abbreviation: "FBI" gives
        // "an".
        if (speltOut.IsIn(word)) return "an";
        if (consonant.IsIn(lower) || capitalU.IsIn(word)) return "a";
        // A word all in capitals passes this by and is judged below by the name of its first
        // letter, so "BMW" gets "a".
        if (word != Culture::Current().Upper(word)) return begins("aeiou") || vowelY.IsIn(lower) ? "an" : "a";
    }
    return begins("aefhilmnorsx") ? "an" : "a";
}

}
