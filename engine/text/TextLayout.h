#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Sprite.h"
#include "engine/text/Font.h"

namespace Engine {

enum class TextAlign { Left, Centre, Right };
DESCRIBE_ENUM(TextAlign, Left, Centre, Right)

/// How a text is set; lengths in the caller's units.
struct TextSettings {
    AssetRef<Typeface> typeface;
    float size = 28;
    bool isBold = false;
    TextAlign align = TextAlign::Centre;
    /// From base line to base line, in parts of the font size.
    float lineHeight = 1.25f;
    /// Lines break here; 0 for never.
    float width = 0;
    bool operator==(const TextSettings&) const = default;
};

/// A text in lines, ready to be painted. It understands <b>, <br>, <sup>, <color=#RRGGBBAA>, <link="id"> and pictures as
/// <sprite="name">; other tags show as they are.
///
///     TextLayout layout("Well <b>done</b>!", settings);
///     height = layout.Size().y;
///
/// The origin is the upper left corner, and y points up: all of the text lies below 0.
class TextLayout {
public:
    struct Glyph {
        const Font* font;
        unsigned index;
        /// The pen's place on the base line.
        Vec2 at;
        float size;
        /// Alpha below 0 for the text's own colour.
        Colour colour;
    };
    struct Picture {
        AssetRef<Sprite> sprite;
        Rect area;
    };
    struct Link {
        std::string id;
        Rect area;
    };
    struct Line {
        float baseLine, left, right;
    };

    TextLayout() = default;
    TextLayout(std::string_view text, const TextSettings& settings, const std::string& owner = "");

    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<Picture>& Pictures() const { return _pictures; }
    const std::vector<Line>& Lines() const { return _lines; }
    /// As much as the lines take.
    Vec2 Size() const { return _size; }
    /// Without any line break of its own, and with as many as there can be.
    float PreferredWidth() const { return _preferredWidth; }
    float LeastWidth() const { return _leastWidth; }
    /// The link at a point, or the empty text.
    std::string LinkAt(Vec2 point) const;
    /// Where the caret stands before each code point, and after the last: x and base line.
    const std::vector<Vec2>& Carets() const { return _carets; }

private:
    friend class TextSetter;
    std::vector<Glyph> _glyphs;
    std::vector<Picture> _pictures;
    std::vector<Link> _links;
    std::vector<Line> _lines;
    std::vector<Vec2> _carets;
    Vec2 _size{0};
    float _preferredWidth = 0, _leastWidth = 0;
};

}
