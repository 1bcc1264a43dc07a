#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "questions/markup/Markup.h"

namespace Kelvex::Questions {
using namespace Engine;

class QuestionParser;

/// One word, picture, fraction, paw sign or line break of a text. It is as large as what stands on it.
class Fragment : public Component {
public:
    using Needs = Companions<Rectangle>;
    /// The markup that made it.
    std::string RawContent;

    /// A new line begins here; the fragment itself takes no room.
    bool ShouldBreak() const { return _shouldBreak; }
    Rectangle& Box() const { return *Rectangle::Of(Object()); }
    /// Colours it, with or without a shade below.
    virtual void AdjustAnyUIElements(Colour, bool) {}
    /// Makes it fit into so much width, if it can.
    virtual void Narrow(float) {}

private:
    bool _shouldBreak = false;
    DESCRIBE(Fragment, (Component), _shouldBreak)
};

class TextFragment : public Fragment {
public:
    void SetStringContent(const std::string& word, float size);
    void AdjustAnyUIElements(Colour colour, bool shadowEnabled) override;
    void Narrow(float width) override;

private:
    Text& Letters() const { return *Object().Find<Text>(); }
    float _shade = -1;
    DESCRIBE(TextFragment, (Fragment))
};

/// A picture of the question's media. In a question it can be enlarged with a tap.
class ImageFragment : public Fragment, public ILayoutElement {
public:
    void SetContent(const std::string& path, bool canBeEnlarged);
    /// Its size on the page before it is fitted.
    Vec2 NaturalSize() const;
    LayoutWish Measure(int axis) override { return {0, NaturalSize()[axis], -1}; }
    int LayoutPriority() const override { return 2; }
    /// The layout fits it by itself; this tells of it.
    void Narrow(float width) override;

private:
    void Enlarge();
    /// Units a pixel.
    float _scale = 0.6f;
    bool _isOfQuestion = false;
    /// The scale that was told of last.
    float _loggedScale = 1;
    DESCRIBE(ImageFragment, (Fragment), _scale)
};

/// Two small rows with a line between them.
class FractionFragment : public Fragment {
public:
    void SetContent(const QuestionParser& parser, const Markup::Piece& piece, float size);
    void AdjustAnyUIElements(Colour colour, bool shadowEnabled) override;

private:
    Ref<SceneObject> _numeratorContainer, _denominatorContainer;
    Ref<Graphic> _divisorLine;
    DESCRIBE(FractionFragment, (Fragment), _numeratorContainer, _denominatorContainer, _divisorLine)
};

/// Shows a picture of a question larger.
class IImageFragmentDisplay {
public:
    virtual ~IImageFragmentDisplay() = default;
    virtual void ShowImageFragmentViewer(AssetRef<Sprite> picture) = 0;
};

/// How large a short text is written: one whose lines all have at most so many letters.
struct TextStep {
    int mostLetters = 0;
    float size = 0;
    DESCRIBE(TextStep, (), mostLetters, size)
};

/// Makes fragments of a text, out of templates.
///
///     QuestionParser: {_textFragment: Word, _size: 32, _steps: [{mostLetters: 12, size: 72}, {mostLetters: 40, size: 46}]}
class QuestionParser : public Component {
public:
    /// How large the letters of a text should be.
    float SizeFor(const std::string& text) const;
    /// Adds the fragments of a text below an object, in reading order.
    void RenderFragments(const std::string& text, SceneObject& parent, float size) const { Render(Markup::Split(text), parent, size); }
    void Render(const std::vector<Markup::Piece>& pieces, SceneObject& parent, float size) const;

private:
    /// Pictures can be enlarged.
    bool isQuestionContent = false;
    Ref<TextFragment> _textFragment;
    Ref<FractionFragment> _fractionFragment;
    Ref<ImageFragment> _imageFragment;
    Ref<Fragment> _pawFragment, _breakFragment;
    float _size = 32;
    /// From the largest size to the smallest.
    std::vector<TextStep> _steps;
    DESCRIBE(QuestionParser, (Component), isQuestionContent, _textFragment, _fractionFragment, _imageFragment, _pawFragment,
             _breakFragment, _size, _steps)
};

/// Shows a text in question markup: the parser and the layout of its fragments stand beside it.
class MultipleChoiceContent : public Component {
public:
    using Needs = Companions<QuestionParser>;
    void SetContent(const std::string& text) { Write(text, SizeFor(text)); }
    void Write(const std::string& text, float letterSize);
    float SizeFor(const std::string& text) const { return Object().Find<QuestionParser>()->SizeFor(text); }
    const std::string& QuestionBody() const { return _questionBody; }

private:
    std::string _questionBody;
    std::vector<Ref<SceneObject>> _questionFragments;
    DESCRIBE(MultipleChoiceContent, (Component), SetContent)
};

}
