#include "engine/text/TextLayout.h"

#include <charconv>

#include "engine/content/Assets.h"
#include "engine/log/Log.h"
#include "engine/text/Utf16.h"

namespace Engine {

namespace {

struct Style {
    bool bold = false, raised = false;
    Colour colour{0, 0, 0, -1};
    std::string link;
};

/// A word, a blank, a picture or a line break.
struct Piece {
    enum Kind { Word, Blank, Sprite, Break } kind;
    std::string text;
    Style style;
    float width = 0;
};

Colour ReadHex(std::string_view hex) {
    std::uint32_t bits = 0;
    if (hex.starts_with('#')) hex.remove_prefix(1);
    std::from_chars(hex.data(), hex.data() + hex.size(), bits, 16);
    if (hex.size() <= 6) bits = bits << 8 | 255;
    auto part = [&](int shift) { return float(bits >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

std::string Unquoted(std::string_view text) {
    if (text.size() > 1 && text.front() == '"') text = text.substr(1, text.find('"', 1) - 1);
    return std::string(text);
}

/// Cuts a text into pieces, each with the style that the tags before it set.
class Parser {
public:
    std::vector<Piece> pieces;

    explicit Parser(std::string_view text) {
        std::string word;
        auto flush = [&] {
            if (!word.empty()) pieces.push_back({Piece::Word, std::exchange(word, {}), _style});
        };
        while (!text.empty()) {
            if (text[0] == '<') {
                auto end = text.find('>');
                if (end != text.npos) {
                    flush();
                    if (Tag(text.substr(1, end - 1))) {
                        text.remove_prefix(end + 1);
                        continue;
                    }
                }
            }
            char c = text[0];
            text.remove_prefix(1);
            if (c == '\n') {
                flush();
                pieces.push_back({Piece::Break, "", _style});
            } else if (c == ' ') {
                flush();
                pieces.push_back({Piece::Blank, " ", _style});
            } else if (c != '\r') {
                word += c;
            }
        }
        flush();
    }

private:
    /// False for a tag that nobody knows.
    bool Tag(std::string_view tag) {
        auto equals = tag.find('=');
        auto name = tag.substr(0, equals), value = equals == tag.npos ? "" : tag.substr(equals + 1);
        if (name == "b") _style.bold = true;
        else if (name == "/b") _style.bold = false;
        else if (name == "sup") _style.raised = true;
        else if (name == "/sup") _style.raised = false;
        else if (name == "color") _style.colour = ReadHex(value);
        else if (name == "/color") _style.colour = {0, 0, 0, -1};
        else if (name == "link") _style.link = Unquoted(value);
        else if (name == "/link") _style.link.clear();
        else if (name == "br" || name == "br/") pieces.push_back({Piece::Break, "", _style});
        else if (name == "sprite") pieces.push_back({Piece::Sprite, Unquoted(value), _style});
        else return false;
        return true;
    }
    Style _style;
};

constexpr float raisedSize = 0.62f, raisedBy = 0.4f, spriteSize = 1.15f;

}

/// Sets pieces into lines.
class TextSetter {
public:
    TextSetter(TextLayout& layout, const TextSettings& settings, const std::string& owner)
        : _layout(layout), _settings(settings), _owner(owner) {}

    void Set(std::string_view text) {
        if (!_settings.typeface || !_settings.typeface->regular) return;
        Parser parsed(text);
        _pieces = std::move(parsed.pieces);
        ChooseFonts();
        for (auto& piece : _pieces) piece.width = Measure(piece);
        Break();
        Place();
    }

private:
    void ChooseFonts() {
        auto& face = *_settings.typeface;
        _regular = face.regular.get();
        _bold = face.bold ? face.bold.get() : _regular;
        auto lacks = [&](const Font& font, bool report) {
            for (auto& piece : _pieces)
                if (piece.kind == Piece::Word)
                    for (char32_t code : ToCodePoints(piece.text))
                        if (!font.Has(code)) {
                            if (report) Report(code, font);
                            return true;
                        }
            return false;
        };
        if (!lacks(*_regular, false)) return;
        if (face.fallback && !lacks(*face.fallback, false)) _regular = _bold = face.fallback.get();
        else lacks(*_regular, true);
    }

    void Report(char32_t code, const Font& font) const {
        char number[16];
        std::snprintf(number, sizeof number, "\\u%04X", unsigned(code));
        std::string shown = code > 0xFFFF ? ToUtf8(std::u32string(1, code)) : number;
        Log::Fault("The character with Unicode value " + shown + " was not found in the [" + font.name +
                   "] font; text object [" + _owner + "]");
    }

    const Font& FontOf(const Style& style) const { return *(style.bold || _settings.isBold ? _bold : _regular); }
    float SizeOf(const Style& style) const { return _settings.size * (style.raised ? raisedSize : 1); }

    float Measure(const Piece& piece) const {
        if (piece.kind == Piece::Sprite) {
            auto sprite = Assets::Find<Sprite>(piece.text);
            return sprite ? _settings.size * spriteSize * sprite->Size().x / sprite->Size().y : 0;
        }
        return FontOf(piece.style).Shape(piece.text).width * SizeOf(piece.style);
    }

    /// Words that touch, such as "<b>w</b>ord", stay on one line.
    void Break() {
        float width = 0, longest = 0;
        std::size_t lineStart = 0;
        for (std::size_t i = 0; i < _pieces.size();) {
            if (_pieces[i].kind == Piece::Break) {
                _breaks.push_back({lineStart, i});
                lineStart = ++i;
                _layout._preferredWidth = std::max(_layout._preferredWidth, longest);
                width = longest = 0;
                continue;
            }
            std::size_t end = i + 1;
            float unit = _pieces[i].width;
            if (_pieces[i].kind != Piece::Blank) {
                while (end < _pieces.size() && _pieces[end].kind != Piece::Blank && _pieces[end].kind != Piece::Break)
                    unit += _pieces[end++].width;
                _layout._leastWidth = std::max(_layout._leastWidth, unit);
                if (_settings.width > 0 && width > 0 && width + unit > _settings.width + 0.01f) {
                    _breaks.push_back({lineStart, i});
                    lineStart = i;
                    width = 0;
                }
            }
            width += unit;
            longest += unit;
            i = end;
        }
        _breaks.push_back({lineStart, _pieces.size()});
        _layout._preferredWidth = std::max(_layout._preferredWidth, longest);
    }

    void Place() {
        float step = _settings.size * _settings.lineHeight;
        float textHeight = (_regular->Ascent() + _regular->Descent()) * _settings.size;
        float top = (step - textHeight) / 2 + _regular->Ascent() * _settings.size;
        std::vector<float> widths;
        for (auto [from, to] : _breaks) {
            while (to > from && _pieces[to - 1].kind == Piece::Blank && _settings.width > 0) --to;
            float width = 0;
            for (auto i = from; i < to; ++i) width += _pieces[i].width;
            widths.push_back(width);
            _layout._size.x = std::max(_layout._size.x, width);
        }
        float room = _settings.width > 0 ? _settings.width : _layout._size.x;
        for (std::size_t line = 0; line < _breaks.size(); ++line) {
            float spare = room - widths[line];
            float x = _settings.align == TextAlign::Left ? 0 : _settings.align == TextAlign::Right ? spare : spare / 2;
            float y = -top - float(line) * step;
            _layout._lines.push_back({y, x, x + widths[line]});
            for (auto i = _breaks[line].first; i < _breaks[line].second; ++i) PlacePiece(_pieces[i], x, y);
            if (line + 1 < _breaks.size() && _breaks[line].second < _breaks[line + 1].first)
                _layout._carets.push_back({x, y});
        }
        auto& last = _layout._lines.back();
        _layout._carets.push_back({_layout._carets.empty() ? last.left : _end, last.baseLine});
        _layout._size.y = step * float(_breaks.size());
    }

    void PlacePiece(const Piece& piece, float& x, float y) {
        float size = SizeOf(piece.style), start = x;
        if (piece.kind == Piece::Sprite) {
            if (auto sprite = Assets::Find<Sprite>(piece.text)) {
                float height = size * spriteSize;
                _layout._pictures.push_back({sprite, {x, y - height * 0.2f, piece.width, height}});
            }
            _layout._carets.push_back({x, y});
        } else {
            float raise = piece.style.raised ? _settings.size * raisedBy : 0;
            auto& font = FontOf(piece.style);
            int last = -1;
            float pen = x;
            for (auto& glyph : font.Shape(piece.text).glyphs) {
                if (glyph.cluster != last) _layout._carets.push_back({pen, y});
                last = glyph.cluster;
                if (piece.kind == Piece::Word)
                    _layout._glyphs.push_back({&font, glyph.index, Vec2(pen, y + raise) + glyph.offset * size, size,
                                               piece.style.colour});
                pen += glyph.advance * size;
            }
        }
        x = _end = start + piece.width;
        if (!piece.style.link.empty())
            _layout._links.push_back({piece.style.link, {start, y - size * 0.3f, piece.width, size * 1.3f}});
    }

    TextLayout& _layout;
    const TextSettings& _settings;
    const std::string& _owner;
    std::vector<Piece> _pieces;
    std::vector<std::pair<std::size_t, std::size_t>> _breaks;
    const Font *_regular = nullptr, *_bold = nullptr;
    float _end = 0;
};

TextLayout::TextLayout(std::string_view text, const TextSettings& settings, const std::string& owner) {
    TextSetter(*this, settings, owner).Set(text);
}

std::string TextLayout::LinkAt(Vec2 point) const {
    for (auto& link : _links)
        if (link.area.Contains(point)) return link.id;
    return "";
}

}
