/*
 * Rounds and blends vectors, and makes colours from hexadecimal or by scaling one part of hue,
 * saturation and value.
 */
#include "core/helpers/VectorExtensions.h"

#include <charconv>

#include "engine/maths/Colours.h"
#include "engine/maths/Numbers.h"

namespace Kelvex::GamesFramework::Utils {

Vec3 Vector3Extensions::Round(Vec3 v, float precision) {
    // With a precision of 10, 0.35 becomes 3.5, then 4, then 0.4.
    auto round = [&](float c) { return Engine::Round(c * precision) / precision; };
    return {round(v.x), round(v.y), round(v.z)};
}

Vec3 Vector3Extensions::SmoothStep(Vec3 start, Vec3 end, float t) {
    float part = Engine::SmoothStep(0, 1, t);
    return end * part + start * (1 - part);
}

Colour ColourUtil::ColourFromHex(int hexNumber) { return HexColour(unsigned(hexNumber)); }

Colour ColourUtil::ColourFromHex(std::string_view hexString) {
    constexpr auto blank = " \t\n\v\f\r";
    // Drops the first two characters, whatever they are; the minimum keeps substr from throwing on
    // a shorter text.
    std::string_view digits = hexString.substr(std::min<std::size_t>(2, hexString.size()));
    digits.remove_prefix(std::min(digits.find_first_not_of(blank), digits.size()));
    // In a blank text nothing is found, and npos + 1 wraps round to 0, which leaves no digits.
    digits = digits.substr(0, digits.find_last_not_of(blank) + 1);
    unsigned number = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, 16);
    // The number counts only if parsing used up the whole text and there are at most eight digits,
    // leading zeros included.
    return HexColour(error == std::errc() && end == digits.data() + digits.size() && digits.size() <= 8 ? number : 0);
}

Colour ColourUtil::Darken(Colour color, float ratio) {
    auto hsv = ToHsv(color);
    return FromHsv({hsv.hue, hsv.saturation, hsv.value * ratio});
}

Colour ColourUtil::Lighten(Colour color, float ratio) {
    auto hsv = ToHsv(color);
    return FromHsv({hsv.hue, hsv.saturation * ratio, hsv.value});
}

}
