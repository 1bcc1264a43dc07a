/*
 * Draws letters on demand into one texture and remembers where each went. `Find` looks up the
 * letter and has `Draw` place it in rows from left to right if it is new. When the sheet is full
 * it starts again empty, so places and texture coordinates handed out before hold only while
 * `Edition` stays the same.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/base/ProcessWide.h"

namespace Engine {

namespace {

constexpr int side = 2048, gap = 1;
/// Larger letters are this one stretched: they would fill the sheet.
constexpr float largest = 256;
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

const GlyphAtlas::Place* GlyphAtlas::Find(const Font& font, unsigned glyph, float pixelSize, float outline, int step) {
    if (!_sheet) StartAgain();
    auto eighths = [](float length) { return std::uint64_t(std::lround(length * 8)); };
    // From the top: 16 bits each for font, glyph and size, 14 for the outline, 2 for the step,
    // which must therefore be below 4.
    std::uint64_t key = std::uint64_t(font.Id()) << 48 | std::uint64_t(glyph & 0xFFFF) << 32 |
                        (eighths(pixelSize) & 0xFFFF) << 16 | (eighths(outline) & 0x3FFF) << 2 | std::uint64_t(step);
    auto found = _places.find(key);
    if (found == _places.end()) {
        auto place = Draw(font, glyph, pixelSize, outline, step);
        // Entered after drawing, since `Draw` may clear the map. Inkless letters are kept too and
        // not drawn again.
        found = _places.emplace(key, place).first;
    }
    return found->second.area.width > 0 ? &found->second : nullptr;
}

GlyphAtlas::Place GlyphAtlas::Draw(const Font& font, unsigned glyph, float pixelSize, float outline, int step) {
    // At 512 pixels this is 2: drawn at 256, shown at double size.
    float stretch = std::max(pixelSize / largest, 1.0f);
    auto pixels = font.Draw(glyph, pixelSize / stretch, outline / stretch, float(step) / steps);
    if (pixels.rows.empty() || pixels.size.x > side / 2 || pixels.size.y > side / 2) return {};
    // The next row starts below the tallest letter of this one.
    if (_next.x + pixels.size.x + gap > side) _next = {gap, _next.y + std::exchange(_rowHeight, 0) + gap};
    if (_next.y + pixels.size.y + gap > side) StartAgain();
    _sheet->UploadMask(_next, pixels.size, pixels.rows);
    Vec2 size(pixels.size), offset(pixels.offset);
    Place place{{float(_next.x) / side, float(_next.y) / side, size.x / side, size.y / side},
                {offset.x * stretch, offset.y * stretch, size.x * stretch, size.y * stretch}};
    _next.x += pixels.size.x + gap;
    _rowHeight = std::max(_rowHeight, pixels.size.y);
    return place;
}

}
