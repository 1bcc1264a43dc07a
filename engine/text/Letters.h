#pragma once
#include "engine/drawing/Painter.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// How the letters of a layout are to be painted.
struct LettersLook {
    /// Where the layout's origin goes; sharpest on a whole pixel.
    Vec2 origin{0};
    float pixelsPerUnit = 1;
    /// Widens the letters all round.
    float rim = 0;
    Colour colour;
    /// Whether colours within the text hold over it.
    bool ownColours = true;
};

/// Adds the letters as pieces of the glyph atlas' sheet, for `Painter::Triangles`.
void AddLetters(const TextLayout& layout, const LettersLook& look, std::vector<PaintVertex>& vertices,
                std::vector<std::uint32_t>& indices);

}
