/*
 * Splits question markup into fractions, paws, breaks, pictures and words, in reading order. The
 * whole text starts as one unclaimed piece, and each pass cuts its own finds out of what the
 * passes before it left over. The order matters: words come last because they would otherwise
 * swallow every sign without blanks around it.
 */
#include "questions/markup/Markup.h"

#include <optional>
#include <string_view>

namespace Kelvex::Questions::Markup {

namespace {

struct Match {
    std::size_t from, length;
    Piece piece;
};
using Text = std::string_view;

// Both halves must be filled and free of brackets and slashes: "[1/]" and "[1/2/3]" stay text. In
// "[a [1/2]" the first bracket fails and the search goes on from the second.
std::optional<Match> FindFraction(Text text) {
    for (auto from = text.find('['); from != text.npos; from = text.find('[', from + 1)) {
        auto line = text.find_first_of("[/]", from + 1);
        if (line == text.npos || text[line] != '/' || line == from + 1) continue;
        auto end = text.find_first_of("[/]", line + 1);
        if (end == text.npos || text[end] != ']' || end == line + 1) continue;
        return Match{from, end + 1 - from,
                     {Piece::Fraction, "", std::string(text.substr(from + 1, line - from - 1)), std::string(text.substr(line + 1, end - line - 1))}};
    }
    return {};
}

std::optional<Match> FindPlain(Text text, Text sign, Piece::Kind kind) {
    auto at = text.find(sign);
    if (at == text.npos) return {};
    // The raw text stays empty here, as Pass fills it from the matched range.
    return Match{at, sign.size(), {kind, ""}};
}
std::optional<Match> FindPaw(Text text) { return FindPlain(text, "#", Piece::Paw); }
// Looks for a backslash followed by an n, two characters; a real line feed is only a blank to
// FindWord.
std::optional<Match> FindBreak(Text text) { return FindPlain(text, "\\n", Piece::Break); }

std::optional<Match> FindPicture(Text text) {
    constexpr Text begin = "image(";
    for (auto from = text.find(begin); from != text.npos; from = text.find(begin, from + 1)) {
        auto end = text.find(')', from);
        // Without a closing bracket after this start, no later start can have one either.
        if (end == text.npos) return {};
        auto path = text.substr(from + begin.size(), end - from - begin.size());
        if (!path.empty()) return Match{from, end + 1 - from, {Piece::Picture, "", std::string(path)}};
    }
    return {};
}

std::optional<Match> FindWord(Text text) {
    constexpr Text blanks = " \t\r\n\v\f";
    auto from = text.find_first_not_of(blanks);
    if (from == text.npos) return {};
    auto end = std::min(text.find_first_of(blanks, from), text.size());
    return Match{from, end - from, {Piece::Word, ""}};
}

/// Cuts what one pass finds out of the text that nobody has claimed yet.
std::vector<Piece> Pass(const std::vector<Piece>& pieces, std::optional<Match> (*find)(Text)) {
    std::vector<Piece> result;
    for (auto& piece : pieces) {
        if (piece.kind != Piece::Text) {
            result.push_back(piece);
            continue;
        }
        Text rest = piece.raw;
        while (auto match = find(rest)) {
            if (match->from > 0) result.push_back({Piece::Text, std::string(rest.substr(0, match->from))});
            match->piece.raw = rest.substr(match->from, match->length);
            result.push_back(std::move(match->piece));
            rest.remove_prefix(match->from + match->length);
        }
        if (!rest.empty()) result.push_back({Piece::Text, std::string(rest)});
    }
    return result;
}

}

std::vector<Piece> Split(const std::string& text) {
    std::vector<Piece> pieces{{Piece::Text, text}};
    for (auto* find : {FindFraction, FindPaw, FindBreak, FindPicture, FindWord}) pieces = Pass(pieces, find);
    // After the word pass, only blanks are still unclaimed.
    std::erase_if(pieces, [](auto& piece) { return piece.kind == Piece::Text; });
    return pieces;
}

// Runs the picture pass alone and keeps the order; a path that is named twice is returned twice.
std::vector<std::string> PicturesIn(const std::string& text) {
    std::vector<std::string> paths;
    for (auto& piece : Pass({{Piece::Text, text}}, FindPicture))
        if (piece.kind == Piece::Picture) paths.push_back(piece.first);
    return paths;
}

}
