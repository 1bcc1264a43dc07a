/*
 * Lets a finger move a handle along a track, for sliders and scroll bars alike. Sliding turns the
 * pointer into a part of the track and passes the handle's wanted start to MoveHandle; Slider and
 * ScrollBar make a value of it and show it through the anchors of their parts. SetValue tells
 * listeners of a change, SetSilently only shows it.
 */
#include "engine/ui/Slider.h"

#include "engine/ui/Canvas.h"

namespace Engine {

void Sliding::Span(const Ref<Rectangle>& part, float from, float to) const {
    if (!part) return;
    auto min = part->AnchorMin(), max = part->AnchorMax();
    min[Axis()] = from;
    max[Axis()] = to;
    part->SetAnchors(min, max);
}

float Sliding::PartAt(Vec2 pixel) const {
    // The handle's parent is what it runs along.
    auto& along = handle ? *Rectangle::Of(*handle->Object().Parent()) : *Rectangle::Of(Object());
    auto point = along.PointFromScreen(pixel);
    auto area = along.Area();
    float length = area.Size()[Axis()];
    if (!point || length <= 0) return 0;
    // On a track 200 long with its pivot in the middle, a point at 50 gives (50 + 100) / 200 =
    // 0.75. Beyond the ends it leaves 0 to 1; MoveHandle's side has to limit it.
    return ((*point)[Axis()] - (vertical ? area.y : area.x)) / length;
}

void Sliding::OnPointerDown(PointerEvent& event) {
    Control::OnPointerDown(event);
    if (!IsHeldBy(event)) return;
    float at = PartAt(event.position);
    auto [from, to] = HandleSpan();
    if (handle && handle->ContainsScreenPoint(event.position)) {
        // Keeps the finger's distance from the handle's start, so that the handle doesn't jump
        // when taken.
        _grip = at - from;
        return;
    }
    // Beside the handle: it comes under the finger.
    _grip = (to - from) / 2;
    MoveHandle(at - _grip);
}

void Sliding::OnPointerDrag(PointerEvent& event) {
    if (IsHeldBy(event)) MoveHandle(PartAt(event.position) - _grip);
}

// Slider

float Slider::Fit(float wanted) const {
    if (std::isnan(wanted)) return value;
    if (wholeNumbers) wanted = std::nearbyint(wanted);
    // Unlike std::clamp, this order is also defined for a range whose ends are swapped; it then
    // gives range.x.
    return std::max(range.x, std::min(wanted, range.y));
}

float Slider::Part() const { return range.y > range.x ? (value - range.x) / (range.y - range.x) : 0; }

void Slider::SetSilently(float wanted) {
    value = Fit(wanted);
    // Both anchors at one point: the handle moves but keeps its own size, while the fill
    // stretches.
    Span(handle, Part(), Part());
    Span(fill, 0, Part());
}

void Slider::SetValue(float wanted) {
    float before = value;
    SetSilently(wanted);
    // Compared after fitting, so with whole numbers going from 3 to 3.2 tells nobody.
    if (value != before) onChanged(value);
}

void Slider::SetRange(float least, float most) {
    range = {least, most};
    SetValue(value);
}

void Slider::OnEnabled() {
    Control::OnEnabled();
    SetSilently(value);
}

std::pair<float, float> Slider::HandleSpan() const { return {Part(), Part()}; }
void Slider::MoveHandle(float start) { SetValue(range.x + std::clamp(start, 0.0f, 1.0f) * (range.y - range.x)); }

// Scroll bar

void ScrollBar::Show() const {
    auto [from, to] = HandleSpan();
    Span(handle, from, to);
}

void ScrollBar::SetSilently(float wanted) {
    if (std::isnan(wanted)) return;
    value = std::clamp(wanted, 0.0f, 1.0f);
    Show();
}

void ScrollBar::SetValue(float wanted) {
    float before = value;
    SetSilently(wanted);
    if (value != before) onChanged(value);
}

void ScrollBar::SetHandleSize(float part) {
    handleSize = std::clamp(part, 0.0f, 1.0f);
    Show();
}

void ScrollBar::OnEnabled() {
    Control::OnEnabled();
    SetSilently(value);
}

std::pair<float, float> ScrollBar::HandleSpan() const {
    // The handle's start runs over what the handle leaves free: value 0.5 and size 0.25 give 0.375
    // to 0.625.
    float from = value * (1 - handleSize);
    return {from, from + handleSize};
}

void ScrollBar::MoveHandle(float start) {
    // The reverse of HandleSpan: a start of 0.375 gives 0.5 again. A handle that fills the bar has
    // nowhere to go, and would divide by zero.
    if (handleSize < 1) SetValue(start / (1 - handleSize));
}

REGISTER_TYPE(Slider)
REGISTER_TYPE(ScrollBar)

}
