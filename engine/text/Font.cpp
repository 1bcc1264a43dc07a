/*
 * Loads a font from memory, shapes words with HarfBuzz and draws single letters with FreeType.
 * Both libraries read the same bytes, which `Face` owns together with their handles. `Shape` gives
 * glyph numbers and places as parts of the font size, and `Draw` turns such a number into pixels
 * at a given size. Shaping doesn't depend on the size last drawn, because HarfBuzz has a face of
 * its own.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <hb-ft.h>

#include <stdexcept>
#include <unordered_map>

#include "engine/content/Assets.h"
#include "engine/text/Utf16.h"

namespace Engine {

namespace {

/// Words remembered a font; changing numbers would pile up without end.
constexpr std::size_t mostWords = 20000;

FT_Library Library() {
    // Never released, so a font that is destroyed late in the process still finds its library.
    static FT_Library library = [] {
        FT_Library made;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

/// Fills what a rim has left of small openings, as in an "a": specks otherwise.
void FillSpecks(GlyphPixels& pixels, float outline) {
    int width = pixels.size.x, height = pixels.size.y;
    std::vector<bool> seen(pixels.rows.size());
    std::vector<int> opening;
    for (int start = 0; start < width * height; ++start) {
        if (seen[std::size_t(start)] || pixels.rows[std::size_t(start)] == 255) continue;
        bool isOutside = false;
        opening = {start};
        seen[std::size_t(start)] = true;
        // The list grows while it is walked: a flood fill over neighbours that aren't fully inked.
        // An area that touches the border is the letter's surroundings and stays.
        for (std::size_t i = 0; i < opening.size(); ++i) {
            int at = opening[i], x = at % width, y = at / width;
            isOutside |= x == 0 || y == 0 || x == width - 1 || y == height - 1;
            for (auto [next, exists] : {std::pair(at - 1, x > 0), {at + 1, x < width - 1}, {at - width, y > 0},
                                        {at + width, y < height - 1}})
                if (exists && !seen[std::size_t(next)] && pixels.rows[std::size_t(next)] != 255) {
                    seen[std::size_t(next)] = true;
                    opening.push_back(next);
                }
        }
        // With an outline of 4 pixels, openings of fewer than 16 pixels are filled.
        if (!isOutside && float(opening.size()) < outline * outline)
            for (int at : opening) pixels.rows[std::size_t(at)] = 255;
    }
}

/// Joiners, soft hyphens and the like: nothing to be missed.
bool IsInvisible(char32_t code) {
    return code == 0xAD || (code >= 0x200B && code <= 0x200F) || code == 0x2060 || (code >= 0xFE00 && code <= 0xFE0F) ||
           code == 0xFEFF;
}

}

struct Font::Face {
    // FreeType and HarfBuzz read from here without a copy, so this must neither change nor move
    // while they live. The destructor's body frees them before the members go.
    std::vector<std::uint8_t> bytes;
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
    std::unordered_map<std::string, ShapedWord> words;

    ~Face() {
        hb_buffer_destroy(buffer);
        if (shaper) hb_font_destroy(shaper);
        if (face) FT_Done_Face(face);
    }
};

Font::Font() {
    static int last = 0;
    // Ids start at 1 and aren't given again; the glyph atlas tells fonts apart by them.
    _id = ++last;
}

std::shared_ptr<Font> Font::Make(std::span<const std::uint8_t> bytes, const std::string& name) {
    std::shared_ptr<Font> font(new Font);
    font->name = name;
    font->_face = std::make_unique<Face>();
    auto& face = *font->_face;
    face.bytes.assign(bytes.begin(), bytes.end());
    // FreeType returns 0 for success. Fonts made of fixed bitmaps are refused too, since all
    // lengths here are divided by the units of a scalable one.
    if (FT_New_Memory_Face(Library(), face.bytes.data(), FT_Long(face.bytes.size()), 0, &face.face) ||
        !FT_IS_SCALABLE(face.face))
        throw std::runtime_error("'" + name + "' is no font");
    auto* blob = hb_blob_create(reinterpret_cast<const char*>(face.bytes.data()), unsigned(face.bytes.size()),
                                HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    auto* shape = hb_face_create(blob, 0);
    face.shaper = hb_font_create(shape);
    // The shaper holds its own reference to the face, and the face one to the blob, so ours can
    // go.
    hb_face_destroy(shape);
    hb_blob_destroy(blob);
    float units = face.face->units_per_EM;
    font->_ascent = float(face.face->ascender) / units;
    // FreeType counts the descender downwards as negative: -200 of 1000 units becomes 0.2.
    font->_descent = float(-face.face->descender) / units;
    return font;
}

Font::~Font() = default;

bool Font::Has(char32_t codePoint) const { return FT_Get_Char_Index(_face->face, codePoint) != 0; }

const ShapedWord& Font::Shape(std::string_view word) const {
    // Clearing ends all references that earlier calls returned. Until then they hold, as the map
    // doesn't move its elements when it grows.
    if (_face->words.size() > mostWords) _face->words.clear();
    auto [found, fresh] = _face->words.try_emplace(std::string(word));
    auto& shaped = found->second;
    if (!fresh) return shaped;
    auto* buffer = _face->buffer;
    hb_buffer_reset(buffer);
    hb_buffer_add_utf8(buffer, word.data(), int(word.size()), 0, int(word.size()));
    // Direction and script are taken from the text itself.
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(_face->shaper, buffer, nullptr, 0);
    unsigned count = 0;
    auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
    auto* positions = hb_buffer_get_glyph_positions(buffer, &count);
    float units = float(_face->face->units_per_EM);
    for (unsigned i = 0; i < count; ++i) {
        auto& place = positions[i];
        // HarfBuzz's scale is the font's own units by default, so an advance of 1024 with 2048
        // units to the em is 0.5.
        shaped.glyphs.push_back({infos[i].codepoint, float(place.x_advance) / units,
                                 Vec2(place.x_offset, place.y_offset) / units, int(infos[i].cluster)});
        shaped.width += shaped.glyphs.back().advance;
    }
    // A letter that the shaper puts together from parts would do, but looks makeshift.
    for (char32_t code : ToCodePoints(word)) shaped.isComplete &= Has(code) || IsInvisible(code);
    return shaped;
}

GlyphPixels Font::Draw(unsigned index, float pixelSize, float outline, float shift) const {
    GlyphPixels pixels;
    // FreeType counts in 64ths of a point, and at 72 dots an inch a point is a pixel: 12.5 pixels
    // are 800.
    FT_Set_Char_Size(_face->face, 0, FT_F26Dot6(std::lround(pixelSize * 64)), 72, 72);
    FT_Glyph glyph = nullptr;
    if (FT_Load_Glyph(_face->face, index, FT_LOAD_NO_HINTING) || FT_Get_Glyph(_face->face->glyph, &glyph)) return pixels;
    if (outline > 0 && glyph->format == FT_GLYPH_FORMAT_OUTLINE) {
        FT_Stroker stroker;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Takes the outer border, not the inner one, and replaces the glyph, freeing the old one.
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    FT_Vector origin{FT_Pos(shift * 64), 0};
    // On success the bitmap takes the glyph's place and the old one is freed; on failure the glyph
    // stays. Either way there is one left to free below.
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, true)) {
        auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        auto& bitmap = drawn->bitmap;
        pixels.size = {int(bitmap.width), int(bitmap.rows)};
        // `top` is the height of the upper edge over the base line: 10 with 12 rows puts the lower
        // edge at -2.
        pixels.offset = {drawn->left, drawn->top - int(bitmap.rows)};
        pixels.rows.reserve(std::size_t(bitmap.width) * bitmap.rows);
        // The bitmap starts with its top row, so it is read backwards. A row may be padded, hence
        // `pitch` for the step and `width` for the copy.
        for (int row = int(bitmap.rows) - 1; row >= 0; --row) {
            auto* from = bitmap.buffer + row * bitmap.pitch;
            pixels.rows.insert(pixels.rows.end(), from, from + bitmap.width);
        }
    }
    FT_Done_Glyph(glyph);
    if (outline > 0) FillSpecks(pixels, outline);
    return pixels;
}

REGISTER_TYPE(Typeface)
REGISTER_LOADER(Font, "font", [](const AssetFile& file) -> std::shared_ptr<Asset> { return Font::Make(file.bytes, file.name); })

}
