/*
 * Turns colours into hex text and HSV and back, and mixes them.
 */
#include "engine/maths/Colours.h"

#include <charconv>

namespace Engine {

std::optional<Colour> ReadColour(std::string_view hex) {
    if (hex.starts_with('#')) hex.remove_prefix(1);
    unsigned bits = 0;
    auto [end, error] = std::from_chars(hex.data(), hex.data() + hex.size(), bits, 16);
    // The end must be reached too, so "12345G" is refused. In "FFCC0080" the last byte becomes an
    // alpha of 128/255.
    if ((hex.size() != 6 && hex.size() != 8) || end != hex.data() + hex.size()) return {};
    if (hex.size() == 6) return HexColour(bits);
    return HexColour(bits >> 8, float(bits & 255) / 255);
}

std::string ToHex(Colour colour) {
    std::string text;
    for (float part : {colour.r, colour.g, colour.b}) {
        // Parts outside 0 to 1 are cut first, so the byte fits two digits; 0.5 becomes 128, "80".
        // Alpha is left out.
        int byte = int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
        text += "0123456789ABCDEF"[byte >> 4];
        text += "0123456789ABCDEF"[byte & 15];
    }
    return text;
}

Hsv ToHsv(Colour c) {
    float value = std::max({c.r, c.g, c.b}), range = value - std::min({c.r, c.g, c.b});
    // Greys have no hue, and returning here avoids dividing by zero.
    if (range <= 0) return {0, 0, value};
    // Counts sixths of the wheel from red, green or blue, whichever is strongest. For (1, 0, 0.5)
    // it is -0.5, which wraps to 5.5 and gives a hue of about 0.917.
    float sixth = value == c.r ? (c.g - c.b) / range : value == c.g ? 2 + (c.b - c.r) / range : 4 + (c.r - c.g) / range;
    return {(sixth < 0 ? sixth + 6 : sixth) / 6, range / value, value};
}

Colour FromHsv(Hsv hsv) {
    float sixth = (hsv.hue - std::floor(hsv.hue)) * 6;
    float saturation = std::clamp(hsv.saturation, 0.0f, 1.0f), value = std::clamp(hsv.value, 0.0f, 1.0f);
    // How far each part lies below the value, by its distance from the hue on the colour wheel.
    auto part = [&](float offset) {
        // With sixth 5.5 and full saturation and value, k is 4.5, 2.5 and 0.5, which gives back 1,
        // 0 and 0.5.
        float k = std::fmod(offset + sixth, 6.0f);
        return value - value * saturation * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f);
    };
    return {part(5), part(3), part(1), 1};
}

Colour Mix(Colour a, Colour b, float t) {
    // t is not cut, so values outside 0 to 1 go beyond the two colours.
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

}
