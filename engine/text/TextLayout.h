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
    /// Whether tags count as tags. What somebody typed shows as it is.
    bool hasTags = true;
    bool operator==(const TextSettings&) const = default;
};

/// A text in lines, ready to be painted. It understands <b>, <br>, <sup>, <color=#RRGGBBAA>, <link="id"> and pictures,
/// as <sprite="name"> or, numbered by the typeface, <sprite=3>; other tags show as they are.
///
///     TextLayout layout("Well <b>done</b>!", settings);
///     height = layout.Size().y;
///     layout.Fit(40, 300);                    // the same larger, in lines of 300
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
    struct Line {
        float baseLine, left, right;
    };

    TextLayout() = default;
    /// `owner` is named when a letter or a picture is missing.
    TextLayout(std::string_view text, const TextSettings& settings, const std::string& owner = "");
    /// Sets it anew at another size and width, which is quick.
    void Fit(float size, float width);

    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<Picture>& Pictures() const { return _pictures; }
    const std::vector<Line>& Lines() const { return _lines; }
    /// As much as the lines take.
    Vec2 Size() const { return _size; }
    /// Without any line break of its own, and of its longest word.
    float PreferredWidth() const { return _preferredWidth * _settings.size; }
    float LeastWidth() const { return _leastWidth * _settings.size; }
    /// The link at a point, or the empty text.
    std::string LinkAt(Vec2 point) const;
    /// Where the caret stands before each code point, tags left out, and after the last: x and base line.
    const std::vector<Vec2>& Carets() const { return _carets; }

private:
    /// A word or a part of one, a blank, a picture or a line break; all before the next one has the same style.
    struct Piece {
        enum Kind : std::uint8_t { Word, Blank, Picture, Break } kind;
        bool bold = false, raised = false;
        /// Whether a line may begin here although the word before goes on.
        bool mayBreakBefore = false;
        /// Its place in the text, in bytes.
        std::uint32_t from = 0, length = 0;
        /// Counts from 1.
        std::uint32_t link = 0;
        Colour colour{0, 0, 0, -1};
        /// In parts of the font size.
        float width = 0;
        AssetRef<Sprite> picture;
    };
    struct LinkArea {
        std::uint32_t link;
        Rect area;
    };
    friend class TagReader;

    std::string_view TextOf(const Piece& piece) const { return std::string_view(_text).substr(piece.from, piece.length); }
    const Font& FontOf(const Piece& piece) const;
    const ShapedWord& Shape(const Piece& piece) const { return FontOf(piece).Shape(TextOf(piece)); }
    bool IsComplete() const;
    void ChooseFonts(const std::string& owner);
    void Report(const std::string& owner) const;
    void Measure(Piece& piece) const;
    void CutLongWords(float width);
    void MendCutWords();
    void BreakLines(float width);
    void PlaceLines();
    void Place(const Piece& piece, float& x, float y);

    std::string _text;
    TextSettings _settings;
    const Font *_regular = nullptr, *_bold = nullptr;
    std::vector<Piece> _pieces;
    std::vector<std::string> _links;
    float _preferredWidth = 0, _leastWidth = 0;

    std::vector<std::pair<std::uint32_t, std::uint32_t>> _breaks;
    std::vector<Glyph> _glyphs;
    std::vector<Picture> _pictures;
    std::vector<LinkArea> _linkAreas;
    std::vector<Line> _lines;
    std::vector<Vec2> _carets;
    Vec2 _size{0};
};

}
