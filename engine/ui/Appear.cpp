/*
 * Pops elements up and away by animating a single number, and paints a blurred copy of the screen
 * behind a panel. Show turns that number into scale and group opacity; OnEnabled runs it to 1,
 * while Leave runs it to 0 and then makes the object inactive.
 */
#include "engine/ui/Appear.h"

#include "engine/drawing/Painter.h"
#include "engine/drawing/Screen.h"

namespace Engine {

namespace {

constexpr float comeSeconds = 0.28f, leaveSeconds = 0.16f;
/// Its size when it is hardly there.
constexpr float smallest = 0.9f;

}

void Backdrop::OnEnabled() {
    Graphic::OnEnabled();
    // Makes the next Paint take a new copy, so that an old screen is not shown again.
    _copy = nullptr;
}

void Backdrop::Paint(Painter& painter) {
    auto size = Screen::Now().Size();
    if (!_copy || _takenAt != size) {
        _copy = painter.BlurredCopy();
        _takenAt = size;
    }
    // Whatever part of the screen it covers shows that part.
    auto area = Area();
    Vec2 low = painter.PixelOf({area.x, area.y}) / Vec2(size), high = painter.PixelOf({area.Right(), area.Top()}) / Vec2(size);
    painter.Picture(_copy, area, Shown(), {low.x, low.y, high.x - low.x, high.y - low.y});
}

void Appear::OnCreated() { _fullScale = Object().LocalScale(); }

void Appear::OnEnabled() {
    // Hides it during the delay: with 0.04 apart, the sibling at index 2 waits 0.08 seconds.
    Show(0);
    _running = Animate::Value(*this, &Appear::Part, &Appear::Show, 1, comeSeconds,
                              {.easing = Easing::OutBack, .delay = apart * float(Object().Index()), .realTime = true});
}

void Appear::OnDisabled() {
    _running.Stop();
    Show(1);
}

void Appear::Leave() {
    _running.Stop();
    _running = Animate::Value(*this, &Appear::Part, &Appear::Show, 0, leaveSeconds,
                              {.easing = Easing::InQuad, .realTime = true, .onComplete = {this, [this] { Object().SetActive(false); }}});
}

void Appear::Show(float part) {
    _part = part;
    // At 0.5 the scale is 0.95 of the full one and the opacity 0.8; from 0.625 on the opacity is
    // 1.
    Object().SetLocalScale(_fullScale * (smallest + (1 - smallest) * part));
    // It is whole long before it stands still.
    if (auto* group = Rectangle::Of(Object())->group) group->opacity = std::clamp(part * 1.6f, 0.0f, 1.0f);
}

REGISTER_TYPE(Backdrop)
REGISTER_TYPE(Appear)

}
