/*
 * Turns a text with tags into glyphs, pictures, link areas and caret places. The constructor does
 * the costly part once: TagReader cuts the text into pieces, one font choice is made for all of
 * them, and their widths are measured in parts of the font size. Fit then mends old cuts, cuts
 * words that are too long, breaks lines and places them; it can run again at another size because
 * the pieces stay. Pieces refer to the kept text by byte offsets and lines are index ranges into
 * the pieces, so the pieces must keep the order of the text.
 */
#include "engine/text/TextLayout.h"

#include <unicode/uchar.h>

#include <charconv>

#include "engine/content/Assets.h"
#include "engine/log/Log.h"
#include "engine/text/Utf16.h"

namespace Engine {

namespace {

constexpr float raisedSize = 0.62f, raisedBy = 0.4f, pictureSize = 1.15f, pictureDown = 0.2f;
/// A line may be longer than its room by so little.
constexpr float tolerance = 0.01f;

Colour ReadHex(std::string_view hex) {
    std::uint32_t bits = 0;
    if (hex.starts_with('#')) hex.remove_prefix(1);
    std::from_chars(hex.data(), hex.data() + hex.size(), bits, 16);
    // Up to six digits carry no alpha, so an opaque one is added: F6455D becomes F6455DFF, while
    // FF000080 keeps its own alpha of 128/255.
    if (hex.size() <= 6) bits = bits << 8 | 255;
    auto part = [&](int shift) { return float(bits >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

std::string_view Unquoted(std::string_view text) {
    // What follows the closing quote is dropped. Without a closing quote, find gives npos and
    // substr simply runs to the end of the text.
    return text.size() > 1 && text.front() == '"' ? text.substr(1, text.find('"', 1) - 1) : text;
}

// In UTF-8 each byte of a code point after its first has the form 10xxxxxx, so counting the bytes
// for which this is false counts code points.
bool GoesOn(char byte) { return (byte & 0xC0) == 0x80; }

/// Whether a word is written from right to left: Hebrew, Arabic and their neighbours, by the first letter.
bool RunsLeft(std::string_view word) {
    auto letters = ToCodePoints(word);
    auto first = std::find_if(letters.begin(), letters.end(), [](char32_t c) { return u_isalpha(UChar32(c)); });
    // Digits and signs have no letter to go by: "12:30" counts as written from left to right.
    if (first == letters.end()) return false;
    auto way = u_charDirection(UChar32(*first));
    return way == U_RIGHT_TO_LEFT || way == U_RIGHT_TO_LEFT_ARABIC;
}

}

/// Cuts a text into pieces, each with the style that the tags before it set.
class TagReader {
public:
    TagReader(TextLayout& layout, const std::string& owner) : _layout(layout), _owner(owner) {}

    void Read() {
        std::string_view text = _layout._text;
        std::uint32_t wordStart = 0, at = 0;
        // Adds the bytes from wordStart up to at, if there are any, in the style that holds at
        // this moment.
        auto endWord = [&] {
            if (at > wordStart) Add(TextLayout::Piece::Word, wordStart, at - wordStart);
        };
        while (at < text.size()) {
            char c = text[at];
            if (c == '<' && _layout._settings.hasTags) {
                auto end = text.find('>', at);
                if (end != text.npos) {
                    // The word before the tag must be added first, since Tag may change the style
                    // or add a piece of its own, which has to come after that word.
                    endWord();
                    wordStart = at;
                    // An unknown tag falls through to the ++at below, and its "<" starts a new
                    // word. That split does not show, as words that touch stay on one line.
                    if (Tag(text.substr(at + 1, end - at - 1))) {
                        wordStart = at = std::uint32_t(end) + 1;
                        continue;
                    }
                }
            } else if (c == '\n' || c == ' ' || c == '\t' || c == '\r') {
                endWord();
                // A carriage return ends a word too but leaves no piece, so "\r\n" gives a single
                // break.
                if (c == '\n') Add(TextLayout::Piece::Break, at, 1);
                if (c == ' ' || c == '\t') Add(TextLayout::Piece::Blank, at, 1);
                wordStart = ++at;
                continue;
            }
            ++at;
        }
        endWord();
    }

private:
    // Copies the current style into a new piece. The reference holds only until the next Add,
    // which may move the vector's contents.
    TextLayout::Piece& Add(TextLayout::Piece::Kind kind, std::uint32_t from, std::uint32_t length) {
        auto& piece = _layout._pieces.emplace_back(_style);
        piece.kind = kind;
        piece.from = from;
        piece.length = length;
        return piece;
    }

    /// False for a tag that nobody knows.
    bool Tag(std::string_view tag) {
        auto equals = tag.find('=');
        auto name = tag.substr(0, equals), value = equals == tag.npos ? "" : tag.substr(equals + 1);
        if (name == "b") _style.bold = true;
        else if (name == "/b") _style.bold = false;
        else if (name == "sup") _style.raised = true;
        else if (name == "/sup") _style.raised = false;
        else if (name == "color") {
            // Colours nest, so the outer one is kept for "/color" to bring back. Bold, raised and
            // link do not: one closing tag ends them, however many were opened.
            _outerColours.push_back(_style.colour);
            _style.colour = ReadHex(value);
        } else if (name == "/color") {
            // A closing tag without an opening one is swallowed and changes nothing.
            if (_outerColours.empty()) return true;
            _style.colour = _outerColours.back();
            _outerColours.pop_back();
        } else if (name == "link") {
            _layout._links.emplace_back(Unquoted(value));
            // The size after adding is the link's number counted from 1, which leaves 0 to mean no
            // link; LinkAt subtracts the 1 again.
            _style.link = std::uint32_t(_layout._links.size());
        } else if (name == "/link") _style.link = 0;
        else if (name == "br" || name == "br/") Add(TextLayout::Piece::Break, 0, 0);
        else if (name == "sprite") Add(TextLayout::Piece::Picture, 0, 0).picture = FindPicture(value);
        else return false;
        return true;
    }

    // Tries the value as an index into the typeface's pictures first, then as a name. A number
    // outside that list is not looked up as a name but logged as missing. A null result still
    // makes a piece, which has no width and paints nothing.
    AssetRef<Sprite> FindPicture(std::string_view value) const {
        auto& numbered = _layout._settings.typeface->pictures;
        std::size_t number = 0;
        auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
        // The whole value must be digits: "3" is a number, but "3d" is a name.
        bool isNumber = error == std::errc() && end == value.data() + value.size();
        if (isNumber && number < numbered.size()) return numbered[number];
        // In a value such as "sheet" name="coin" the name after "name=" counts, not the first
        // text.
        if (auto named = value.find("name="); named != value.npos) value = value.substr(named + 5);
        auto found = isNumber ? nullptr : Assets::Find<Sprite>(Unquoted(value));
        if (!found) Log::Fault("There is no picture " + std::string(value) + " for the text of " + _owner);
        return found;
    }

    TextLayout& _layout;
    const std::string& _owner;
    TextLayout::Piece _style{TextLayout::Piece::Word};
    std::vector<Colour> _outerColours;
};

TextLayout::TextLayout(std::string_view text, const TextSettings& settings, const std::string& owner)
    : _text(text), _settings(settings) {
    // Leaves _regular null, by which Fit knows that there is nothing to set.
    if (!settings.typeface || !settings.typeface->regular) return;
    TagReader(*this, owner).Read();
    ChooseFonts(owner);
    float line = 0, word = 0;
    for (auto& piece : _pieces) {
        Measure(piece);
        bool touches = piece.kind == Piece::Word || piece.kind == Piece::Picture;
        // Touching pieces add up to one word, so "<b>w</b>ord" counts as a whole, and a blank or a
        // break starts again from 0. Both widths are taken before any word is cut, so LeastWidth
        // keeps telling the uncut width, on which Fit relies.
        word = touches ? word + piece.width : 0;
        line = piece.kind == Piece::Break ? 0 : line + piece.width;
        _leastWidth = std::max(_leastWidth, word);
        _preferredWidth = std::max(_preferredWidth, line);
    }
    Fit(settings.size, settings.width);
}

const Font& TextLayout::FontOf(const Piece& piece) const { return *(piece.bold || _settings.isBold ? _bold : _regular); }

bool TextLayout::IsComplete() const {
    return std::all_of(_pieces.begin(), _pieces.end(),
                       [&](auto& piece) { return piece.kind != Piece::Word || Shape(piece).isComplete; });
}

// Swaps fonts for the whole text, not for single letters, so that one text does not mix two
// typefaces. The members are set before each IsComplete because it shapes the words through
// FontOf. If the fallback lacks a letter too, the first fonts come back, and the report names
// them.
void TextLayout::ChooseFonts(const std::string& owner) {
    auto& face = *_settings.typeface;
    auto *regular = _regular = face.regular.get(), *bold = _bold = face.bold ? face.bold.get() : _regular;
    if (IsComplete()) return;
    if (face.fallback) {
        _regular = _bold = face.fallback.get();
        if (IsComplete()) return;
        _regular = regular;
        _bold = bold;
    }
    Report(owner);
}

void TextLayout::Report(const std::string& owner) const {
    for (auto& piece : _pieces) {
        if (piece.kind != Piece::Word || Shape(piece).isComplete) continue;
        auto& font = FontOf(piece);
        for (char32_t code : ToCodePoints(TextOf(piece))) {
            if (font.Has(code)) continue;
            char number[16];
            std::snprintf(number, sizeof number, "\\u%04X", unsigned(code));
            Log::Fault("The character with Unicode value " +
                           (code > 0xFFFF ? ToUtf8(std::u32string(1, code)) : std::string(number)) +
                           " was not found in the [" + font.name + "] font; text object [" + owner + "]",
                       Log::Level::Warning);
        }
    }
}

void TextLayout::Measure(Piece& piece) const {
    if (piece.kind == Piece::Blank) piece.width = FontOf(piece).Shape(" ").width;
    if (piece.kind == Piece::Word) piece.width = Shape(piece).width;
    // The height is fixed, so the width follows from the sprite's shape: one of 64 by 32 gets 1.15
    // * 64 / 32 = 2.3 font sizes.
    if (piece.picture) piece.width = pictureSize * piece.picture->Size().x / piece.picture->Size().y;
    // The width now includes the smaller size of raised pieces; PlaceLines and Place multiply it
    // by the full font size only.
    if (piece.raised) piece.width *= raisedSize;
}

void TextLayout::Fit(float size, float width) {
    if (!_regular) return;
    // Must come before LeastWidth, which multiplies by this size.
    _settings.size = size;
    _settings.width = width;
    // Cuts made for the last width have to go first, or words would stay in parts when there is
    // room again.
    MendCutWords();
    if (width > 0 && LeastWidth() > width + tolerance) CutLongWords(width / size);
    BreakLines(width / size);
    PlaceLines();
}

/// A word that is longer than a line goes on in the next.
void TextLayout::CutLongWords(float width) {
    // The rest of a cut word is inserted right behind it and is the next piece visited, so a very
    // long word is cut as often as needed. The width is in parts of the font size, like that of
    // the pieces.
    for (std::size_t i = 0; i < _pieces.size(); ++i) {
        if (_pieces[i].kind != Piece::Word || _pieces[i].width <= width) continue;
        auto rest = _pieces[i];
        float scale = rest.raised ? raisedSize : 1, used = 0;
        std::uint32_t cut = 0;
        for (auto& glyph : Shape(rest).glyphs) {
            // Each part keeps at least the first cluster, even if that alone is too wide, so no
            // part is empty and the loop ends. With a width of 2.5 and letters 1 wide, the third
            // would reach 3, so the cut falls before it.
            if (used + glyph.advance * scale > width && glyph.cluster > 0) {
                cut = std::uint32_t(glyph.cluster);
                break;
            }
            used += glyph.advance * scale;
        }
        if (!cut) continue;
        rest.from += cut;
        rest.length -= cut;
        rest.mayBreakBefore = true;
        Measure(rest);
        // The front part keeps its start and its own mayBreakBefore; only the rest gets the mark
        // by which MendCutWords finds it.
        _pieces[i].length = cut;
        Measure(_pieces[i]);
        _pieces.insert(_pieces.begin() + std::ptrdiff_t(i) + 1, rest);
    }
}

void TextLayout::MendCutWords() {
    // From the back, so that a word in three parts closes up step by step: the third joins the
    // second, then both join the first. Erasing also leaves the indices still to visit unchanged.
    for (std::size_t i = _pieces.size(); i-- > 1;) {
        if (!_pieces[i].mayBreakBefore) continue;
        _pieces[i - 1].length += _pieces[i].length;
        _pieces.erase(_pieces.begin() + std::ptrdiff_t(i));
        Measure(_pieces[i - 1]);
    }
}

/// Words that touch, such as "<b>w</b>ord", stay on one line.
void TextLayout::BreakLines(float width) {
    _breaks.clear();
    float used = 0;
    std::uint32_t lineStart = 0, count = std::uint32_t(_pieces.size());
    for (std::uint32_t i = 0; i < count;) {
        if (_pieces[i].kind == Piece::Break) {
            // The break itself belongs to neither line. The gap it leaves between two ranges tells
            // PlaceLines that the line did not just run full.
            _breaks.emplace_back(lineStart, i);
            lineStart = ++i;
            used = 0;
            continue;
        }
        std::uint32_t end = i + 1;
        float unit = _pieces[i].width;
        if (_pieces[i].kind != Piece::Blank) {
            // Gathers all pieces up to the next blank, break or cut, which must move to the next
            // line together.
            while (end < count && _pieces[end].kind != Piece::Blank && _pieces[end].kind != Piece::Break &&
                   !_pieces[end].mayBreakBefore)
                unit += _pieces[end++].width;
            // A unit at the start of a line stays there however wide it is, else an empty line
            // would come before it. With a width of 5, a word of 3, a blank of 0.25 and another
            // word of 3 make 6.25, so the second word begins a new line and the blank stays
            // behind.
            if (width > 0 && used > 0 && used + unit > width + tolerance / _settings.size) {
                _breaks.emplace_back(lineStart, i);
                lineStart = i;
                used = 0;
            }
        }
        used += unit;
        i = end;
    }
    // Added even when nothing is left, so an empty text has one line and a text that ends in a
    // break has an empty last one.
    _breaks.emplace_back(lineStart, count);
}

void TextLayout::PlaceLines() {
    _glyphs.clear();
    _pictures.clear();
    _linkAreas.clear();
    _lines.clear();
    _carets.clear();
    _size = Vec2(0);
    float size = _settings.size, step = size * _settings.lineHeight;
    float top = (step + (_regular->Ascent() - _regular->Descent()) * size) / 2;
    for (auto [from, to] : _breaks) {
        // Blanks at the end of a broken line take no room.
        while (to > from && _pieces[to - 1].kind == Piece::Blank && _settings.width > 0) --to;
        float width = 0;
        for (auto i = from; i < to; ++i) width += _pieces[i].width * size;
        // Until the room is known, right holds the line's bare width; the next loop moves it by
        // left.
        _lines.push_back({-top - float(_lines.size()) * step, 0, width});
        _size.x = std::max(_size.x, width);
    }
    _size.y = step * float(_lines.size());
    // Without a set width the widest line is the room, and the others are aligned within it.
    float room = _settings.width > 0 ? _settings.width : _size.x;
    for (std::size_t i = 0; i < _lines.size(); ++i) {
        auto& line = _lines[i];
        float spare = room - line.right;
        line.left = _settings.align == TextAlign::Left ? 0 : _settings.align == TextAlign::Right ? spare : spare / 2;
        line.right += line.left;
        // These ranges still contain the blanks at the end, as only a copy was shortened above. So
        // such blanks get their carets, though they did not count for the alignment.
        auto [from, to] = _breaks[i];
        float x = line.left;
        for (auto piece = from; piece < to; ++piece) Place(_pieces[piece], x, line.baseLine);
        // After a word from right to left one writes on at its left.
        bool endsLeft = to > from && _pieces[to - 1].kind == Piece::Word && RunsLeft(TextOf(_pieces[to - 1]));
        float caret = endsLeft ? x - _pieces[to - 1].width * size : x;
        // Only a real break leaves a gap before the next line. Where a line merely ran full, the
        // place after its last piece is that of the next line's first letter, which has its own
        // caret.
        bool atBreak = i + 1 < _lines.size() && to < _breaks[i + 1].first;
        if (atBreak || i + 1 == _lines.size()) _carets.push_back({caret, line.baseLine});
    }
}

void TextLayout::Place(const Piece& piece, float& x, float y) {
    float size = _settings.size * (piece.raised ? raisedSize : 1), width = piece.width * _settings.size;
    if (piece.kind == Piece::Picture && piece.picture)
        _pictures.push_back({piece.picture, {x, y - size * pictureDown, width, size * pictureSize}});
    if (piece.kind != Piece::Word) {
        _carets.push_back({x, y});
    } else {
        float raise = piece.raised ? _settings.size * raisedBy : 0, pen = x;
        auto& font = FontOf(piece);
        auto text = TextOf(piece);
        bool isLeftward = RunsLeft(text);
        // Letters that were drawn as one share its width. They are in the order of the text, whichever way it runs.
        std::map<int, Vec2> spans;
        for (auto& glyph : Shape(piece).glyphs) {
            _glyphs.push_back({&font, glyph.index, Vec2(pen, y + raise) + glyph.offset * size, size, piece.colour});
            float end = pen + glyph.advance * size;
            // The first glyph of a cluster sets the left edge, and each further one only moves the
            // right edge.
            spans.try_emplace(glyph.cluster, pen, end).first->second.y = end;
            pen = end;
        }
        for (auto span = spans.begin(); span != spans.end(); ++span) {
            auto next = std::next(span);
            auto end = next == spans.end() ? text.size() : std::size_t(next->first);
            auto letters = text.substr(std::size_t(span->first), end - std::size_t(span->first));
            auto count = std::count_if(letters.begin(), letters.end(), [](char c) { return !GoesOn(c); });
            auto [left, right] = std::pair(span->second.x, span->second.y);
            for (int letter = 0; letter < count; ++letter) {
                // Three letters drawn as one from 10 to 22 get carets at 10, 14 and 18, or at 22,
                // 18 and 14 if the word runs leftward.
                float part = float(letter) / float(count);
                _carets.push_back({isLeftward ? glm::mix(right, left, part) : glm::mix(left, right, part), y});
            }
        }
    }
    // Each piece of a link has its own area, from 0.3 of its size below the base line to 1.0 above
    // it.
    if (piece.link) _linkAreas.push_back({piece.link, {x, y - size * 0.3f, width, size * 1.3f}});
    x += width;
}

std::string TextLayout::LinkAt(Vec2 point) const {
    for (auto& part : _linkAreas)
        if (part.area.Contains(point)) return _links[part.link - 1];
    return "";
}

}
