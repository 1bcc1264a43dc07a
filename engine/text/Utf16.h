#pragma once
#include <string>
#include <string_view>

/// Texts are UTF-8. Where lengths, positions and hashes count in 16-bit units, as in everything that the server
/// compares, these views serve. Broken bytes become U+FFFD.
namespace Engine {

std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view units);
std::u32string ToCodePoints(std::string_view text);
std::string ToUtf8(std::u32string_view codePoints);

}
