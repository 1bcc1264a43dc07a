#pragma once
#include <string_view>

#include "engine/maths/Maths.h"

/// Small operations on vectors, rectangles, numbers and colours; none changes what it is given.
namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

namespace Vector3Extensions {

inline Vec3 SetX(Vec3 v, float x) { return {x, v.y, v.z}; }
inline Vec3 SetY(Vec3 v, float y) { return {v.x, y, v.z}; }
inline Vec3 SetZ(Vec3 v, float z) { return {v.x, v.y, z}; }
/// A precision of 10 keeps one decimal; halves go to the even neighbour.
Vec3 Round(Vec3 v, float precision);
/// From start to end as t goes from 0 to 1, slow at both ends.
Vec3 SmoothStep(Vec3 start, Vec3 end, float t);

}

namespace RectExtension {

inline Rect SetWidth(Rect rect, float width) { return {rect.x, rect.y, width, rect.height}; }

}

namespace MathsUtil {

/// Less than a ten-thousandth apart.
inline bool AreFloatEqual(float a, float b) { return std::abs(a - b) < 0.0001f; }
inline bool IsEven(int n) { return (n & 1) == 0; }
inline bool IsOdd(int n) { return !IsEven(n); }

}

namespace ColourUtil {

/// 0xRRGGBB; higher bits are ignored.
Colour ColourFromHex(int hexNumber);
/// "0xRRGGBB"; black when it can't be read.
Colour ColourFromHex(std::string_view hexString);
/// Multiplies the colour's brightness; the result is opaque.
Colour Darken(Colour color, float ratio);
/// Multiplies the colour's saturation; the result is opaque.
Colour Lighten(Colour color, float ratio);

}

}
