#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/maths/Maths.h"

namespace Engine {

/// 0xFFCC00 and the like.
constexpr Colour HexColour(unsigned rgb, float alpha = 1) {
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
}
/// "FFCC00" or "FFCC00FF", also after a "#".
std::optional<Colour> ReadColour(std::string_view hex);
/// Six upper-case digits.
std::string ToHex(Colour colour);

/// Hue, saturation and value, each from 0 to 1.
struct Hsv {
    float hue = 0, saturation = 0, value = 0;
};
Hsv ToHsv(Colour colour);
/// The hue goes round; the other two are cut to 0 and 1. Opaque.
Colour FromHsv(Hsv hsv);

/// Part of the way from one colour to another.
Colour Mix(Colour from, Colour to, float t);

}
