#pragma once
#include <string>
#include <vector>

/// The small markup of questions and answers: "[3/4]" is a fraction, "image(…)" a picture, "#" a paw sign, "\n" (with its
/// backslash) a new line. All else are words; blanks only part them.
namespace Kelvex::Questions::Markup {

struct Piece {
    enum Kind { Text, Word, Fraction, Paw, Break, Picture } kind = Text;
    /// As it stands in the text.
    std::string raw;
    /// The path of a picture, or what stands above and below a fraction's line.
    std::string first = {}, second = {};
};

std::vector<Piece> Split(const std::string& text);
/// The paths of all pictures that a text names.
std::vector<std::string> PicturesIn(const std::string& text);

}
