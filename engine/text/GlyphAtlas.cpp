#include "engine/text/GlyphAtlas.h"

#include "engine/base/ProcessWide.h"

namespace Engine {

namespace {
constexpr int side = 2048, gap = 1;
ProcessWide<GlyphAtlas> atlas;
}

GlyphAtlas& GlyphAtlas::Now() { return *atlas; }

void GlyphAtlas::StartAgain() {
    _places.clear();
    _sheet = Texture::MakeMask({side, side});
    _next = {gap, gap};
    _rowHeight = 0;
    ++_edition;
}

const GlyphAtlas::Place* GlyphAtlas::Find(const Font& font, unsigned glyph, int pixelSize, int outline) {
    if (!_sheet) StartAgain();
    auto [found, fresh] = _places.try_emplace(Key(&font, glyph, pixelSize, outline));
    if (!fresh) return found->second.area.width > 0 ? &found->second : nullptr;
    auto pixels = font.Draw(glyph, float(pixelSize), float(outline));
    if (pixels.rows.empty() || pixels.size.x > side / 2 || pixels.size.y > side / 2) return nullptr;
    if (_next.x + pixels.size.x + gap > side) _next = {gap, _next.y + std::exchange(_rowHeight, 0) + gap};
    if (_next.y + pixels.size.y + gap > side) {
        StartAgain();
        return Find(font, glyph, pixelSize, outline);
    }
    _sheet->UploadMask(_next, pixels.size, pixels.rows);
    Vec2 size(pixels.size);
    found->second = {{float(_next.x) / side, float(_next.y) / side, size.x / side, size.y / side},
                     {float(pixels.offset.x), float(pixels.offset.y), size.x, size.y}};
    _next.x += pixels.size.x + gap;
    _rowHeight = std::max(_rowHeight, pixels.size.y);
    return &found->second;
}

}
