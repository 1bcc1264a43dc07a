/*
 * Reads and writes single edges of a rectangle through its two offsets; each setter passes the
 * other three values back unchanged. Right and top are negated, since the maximum offset points
 * outwards.
 */
#include "core/helpers/RectTransformExtensions.h"

#include "engine/ui/Canvas.h"

namespace Kelvex::GamesFramework::Utils::RectTransformExtensions {

void SetLeft(Rectangle& rect, float left) { rect.SetOffsets({left, rect.OffsetMin().y}, rect.OffsetMax()); }
void SetRight(Rectangle& rect, float right) { rect.SetOffsets(rect.OffsetMin(), {-right, rect.OffsetMax().y}); }
void SetTop(Rectangle& rect, float top) { rect.SetOffsets(rect.OffsetMin(), {rect.OffsetMax().x, -top}); }
void SetBottom(Rectangle& rect, float bottom) { rect.SetOffsets({rect.OffsetMin().x, bottom}, rect.OffsetMax()); }
float GetLeft(const Rectangle& rect) { return rect.OffsetMin().x; }
float GetRight(const Rectangle& rect) { return -rect.OffsetMax().x; }

Vec2 GetWidthAndHeight(const Rectangle& rect) {
    // Rounds in pixels: at a scale of 2, a width of 10.3 becomes 21 / 2 = 10.5.
    auto canvas = rect.OnCanvas();
    return canvas ? glm::round(rect.Size() * canvas->ScaleFactor()) / canvas->ScaleFactor() : Vec2(0);
}

}
