#pragma once
#include "engine/language/Language.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace Engine {

struct PaintVertex;

/// A text on the interface: fixed, or a term that follows the language.
///
///     - name: Title
///       Text: {term: SignIn/Title, style: Title}
class Text : public Graphic, public ILayoutElement {
public:
    Text();

    const std::string& GetText() const { return text; }
    void SetText(const std::string& value);
    /// Shows the term's text, now and in every language to come.
    void SetTerm(const std::string& value);

    float Size() const { return size; }
    void SetSize(float value);
    /// Takes the largest size between the two limits at which the text fits its rectangle; 0 switches that off.
    void SetAutoSize(float least, float most);

    /// What the text takes in its present rectangle, and in one line.
    Vec2 TakenSize() const { return Layout().Size(); }
    float PreferredWidth() const { return Layout().PreferredWidth(); }
    const TextLayout& Layout() const;
    /// Where the layout's origin lies in the rectangle.
    Vec2 Origin() const;
    /// The link under a pixel of the screen, or the empty text.
    std::string LinkAtScreenPoint(Vec2 pixel) const;
    /// Called before each new setting of the text.
    Event<> beforeRendering;

    void Paint(Painter& painter) override;
    LayoutWish Measure(int axis) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    TextSettings Settings(float width) const;
    void Changed();
    void Relocalise();
    void FitSize();
    void Refill(float pixelsPerUnit);
    void AddGlyphs(float pixelsPerUnit, float outline, Vec2 offset, const Colour* colour);

    std::string text;
    LocalisedText term;
    AssetRef<Typeface> typeface;
    float size = 28, autoSizeLeast = 0, autoSizeMost = 0;
    bool bold = false, wrap = true;
    TextAlign align = TextAlign::Centre;
    /// 0 at the bottom, 1 at the top.
    float verticalAlign = 0.5f;
    float lineHeight = 1.25f;
    /// A rim round the letters.
    float outline = 0;
    Colour outlineColour;
    /// The same letters once more below, as if they were thick.
    float shadeDown = 0;
    Colour shadeColour;

    mutable TextLayout _layout;
    mutable TextSettings _settings;
    mutable bool _set = false;
    std::vector<PaintVertex> _vertices;
    std::vector<std::uint32_t> _indices;
    float _filledFor = 0;
    int _edition = 0;
    Colour _filledColour;
    Vec2 _filledOrigin{0};
    DESCRIBE(Text, (Graphic), text, term, typeface, size, autoSizeLeast, autoSizeMost, bold, wrap, align, verticalAlign,
             lineHeight, outline, outlineColour, shadeDown, shadeColour, SetText, SetTerm)
};

}
