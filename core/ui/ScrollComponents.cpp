/*
 * Scrolls content to an item, hides arrows that have nothing to scroll, and moves a bar while a
 * button is held. SnapIntoViewport lays everything out, ReturnChangeNeeded measures how far the
 * item sticks out, and ChangeAnchorPos shifts the content by that much, at once or by a tween that
 * keeps the scroll view off until it completes.
 */
#include "core/ui/ScrollComponents.h"

#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

using namespace Engine;

namespace Common::Components {

/// In the viewport's coordinates.
Vec2 SnapIntoScrollRectViewport::ReturnChangeNeeded(Rectangle& target, Rectangle& viewport) const {
    auto seen = viewport.WorldCorners(), wanted = target.WorldCorners();
    auto local = [&](Vec3 point) { return Vec2(viewport.Object().PointToLocal(point)); };
    // A pixel of the screen, at least, stays free all round.
    float pixel = 1 / viewport.OnCanvas()->ScaleFactor();
    Vec2 low = local(seen[0]) + pixel, high = local(seen[2]) - pixel, from = local(wanted[0]), to = local(wanted[2]);
    Vec2 change(0);
    for (int axis : {0, 1}) {
        // With low at 1, an item that starts at -30 gives -31, and the caller subtracts that,
        // moving the content by 31. An item that sticks out at both ends is lined up at its low
        // end.
        if (from[axis] < low[axis]) change[axis] = from[axis] - low[axis];
        else if (to[axis] > high[axis]) change[axis] = to[axis] - high[axis];
    }
    // What is left over from rounding is no change.
    for (int axis : {0, 1})
        if (std::abs(change[axis]) < 0.01f) change[axis] = 0;
    return change;
}

void SnapIntoScrollRectViewport::SnapIntoViewport(Rectangle& target, float speedOrDuration, Easing easing,
                                                  bool isSpeedBased) {
    // Corners measured before the layout could still be those of the old arrangement.
    Ui::LayoutAll();
    if (!_scrollRect) _scrollRect = Object().Find<ScrollView>();
    auto change = ReturnChangeNeeded(target, _scrollRect->Viewport());
    // A view that scrolls both ways is moved along the horizontal axis only.
    int axis = _scrollRect->horizontal ? 0 : 1;
    if (change[axis] == 0) return;
    auto position = _scrollRect->Content()->AnchoredPosition();
    position[axis] -= change[axis];
    ChangeAnchorPos(position, speedOrDuration, easing, isSpeedBased);
}

void SnapIntoScrollRectViewport::ChangeAnchorPos(Vec2 position, float speedOrDuration, Easing easing,
                                                 bool isSpeedBased) {
    // A tween stopped here may have left the scroll view off, so the immediate way has to switch
    // it on as well.
    _anchorPosTween.Stop();
    auto& content = *_scrollRect->Content();
    auto scrollable = [view = _scrollRect] { view->SetOn(true); };
    if (speedOrDuration == 0) {
        content.SetAnchoredPosition(position);
        return scrollable();
    }
    _scrollRect->SetOn(false);
    _anchorPosTween = Animate::Value(content, &Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition, position,
                                     speedOrDuration,
                                     {.easing = easing, .bySpeed = isSpeedBased, .onComplete = {this, scrollable}});
}

void ScrollButtonHider::Refresh() {
    if (!scrollRect || !scrollRect->Content()) return;
    // Here the vertical axis wins when both are on.
    int axis = scrollRect->vertical ? 1 : 0;
    bool isLonger = scrollRect->Content()->Size()[axis] > scrollRect->Viewport().Size()[axis];
    for (auto& object : objs)
        if (object) object->SetActive(isLonger);
}

REGISTER_TYPE(SnapIntoScrollRectViewport)
REGISTER_TYPE(ScrollButtonHider)

}

void BasicScrollButton::OnFrame() {
    // At 0.1 a second, holding the button takes ten seconds from one end of the bar to the other.
    if (_pressed && scrollbar) scrollbar->SetValue(scrollbar->Value() + changeSpeed * Time::RealStep());
}

REGISTER_TYPE(BasicScrollButton)
