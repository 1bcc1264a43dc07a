/*
 * Turns a string into laid-out letters and those into triangles, putting off the work until
 * somebody asks for the result. Setters that touch the layout drop the prepared one; the next
 * reader measures the text again and fits it to its rectangle. A new fit in turn drops the
 * triangles, which Paint fills again, also when the colour, the scale or the glyph sheet has
 * changed. Live texts that changed wait in a list shared by the whole process until TellRenderings
 * empties it.
 */
#include "engine/ui/Text.h"

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Painter.h"
#include "engine/object/Guard.h"
#include "engine/text/Letters.h"

namespace Engine {

namespace {

ProcessWide<std::vector<Ref<Text>>> aboutToRender;

/// While a text grows or shrinks, its letters are stretched; beyond this they are drawn anew on the way.
constexpr float mostStretch = 1.5f;

}

Text::Text() { takesPointers = false; }
Text::~Text() = default;

void Text::OnCreated() {
    Graphic::OnCreated();
    if (!typeface) typeface = Assets::Find<Typeface>("Heading");
    Language::Now().OnTextsChanged().Add({this, &Text::Relocalise});
    Relocalise();
}

void Text::OnEnabled() {
    Graphic::OnEnabled();
    Changed();
}

// Takes back the same pair that OnCreated added; otherwise a change of language would call a text
// that is gone.
void Text::OnDestroyed() { Language::Now().OnTextsChanged().Remove({this, &Text::Relocalise}); }

void Text::Relocalise() {
    auto translated = term.Text();
    // An empty translation leaves the present text standing rather than blanking it.
    if (translated.empty() || translated == text) return;
    text = translated;
    Changed();
}

void Text::SetText(const std::string& value) {
    // The term goes even if the text stays the same, or the next change of language would
    // overwrite what was set here.
    term = {};
    if (text == value) return;
    text = value;
    Changed();
}

void Text::SetTerm(const std::string& value) {
    term = {value, ""};
    Relocalise();
}

void Text::SetSize(float value) {
    if (size == value) return;
    size = value;
    Changed();
}

void Text::SetAutoSize(float least, float most) {
    autoSizeLeast = least;
    autoSizeMost = most;
    Changed();
}

void Text::SetTypeface(AssetRef<Typeface> value) {
    typeface = std::move(value);
    Changed();
}

void Text::SetAlign(TextAlign value) {
    if (align == value) return;
    align = value;
    Changed();
}

void Text::SetShade(float down) {
    shadeDown = down;
    _isFilled = false;
}
void Text::SetOutline(float width) {
    outline = width;
    _isFilled = false;
}

void Text::SetForTyping() {
    hasTags = wrap = false;
    align = TextAlign::Left;
    Changed();
}

void Text::Changed() {
    _isPrepared = false;
    // Until the text is live it is enough to drop the layout: OnEnabled calls this again and makes
    // up for the marking and the queueing.
    if (!IsLive()) return;
    Engine::Layout::Mark(Object());
    aboutToRender->push_back(this);
}

bool Text::TellRenderings() {
    bool any = false;
    // The list is swapped for an empty one first. A handler that changes a text then adds to the
    // new list, not to the one being walked, and that text is told at the next call.
    for (auto& text : std::exchange(*aboutToRender, {})) {
        if (!text || !text->IsLive() || text->beforeRendering.IsEmpty()) continue;
        Guard("text about to be rendered", text.Get(), [&] { text->beforeRendering(); });
        any = true;
    }
    return any;
}

TextSettings Text::Settings() const { return {typeface, size, bold, align, lineHeight, 0, hasTags}; }

/// Measured, though perhaps not yet in the right lines.
const TextLayout& Text::Prepared() const {
    if (!_isPrepared) {
        _layout = TextLayout(text, Settings(), Object().Name());
        _isPrepared = true;
        // Stands for no rectangle at all, so that the next Layout fits the new text.
        _fittedTo = Vec2(-1);
        _isFilled = false;
    }
    return _layout;
}

const TextLayout& Text::Layout() const {
    Prepared();
    auto room = Rectangle::Of(Object())->Size();
    // An automatic size depends on width and height, wrapped lines only on the width, and a single
    // line of fixed size on neither.
    bool fits = autoSizeMost > 0 ? _fittedTo == room : !wrap || _fittedTo.x == room.x;
    if (fits) return _layout;
    _fittedTo = room;
    _isFilled = false;
    if (autoSizeMost > 0) FitSize(room);
    else _layout.Fit(size, std::max(room.x, 1.0f));
    return _layout;
}

// Tries the largest size, then halves the stretch between the limits until it is at most 0.5. From
// 10 to 40, if 40 is too large, it tries 25, then 32.5 if that fits or 17.5 if not. Each trial
// changes both the size and the layout.
void Text::FitSize(Vec2 room) const {
    auto fits = [&](float tried) {
        size = tried;
        // One line is asked for with a width of 0, so a wrapped text gets at least 1 even in a
        // rectangle without width.
        _layout.Fit(tried, wrap ? std::max(room.x, 1.0f) : 0);
        float width = wrap ? _layout.LeastWidth() : _layout.PreferredWidth();
        return _layout.Size().y <= room.y + 0.01f && width <= room.x + 0.01f;
    };
    float least = autoSizeLeast, most = autoSizeMost;
    if (fits(most)) return;
    while (most - least > 0.5f) {
        float middle = (least + most) / 2;
        (fits(middle) ? least : most) = middle;
    }
    // The last trial may have failed, so the best size is set once more. If nothing fitted, this
    // is the lower limit, and the text runs over.
    fits(least);
}

float Text::Size() const {
    // The size is chosen while fitting; without this call it could still belong to an earlier
    // rectangle.
    if (autoSizeMost > 0) Layout();
    return size;
}

float Text::PreferredWidth() const { return Prepared().PreferredWidth(); }

Vec2 Text::Origin() const {
    auto area = Area();
    auto& set = Layout();
    float x = area.x;
    if (!wrap) {
        float spare = area.width - set.Size().x;
        x += align == TextAlign::Left ? 0 : align == TextAlign::Right ? spare : spare / 2;
    }
    return {x, area.y + set.Size().y + (area.height - set.Size().y) * verticalAlign};
}

std::string Text::LinkAtScreenPoint(Vec2 pixel) const {
    auto point = Box().PointFromScreen(pixel);
    return point ? Layout().LinkAt(*point - Origin()) : "";
}

/// A text that chooses its size asks for the room of the largest.
LayoutWish Text::Measure(int axis) {
    if (axis == 0) {
        float width = PreferredWidth();
        if (autoSizeMost > 0) width *= autoSizeMost / size;
        return {wrap ? 0 : width, width + 0.5f, -1};
    }
    float height;
    if (autoSizeMost > 0) {
        Prepared();
        _layout.Fit(autoSizeMost, wrap ? std::max(Box().Size().x, 1.0f) : 0);
        // The layout was only borrowed to measure the largest size, and the size itself was not
        // touched. This makes the next Layout fit it to the real room again.
        _fittedTo = Vec2(-1);
        height = _layout.Size().y;
    } else {
        // Wrapped lines depend on the width, so the rectangle must have its width before its
        // height is measured.
        height = Layout().Size().y;
    }
    return {autoSizeMost > 0 ? 0 : height, height, -1};
}

void Text::Paint(Painter& painter) {
    auto& set = Layout();
    auto origin = Origin();
    // One unit upwards, seen in pixels, gives both the scale and the tilt.
    Vec2 pixel = painter.PixelOf(origin), up = painter.PixelOf(origin + Vec2(0, 1)) - pixel;
    float scale = glm::length(up);
    if (scale <= 0) return;
    // Letters are sharpest when they are drawn for their size and stand on whole pixels; in motion neither shows.
    bool isResting = _lastScale == 0 || (scale == _lastScale && pixel == _lastPixel);
    bool isUpright = std::abs(up.x) < 0.001f;
    // Letters drawn for 3 pixels a unit are kept while the scale moves between 2 and 4.5. Once it
    // rests, they are drawn for the exact scale.
    bool keepsDrawing = !isResting && scale < _drawnFor * mostStretch && scale * mostStretch > _drawnFor;
    _lastScale = scale;
    _lastPixel = pixel;
    auto colour = Shown();
    if (!_isFilled || _edition != GlyphAtlas::Now().Edition() || _filledColour != colour ||
        (_drawnFor != scale && !keepsDrawing)) {
        _filledColour = colour;
        Refill(keepsDrawing ? _drawnFor : scale);
    }

    Mat4 view = painter.View();
    // With the origin at pixel 10.3 and 2 pixels a unit, it moves by -0.3 / 2 = -0.15 units.
    if (isResting && isUpright) origin += (glm::round(pixel) - pixel) / scale;
    painter.SetUnitsInView(glm::translate(view, Vec3(origin, 0)));
    if (!_indices.empty()) painter.Triangles(GlyphAtlas::Now().Sheet(), _vertices, _indices);
    for (auto& picture : set.Pictures()) painter.Picture(*picture.sprite, picture.area, {1, 1, 1, colour.a});
    painter.SetUnitsInView(view);
}

void Text::Refill(float pixelsPerUnit) {
    auto& atlas = GlyphAtlas::Now();
    auto faded = [&](Colour colour) {
        colour.a *= _filledColour.a;
        return colour;
    };
    // A full sheet starts again in the middle of a text: then the whole text does, once.
    for (int attempt = 0; attempt < 2; ++attempt) {
        // A new edition means that letters added before it point to places on the sheet that no
        // longer hold them.
        int before = atlas.Edition();
        _vertices.clear();
        _indices.clear();
        auto add = [&](float down, float rim, Colour colour, bool ownColours) {
            AddLetters(_layout, {{0, -down}, pixelsPerUnit, rim, colour, ownColours}, _vertices, _indices);
        };
        // Later letters cover earlier ones, so the order is shade, rim, letters. The shade gets
        // the rim's width too, and only the letters on top may bring colours of their own.
        if (shadeDown > 0) add(shadeDown, outline, faded(shadeColour), false);
        if (outline > 0) add(0, outline, faded(outlineColour), false);
        add(0, 0, _filledColour, true);
        if (atlas.Edition() == before) break;
    }
    _edition = atlas.Edition();
    _drawnFor = pixelsPerUnit;
    _isFilled = true;
}

REGISTER_TYPE(Text)

}
