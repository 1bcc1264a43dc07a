#pragma once
#include <string>
#include <string_view>

/// Text operations used all over the app. Lengths and positions count UTF-16 units, as on the server.
namespace Kelvex::GamesFramework::Utils::StringExtension {

/// Eight capital hexadecimal digits, the same for the same text on every device: the error code that a
/// learner sees and the report carries.
std::string GetShortHash(std::string_view input);
/// A first capital; the rest stays, or is lowered.
std::string Capitalize(std::string_view input, bool forceLower);
/// "an" before a, e, i, o and u, else "a"; only the first letter counts.
std::string IndefiniteArticle(std::string_view input);
bool StartsWithVowel(std::string_view input);
/// Without white space before and behind it.
std::string Trim(std::string_view input);
/// "hello wORLD" becomes "Hello World".
std::string ToPascalCase(std::string_view input);
/// "WordGames2" becomes "Word Games 2"; for names of enumerations.
std::string PascalSplit(std::string_view input);

/// The elements' texts with the separator between them.
template <class Collection>
std::string MkString(const Collection& collection, std::string_view separator) {
    std::string joined;
    bool first = true;
    for (auto& element : collection) {
        if (!std::exchange(first, false)) joined += separator;
        if constexpr (std::is_arithmetic_v<std::decay_t<decltype(element)>>)
            joined += std::to_string(element);
        else
            joined += element;
    }
    return joined;
}

}
