/*
 * Paints labels, boxes and switches for tools through a Painter and keeps the shared list of those
 * who want to paint them. Constructing an IOverlayPainter puts it on the list, destroying it takes
 * it off. PaintAll makes one Overlay and hands it to each listed painter that is a live Component.
 * Callers count y from the top; FromTop turns an area over before it is painted or tested for a
 * click.
 */
#include "engine/ui/Overlay.h"

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Component.h"
#include "engine/object/Guard.h"
#include "engine/text/Letters.h"

namespace Engine {

namespace {

ProcessWide<std::vector<IOverlayPainter*>> painters;

}

// The painter's state is set anew so that the material and opacity of earlier painting don't carry
// over. The height is read once and holds for this object's life.
Overlay::Overlay(Painter& painter) : _painter(painter), _height(float(Screen::Now().Size().y)) {
    _painter.SetUnits(Mat4(1));
    _painter.SetOpacity(1);
    _painter.SetMaterial(nullptr);
}

Rect Overlay::FromTop(const Rect& area) const {
    // On a screen 720 high, an area at y 10 with height 30 gets y 680, its lower edge seen from
    // below.
    return {area.x, _height - area.y - area.height, area.width, area.height};
}

TextLayout Overlay::Set(std::string text, const Style& style) const {
    // The app's letters have no large dot.
    constexpr std::string_view largeDot = "●", dot = "•";
    if (auto at = text.find(largeDot); at != text.npos) text.replace(at, largeDot.size(), dot);
    TextSettings settings;
    settings.typeface = Assets::Find<Typeface>("Heading");
    settings.size = style.size;
    settings.align = TextAlign::Left;
    return TextLayout(text, settings, "overlay");
}

Vec2 Overlay::Measure(const std::string& text, const Style& style) const {
    return Set(text, style).Size() + Vec2(style.padding.x + style.padding.z, style.padding.y + style.padding.w);
}

void Overlay::Label(const Rect& area, const std::string& text, const Style& style) {
    auto set = Set(text, style);
    std::vector<PaintVertex> vertices;
    std::vector<std::uint32_t> indices;
    auto place = FromTop(area);
    AddLetters(set, {{place.x + style.padding.x, place.Top() - style.padding.w}, 1, 0, style.colour}, vertices, indices);
    if (!indices.empty()) _painter.Triangles(GlyphAtlas::Now().Sheet(), vertices, indices);
}

void Overlay::Box(const Rect& area, Colour colour) { _painter.Plain(FromTop(area), colour); }

bool Overlay::Toggle(const Rect& area, bool value, const std::string& text) {
    // The first finger counts as the mouse's button.
    if (Input::ButtonWentDown(0) && FromTop(area).Contains(Input::PointerPosition())) value = !value;
    // In a row 30 high the square is 22 wide and starts 4 lower, and the text's area begins 26
    // further right.
    float side = std::min(area.height, 22.0f), top = area.y + (area.height - side) / 2;
    Box({area.x, top, side, side}, {0, 0, 0, 0.7f});
    Box({area.x + 3, top + 3, side - 6, side - 6}, value ? Colour{0.3f, 0.9f, 0.4f, 1} : Colour{0.3f, 0.3f, 0.3f, 1});
    Label({area.x + side + 4, area.y, area.width - side - 4, area.height}, text);
    return value;
}

IOverlayPainter::IOverlayPainter() { painters->push_back(this); }
IOverlayPainter::~IOverlayPainter() {
    if (painters.InUse()) std::erase(*painters, this);
}

void IOverlayPainter::PaintAll(Painter& painter) {
    if (!painters.InUse() || painters->empty()) return;
    Overlay overlay(painter);
    // Walks a copy, because painting may create painters, which would grow the list under the
    // loop.
    for (auto* one : std::vector(*painters)) {
        // A painter that is no Component gives null here and is passed over.
        auto* component = dynamic_cast<Component*>(one);
        if (component && component->IsLive())
            Guard("overlay painting", component, [&] { one->OnPaintOverlay(overlay); });
    }
}

}
