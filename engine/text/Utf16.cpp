/*
 * Converts between UTF-8, UTF-16 and code points. Reading UTF-8 goes through Next and writing it
 * through Append, so both directions share one set of rules. Faulty UTF-8 and lone surrogates in
 * UTF-16 turn into U+FFFD instead of stopping the conversion.
 */
#include "engine/text/Utf16.h"

namespace Engine {

namespace {

constexpr char32_t broken = 0xFFFD;

/// Reads one code point and moves past it.
char32_t Next(std::string_view text, std::size_t& at) {
    // Needs at to be inside the text. One byte is always consumed, so the callers' loops come to
    // an end.
    auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    // C0 and C1 could only begin forms that are too long, so they count as broken, like a stray
    // continuation byte.
    int more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
    if (!more || first >= 0xF5) return broken;
    char32_t code = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        // The byte that does not fit is not consumed: E2 followed by "A" gives U+FFFD and then
        // "A".
        if (at >= text.size() || (static_cast<unsigned char>(text[at]) & 0xC0) != 0x80) return broken;
        code = code << 6 | (static_cast<unsigned char>(text[at++]) & 0x3F);
    }
    // The smallest code that needs so many further bytes. E0 80 80 would be 0 in three bytes and
    // is refused.
    static constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    bool valid = code >= least[more] && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
    return valid ? code : broken;
}

void Append(std::string& text, char32_t code) {
    if (code < 0x80) {
        text += char(code);
    } else if (code < 0x800) {
        text += {char(0xC0 | code >> 6), char(0x80 | (code & 0x3F))};
    } else if (code < 0x10000) {
        text += {char(0xE0 | code >> 12), char(0x80 | (code >> 6 & 0x3F)), char(0x80 | (code & 0x3F))};
    } else {
        text += {char(0xF0 | code >> 18), char(0x80 | (code >> 12 & 0x3F)), char(0x80 | (code >> 6 & 0x3F)),
                 char(0x80 | (code & 0x3F))};
    }
}

}

std::u32string ToCodePoints(std::string_view text) {
    std::u32string codes;
    for (std::size_t at = 0; at < text.size();) codes += Next(text, at);
    return codes;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    for (std::size_t at = 0; at < text.size();) {
        char32_t code = Next(text, at);
        if (code < 0x10000) {
            units += char16_t(code);
        } else {
            // U+1F600 less 10000 is F600; its upper ten bits give D83D and its lower ten DE00.
            units += char16_t(0xD800 + ((code - 0x10000) >> 10));
            units += char16_t(0xDC00 + ((code - 0x10000) & 0x3FF));
        }
    }
    return units;
}

std::string ToUtf8(std::u32string_view codePoints) {
    std::string text;
    for (char32_t code : codePoints) Append(text, code);
    return text;
}

std::string ToUtf8(std::u16string_view units) {
    std::string text;
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t code = units[i];
        bool high = code >= 0xD800 && code < 0xDC00, low = code >= 0xDC00 && code < 0xE000;
        // A pair is taken as one code, and ++i skips its second half.
        if (high && i + 1 < units.size() && units[i + 1] >= 0xDC00 && units[i + 1] < 0xE000)
            code = 0x10000 + ((code - 0xD800) << 10) + (units[++i] - 0xDC00);
        else if (high || low)
            code = broken;
        Append(text, code);
    }
    return text;
}

}
