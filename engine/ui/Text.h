#pragma once
#include "engine/language/Language.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace Engine {

struct PaintVertex;

/// A text on the interface: fixed, or a term that follows the language. `TextLayout` tells which tags it understands.
///
///     - name: Title
///       use: ui/Title
///       term: SignIn/Title
class Text : public Graphic, public ILayoutElement {
public:
    Text();
    ~Text() override;

    const std::string& GetText() const { return text; }
    void SetText(const std::string& value);
    /// Shows the term's text, now and in every language to come.
    void SetTerm(const std::string& value);
    const AssetRef<Typeface>& GetTypeface() const { return typeface; }
    void SetTypeface(AssetRef<Typeface> value);

    /// The letters' size; with automatic size, the one that was chosen.
    float Size() const;
    void SetSize(float value);
    /// Takes the largest size between the two limits at which the text fits its rectangle. 0 switches that off; the size
    /// stays.
    void SetAutoSize(float least, float most);
    TextAlign Align() const { return align; }
    void SetAlign(TextAlign value);
    /// How far below the letters their shade lies.
    float Shade() const { return shadeDown; }
    void SetShade(float down);
    /// How wide the rim round the letters is.
    float Outline() const { return outline; }
    void SetOutline(float width);
    /// From now on shows what somebody types: one line from the left, in which tags are no tags.
    void SetForTyping();

    /// What the text takes in its present rectangle, and in one line.
    Vec2 TakenSize() const { return Layout().Size(); }
    float PreferredWidth() const;
    const TextLayout& Layout() const;
    /// Where the layout's origin lies in the rectangle.
    Vec2 Origin() const;
    /// The link under a pixel of the screen, or the empty text.
    std::string LinkAtScreenPoint(Vec2 pixel) const;
    /// Called when the text is about to show in a new way, before the interface is painted.
    Event<> beforeRendering;
    /// Calls it for all texts that need it; true if there was any.
    static bool TellRenderings();

    void Paint(Painter& painter) override;
    LayoutWish Measure(int axis) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    TextSettings Settings() const;
    const TextLayout& Prepared() const;
    void FitSize(Vec2 room) const;
    void Changed();
    void Relocalise();
    void Refill(float pixelsPerUnit);

    std::string text;
    LocalisedText term;
    AssetRef<Typeface> typeface;
    mutable float size = 28;
    float autoSizeLeast = 0, autoSizeMost = 0;
    bool bold = false, wrap = true, hasTags = true;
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

    /// The text as it was set last, if `_isPrepared`, and the rectangle that it was fitted to.
    mutable TextLayout _layout;
    mutable bool _isPrepared = false;
    mutable Vec2 _fittedTo{-1};

    // What is painted, and for what: the letters, drawn for `_drawnFor` pixels a unit.
    std::vector<PaintVertex> _vertices;
    std::vector<std::uint32_t> _indices;
    mutable bool _isFilled = false;
    float _drawnFor = 0;
    int _edition = 0;
    Colour _filledColour;
    /// How it stood when it was painted last.
    float _lastScale = 0;
    Vec2 _lastPixel{0};
    DESCRIBE(Text, (Graphic), text, term, typeface, size, autoSizeLeast, autoSizeMost, bold, wrap, hasTags, align,
             verticalAlign, lineHeight, outline, outlineColour, shadeDown, shadeColour, SetText, SetTerm)
};

}
