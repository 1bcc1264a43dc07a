/*
 * Turns text into new strings without keeping anything between calls. Changes of case go through
 * UTF-16 units and the current culture, so accented letters work and results depend on that
 * culture. Trimming, the vowel test and the splitting of names look at single bytes and know only
 * ASCII.
 */
#include "core/text/StringExtension.h"

#include "engine/language/Culture.h"
#include "engine/random/StringHash.h"
#include "engine/text/Utf16.h"

namespace Kelvex::GamesFramework::Utils::StringExtension {
using namespace Engine;

namespace {

bool IsCapital(char c) { return c >= 'A' && c <= 'Z'; }
bool IsSmall(char c) { return c >= 'a' && c <= 'z'; }
bool IsLetter(char c) { return IsCapital(c) || IsSmall(c); }

/// One unit in the other case; one whose other form is longer, or half of a pair, stays as it is.
char16_t InCase(char16_t unit, bool upper) {
    // Half of a surrogate pair is no character by itself, so it cannot pass through UTF-8 alone.
    if (unit >= 0xD800 && unit < 0xE000) return unit;
    auto text = ToUtf8(std::u16string_view(&unit, 1));
    auto changed = ToUtf16(upper ? Culture::Current().Upper(text) : Culture::Current().Lower(text));
    return changed.size() == 1 ? changed[0] : unit;
}

}

std::string GetShortHash(std::string_view input) {
    // Room for eight digits and the closing zero.
    char code[9];
    std::snprintf(code, sizeof code, "%08X", unsigned(StringHash(input)));
    return code;
}

std::string Capitalize(std::string_view input, bool forceLower) {
    auto units = ToUtf16(input);
    if (units.size() < 2) return Culture::Current().Upper(input);
    auto rest = ToUtf8(std::u16string_view(units).substr(1));
    char16_t first = InCase(units[0], true);
    // A leading emoji takes two units and must not be cut after the first, so the input comes back
    // whole, not even lowered.
    if (first >= 0xD800 && first < 0xE000) return std::string(input);
    return ToUtf8(std::u16string_view(&first, 1)) + (forceLower ? Culture::Current().Lower(rest) : rest);
}

std::string IndefiniteArticle(std::string_view input) { return StartsWithVowel(input) ? "an" : "a"; }

bool StartsWithVowel(std::string_view input) {
    return !input.empty() && std::string_view("aeiouAEIOU").find(input[0]) != std::string_view::npos;
}

std::string Trim(std::string_view input) {
    constexpr const char* white = " \t\r\n";
    auto from = input.find_first_not_of(white);
    return from == input.npos ? "" : std::string(input.substr(from, input.find_last_not_of(white) - from + 1));
}

std::string ToPascalCase(std::string_view input) {
    auto units = ToUtf16(input);
    char16_t before = u' ';
    // The exchange yields the unit before and stores this one unchanged. Starting from a space
    // makes the first letter a capital.
    for (auto& unit : units) unit = InCase(unit, std::exchange(before, unit) == u' ');
    return ToUtf8(units);
}

std::string PascalSplit(std::string_view input) {
    std::string split;
    for (std::size_t i = 0; i < input.size(); ++i) {
        char before = i ? input[i - 1] : 0, next = input[i], second = i + 1 < input.size() ? input[i + 1] : 0;
        // A run of capitals gives its last one to the next word: in "ABCWord" the W stands between
        // C and o, so the cut falls before W.
        bool cut = i && ((IsCapital(before) && IsCapital(next) && IsSmall(second)) ||
                         (!IsCapital(before) && IsCapital(next)) || (IsLetter(before) && !IsLetter(next)));
        if (cut) split += ' ';
        split += next;
    }
    return split;
}

}
