/*
 * Turns each inked letter of a layout into four vertices and two triangles. Positions are worked
 * out in pixels and divided by the scale at the end.
 */
#include "engine/text/Letters.h"

namespace Engine {

void AddLetters(const TextLayout& layout, const LettersLook& look, std::vector<PaintVertex>& vertices,
                std::vector<std::uint32_t>& indices) {
    auto& atlas = GlyphAtlas::Now();
    constexpr int steps = GlyphAtlas::steps;
    float scale = look.pixelsPerUnit;
    Vec2 origin = glm::round(look.origin * scale);
    for (auto& glyph : layout.Glyphs()) {
        Vec2 pen = glyph.at * scale;
        // In quarter pixels: 10.3 gives 41, thus pixel 10 and step 1. The second modulo keeps
        // steps positive left of the origin: -1 becomes step 3 of pixel -1.
        int x = int(std::floor(pen.x * steps + 0.5f)), step = ((x % steps) + steps) % steps;
        auto* place = atlas.Find(*glyph.font, glyph.index, glyph.size * scale, look.rim * scale, step);
        if (!place) continue;
        Vec2 at = origin + Vec2((x - step) / steps, std::round(pen.y)) + Vec2(place->area.x, place->area.y);
        Colour shown = look.colour;
        // A negative alpha marks a letter without a colour of its own.
        if (look.ownColours && glyph.colour.a >= 0) {
            shown = glyph.colour;
            shown.a *= look.colour.a;
        }
        auto first = std::uint32_t(vertices.size());
        for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)})
            vertices.push_back({(at + corner * place->area.Size()) / scale,
                                Vec2(place->part.x, place->part.y) + corner * place->part.Size(), shown});
        for (std::uint32_t i : {0, 1, 2, 0, 2, 3}) indices.push_back(first + i);
    }
}

}
