#include "engine/ui/Text.h"

#include "engine/content/Assets.h"
#include "engine/drawing/Painter.h"
#include "engine/text/GlyphAtlas.h"

namespace Engine {

Text::Text() { takesPointers = false; }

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

void Text::OnDestroyed() { Language::Now().OnTextsChanged().Remove({this, &Text::Relocalise}); }

void Text::Relocalise() {
    auto translated = term.Text();
    if (translated.empty() || translated == text) return;
    text = translated;
    Changed();
}

void Text::SetText(const std::string& value) {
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

void Text::Changed() {
    _set = false;
    if (IsLive()) Engine::Layout::Mark(Object());
}

TextSettings Text::Settings(float width) const {
    return {typeface, size, bold, align, lineHeight, wrap ? std::max(width, 1.0f) : 0};
}

const TextLayout& Text::Layout() const {
    auto settings = Settings(Rectangle::Of(Object())->Size().x);
    if (!_set || settings != _settings) {
        const_cast<Text*>(this)->beforeRendering();
        _layout = TextLayout(text, settings, Object().Name());
        _settings = settings;
        _set = true;
        const_cast<Text*>(this)->_filledFor = 0;
    }
    return _layout;
}

void Text::FitSize() {
    if (autoSizeMost <= 0) return;
    auto room = Area();
    float least = autoSizeLeast, most = autoSizeMost;
    auto fits = [&](float tried) {
        size = tried;
        auto& set = Layout();
        return set.Size().y <= room.height + 0.01f && (wrap ? set.LeastWidth() : set.PreferredWidth()) <= room.width + 0.01f;
    };
    if (fits(most)) return;
    while (most - least > 0.5f) {
        float middle = (least + most) / 2;
        (fits(middle) ? least : most) = middle;
    }
    size = least;
}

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

LayoutWish Text::Measure(int axis) {
    if (axis == 0) {
        auto set = TextLayout(text, Settings(0), Object().Name());
        return {wrap ? 0 : set.PreferredWidth(), set.PreferredWidth() + 0.5f, -1};
    }
    float height = Layout().Size().y;
    return {height, height, -1};
}

void Text::Paint(Painter& painter) {
    FitSize();
    auto& set = Layout();
    auto& matrix = Object().WorldMatrix();
    float pixelsPerUnit = glm::length(Vec3(matrix[1]));
    auto origin = Origin();
    auto colour = Shown();
    bool fresh = _filledFor == pixelsPerUnit && _edition == GlyphAtlas::Now().Edition() && _filledColour == colour &&
                 _filledOrigin == origin;
    if (!fresh) {
        _filledColour = colour;
        _filledOrigin = origin;
        Refill(pixelsPerUnit);
    }
    if (!_indices.empty()) painter.Triangles(GlyphAtlas::Now().Sheet(), _vertices, _indices);
    for (auto& picture : set.Pictures()) {
        auto area = picture.area;
        area.x += origin.x;
        area.y += origin.y;
        painter.Picture(*picture.sprite, area, {1, 1, 1, colour.a});
    }
}

void Text::Refill(float pixelsPerUnit) {
    auto& atlas = GlyphAtlas::Now();
    // A full sheet starts again in the middle of a text: then the whole text does.
    do {
        _edition = atlas.Edition();
        _vertices.clear();
        _indices.clear();
        auto faded = [&](Colour colour) {
            colour.a *= _filledColour.a;
            return colour;
        };
        Colour rim = faded(outlineColour), shade = faded(shadeColour);
        if (shadeDown > 0) AddGlyphs(pixelsPerUnit, outline, {0, -shadeDown}, &shade);
        if (outline > 0) AddGlyphs(pixelsPerUnit, outline, {0, 0}, &rim);
        AddGlyphs(pixelsPerUnit, 0, {0, 0}, nullptr);
    } while (_edition != atlas.Edition() && _edition != 0);
    _edition = atlas.Edition();
    _filledFor = pixelsPerUnit;
}

void Text::AddGlyphs(float pixelsPerUnit, float rim, Vec2 offset, const Colour* colour) {
    auto& atlas = GlyphAtlas::Now();
    for (auto& glyph : _layout.Glyphs()) {
        int pixels = std::max(1, int(std::lround(glyph.size * pixelsPerUnit)));
        int rimPixels = rim > 0 ? std::max(1, int(std::lround(rim * pixelsPerUnit))) : 0;
        auto* place = atlas.Find(*glyph.font, glyph.index, pixels, rimPixels);
        if (!place) continue;
        float unit = glyph.size / float(pixels);
        Vec2 at = _filledOrigin + offset + glyph.at + Vec2(place->area.x, place->area.y) * unit;
        Vec2 extent = place->area.Size() * unit;
        Colour shown = colour ? *colour : glyph.colour.a >= 0 ? glyph.colour : _filledColour;
        if (!colour && glyph.colour.a >= 0) shown.a *= _filledColour.a;
        auto first = std::uint32_t(_vertices.size());
        for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)})
            _vertices.push_back({at + corner * extent,
                                 Vec2(place->part.x, place->part.y) + corner * place->part.Size(), shown});
        for (std::uint32_t i : {0, 1, 2, 0, 2, 3}) _indices.push_back(first + i);
    }
}

REGISTER_TYPE(Text)

}
