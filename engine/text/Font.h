#pragma once
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/drawing/Sprite.h"
#include "engine/maths/Maths.h"

namespace Engine {

/// One letter as it stands in a word; lengths in parts of the font size.
struct ShapedGlyph {
    unsigned index = 0;
    float advance = 0;
    Vec2 offset{0};
    /// Where its letters begin in the text, in bytes.
    int cluster = 0;
};
struct ShapedWord {
    std::vector<ShapedGlyph> glyphs;
    float width = 0;
    /// Whether the font has all of its letters.
    bool isComplete = true;
};

/// The pixels of a letter: rows from the bottom up, one byte each.
struct GlyphPixels {
    Int2 size{0};
    /// From the pen to the lower left corner.
    Int2 offset{0};
    std::vector<std::uint8_t> rows;
};

/// The letters of one font file.
class Font : public Asset {
public:
    /// Throws when the bytes are no font.
    static std::shared_ptr<Font> Make(std::span<const std::uint8_t> bytes, const std::string& name);
    ~Font() override;

    /// Unique in the process.
    int Id() const { return _id; }
    bool Has(char32_t codePoint) const;
    /// In parts of the font size, from the base line up and down.
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; }
    /// Shapes a word once and remembers it.
    const ShapedWord& Shape(std::string_view word) const;
    /// `outline` widens the letter all round, `shift` moves it to the right; both in pixels.
    GlyphPixels Draw(unsigned glyph, float pixelSize, float outline, float shift) const;

private:
    Font();
    struct Face;
    std::unique_ptr<Face> _face;
    int _id;
    float _ascent = 1, _descent = 0.3f;
};

/// Fonts that belong together. A text with a letter that `regular` lacks is set whole in `fallback`.
class Typeface : public DataAsset {
public:
    AssetRef<Font> regular, bold, fallback;
    /// What <sprite=0>, <sprite=1> … show.
    std::vector<AssetRef<Sprite>> pictures;
    DESCRIBE(Typeface, (), regular, bold, fallback, pictures)
};

}
