/*
 * Hashes UTF-16 units rather than bytes, with even and odd places in two running values joined at
 * the end; a zero unit ends the text.
 */
#include "engine/random/StringHash.h"

#include "engine/text/Utf16.h"

namespace Engine {

std::int32_t StringHash(std::string_view text) {
    auto units = ToUtf16(text);
    std::uint32_t even = 5381, odd = 5381;
    for (std::size_t i = 0; i < units.size() && units[i]; i += 2) {
        even = even * 33 ^ units[i];
        if (i + 1 == units.size() || !units[i + 1]) break;
        odd = odd * 33 ^ units[i + 1];
    }
    return std::int32_t(even + odd * 1566083941u);
}

}
