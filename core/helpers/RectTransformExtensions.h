#pragma once
#include "engine/ui/Rectangle.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// The edges of a rectangle, as distances inwards from its anchors, and its size.
namespace RectTransformExtensions {

void SetLeft(Rectangle& rect, float left);
void SetRight(Rectangle& rect, float right);
void SetTop(Rectangle& rect, float top);
void SetBottom(Rectangle& rect, float bottom);
float GetLeft(const Rectangle& rect);
float GetRight(const Rectangle& rect);
/// In the canvas's units, in whole pixels; 0 for a rectangle that is on no canvas.
Vec2 GetWidthAndHeight(const Rectangle& rect);
inline float GetWidth(const Rectangle& rect) { return GetWidthAndHeight(rect).x; }
inline float GetHeight(const Rectangle& rect) { return GetWidthAndHeight(rect).y; }

}

}
