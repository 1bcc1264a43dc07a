/*
 * Turns bytes into Base64 and back, three bytes to four letters. Both directions collect bits in
 * an integer and take them out from the top.
 */
#include "engine/text/Base64.h"

#include <cstdint>
#include <stdexcept>

namespace Engine {

namespace {
constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string ToBase64(std::string_view bytes) {
    std::string text;
    for (std::size_t at = 0; at < bytes.size(); at += 3) {
        std::uint32_t three = 0;
        // Missing bytes count as zero; the cast keeps those above 127 from spreading their sign.
        for (std::size_t i = at; i < at + 3; ++i) three = three << 8 | (i < bytes.size() ? std::uint8_t(bytes[i]) : 0);
        // The single byte "A" gives "QQ==", as letters 2 and 3 lie past the data.
        for (std::size_t i = 0; i < 4; ++i) text += at + i > bytes.size() ? '=' : letters[three >> (18 - 6 * i) & 63];
    }
    return text;
}

std::string FromBase64(std::string_view text) {
    auto end = std::min(text.find('='), text.size());
    auto filling = text.size() - end;
    if (text.size() % 4 != 0 || filling > 2 || text.substr(end) != std::string_view("==").substr(0, filling))
        throw std::invalid_argument("This is no Base64 text");
    std::string bytes;
    std::uint32_t bits = 0;
    int count = 0;
    for (char letter : text.substr(0, end)) {
        auto value = letters.find(letter);
        if (value == letters.npos) throw std::invalid_argument("This is no Base64 text");
        bits = bits << 6 | std::uint32_t(value);
        count += 6;
        // "QQ" brings 12 bits: the upper 8 are "A", the other 4 go unused.
        if (count >= 8) bytes += char(bits >> (count -= 8) & 255);
    }
    return bytes;
}

}
