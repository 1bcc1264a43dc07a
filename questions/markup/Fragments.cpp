/*
 * Builds the visible fragments of a text by copying templates and filling them from its markup
 * pieces. Writing a content removes its old fragments, lets the parser split and render the new
 * text, and then passes the letter size to the flow layout. Fractions lead back into the parser,
 * which renders their two halves into containers of their own. The layout later calls Narrow on
 * what it places, so that long words shrink to the width.
 */
#include "questions/markup/Fragments.h"

#include "engine/drawing/Texture.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/text/Utf16.h"
#include "questions/markup/FlowLayout.h"
#include "questions/media/QuestionMediaCache.h"

namespace Kelvex::Questions {

using Markup::Piece;

void TextFragment::SetStringContent(const std::string& word, float size) {
    RawContent = word;
    Letters().SetText(word);
    Letters().SetSize(size);
}

void TextFragment::AdjustAnyUIElements(Colour colour, bool shadowEnabled) {
    auto& letters = Letters();
    // Remembers the template's shade on the first call, since it is overwritten below and must
    // come back when the shadow is enabled again.
    if (_shade < 0) _shade = letters.Shade();
    letters.SetColour(colour);
    letters.SetShade(shadowEnabled ? _shade : 0);
}

// Letters of size 72 that need 400 in a width of 300 become 53.46. They only shrink here;
// SetStringContent sets the full size again.
void TextFragment::Narrow(float width) {
    auto& letters = Letters();
    if (float wanted = letters.PreferredWidth(); wanted > width + 1 && width > 1) letters.SetSize(letters.Size() * width / wanted * 0.99f);
}

void ImageFragment::SetContent(const std::string& path, bool canBeEnlarged) {
    auto button = Object().Find<Button>();
    _isOfQuestion = canBeEnlarged;
    if (button) button->SetInteractable(canBeEnlarged);
    auto picture = QuestionImageCache::Instance().GetMedia(path);
    if (!picture) return;
    auto image = Object().Find<Image>();
    image->SetSprite(std::make_shared<Sprite>(picture));
    image->takesPointers = canBeEnlarged;
    if (button && canBeEnlarged) button->onClick.Add({this, &ImageFragment::Enlarge});
}

Vec2 ImageFragment::NaturalSize() const {
    auto sprite = Object().Find<Image>()->GetSprite();
    // A picture 500 pixels wide takes 300 units at the default scale; without a sprite, 100 by 100
    // holds its place.
    return sprite ? sprite->Size() * _scale : Vec2(100);
}

void ImageFragment::Narrow(float width) {
    float natural = NaturalSize().x, scale = std::min(width / natural, 1.0f);
    // Layouts run repeatedly, so a scale is logged only when it differs from the last one, and a
    // return to 1 is stored silently.
    if (!_isOfQuestion || std::exchange(_loggedScale, scale) == scale || scale == 1) return;
    Log::Info(Format("ImageFragment {0}: clamping question image from native width {1} to max {2} (scale {3:F3})",
                     {Object().Name(), natural, width, scale}));
}

void ImageFragment::Enlarge() {
    if (auto display = Object().FindInParents<IImageFragmentDisplay>(Also::Inactive))
        display->ShowImageFragmentViewer(Object().Find<Image>()->GetSprite());
}

// The halves cannot contain brackets or slashes, so a fraction never holds another one and the
// rendering ends after one level.
void FractionFragment::SetContent(const QuestionParser& parser, const Piece& piece, float size) {
    RawContent = piece.raw;
    parser.Render(Markup::Split(piece.first), *_numeratorContainer, size);
    parser.Render(Markup::Split(piece.second), *_denominatorContainer, size);
}

void FractionFragment::AdjustAnyUIElements(Colour colour, bool) { _divisorLine->SetColour(colour); }

// The longest line decides, and the first step that holds it wins. Blanks and pictures count
// nothing, but a fraction counts with its signs: "[1/2] cup" has 8 letters.
float QuestionParser::SizeFor(const std::string& text) const {
    int line = 0, longest = 0;
    for (auto& piece : Markup::Split(text)) {
        if (piece.kind == Piece::Break) line = 0;
        if (piece.kind == Piece::Word || piece.kind == Piece::Fraction) line += int(ToCodePoints(piece.raw).size());
        longest = std::max(longest, line);
    }
    for (auto& step : _steps)
        if (longest <= step.mostLetters) return step.size;
    return _size;
}

// A piece without a template is shown as its raw markup by the text fragment, which therefore must
// be set. Only a break without one is dropped.
void QuestionParser::Render(const std::vector<Piece>& pieces, SceneObject& parent, float size) const {
    for (auto& piece : pieces) {
        if (piece.kind == Piece::Fraction && _fractionFragment) {
            Copy(_fractionFragment, &parent).SetContent(*this, piece, size);
        } else if (piece.kind == Piece::Picture && _imageFragment) {
            auto& picture = Copy(_imageFragment, &parent);
            picture.RawContent = piece.raw;
            picture.SetContent(piece.first, isQuestionContent);
        } else if (piece.kind == Piece::Paw && _pawFragment) {
            Copy(_pawFragment, &parent).RawContent = piece.raw;
        } else if (piece.kind == Piece::Break) {
            if (_breakFragment) Copy(_breakFragment, &parent).RawContent = piece.raw;
        } else {
            Copy(_textFragment, &parent).SetStringContent(piece.raw, size);
        }
    }
}

void MultipleChoiceContent::Write(const std::string& text, float letterSize) {
    for (auto& fragment : _questionFragments) Destroy(fragment);
    _questionFragments.clear();
    _questionBody = text;
    // Children from here on are the new fragments; those already there are not recorded and so
    // survive the next Write.
    int before = Object().ChildCount();
    Object().Find<QuestionParser>()->RenderFragments(text, Object(), letterSize);
    for (int i = before; i < Object().ChildCount(); ++i) _questionFragments.push_back(Object().Child(i));
    if (auto flow = Object().Find<MultipleChoiceFlowLayout>()) flow->SetLetterSize(letterSize);
}

REGISTER_TYPE(Fragment)
REGISTER_TYPE(TextFragment)
REGISTER_TYPE(ImageFragment)
REGISTER_TYPE(FractionFragment)
REGISTER_TYPE(TextStep)
REGISTER_TYPE(QuestionParser)
REGISTER_TYPE(MultipleChoiceContent)

}
