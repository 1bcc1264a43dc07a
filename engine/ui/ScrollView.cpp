/*
 * Moves a content rectangle within a viewport by changing its anchored position. Each late frame
 * has at most one mover: a finger's drag, whose speed is measured, a goal set by GlideTo, or the
 * free glide that also closes gaps at the ends. Extents are compared in the viewport's coordinates
 * through ContentSpan and ViewSpan. Follow then brings the bars up to date and tells the
 * listeners.
 */
#include "engine/ui/ScrollView.h"

#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

/// What remains of a glide's speed after a second, and units a second at which it stands still.
constexpr float glide = 0.135f, slowest = 8;
/// How quickly a gap at the end closes, and what it leaves of the speed.
constexpr float closing = 12, braking = 18;
/// A finger pulls the content this much of its way beyond the end.
constexpr float give = 0.55f;
constexpr float wheelStep = 80;
/// Of the bar: however long the content is, its handle can be seen and taken.
constexpr float leastHandle = 0.1f;

}

Rectangle& ScrollView::Viewport() const { return viewport ? *viewport : *Rectangle::Of(Object()); }

void ScrollView::OnCreated() {
    if (!Object().Find<Graphic>()) Object().Add<TouchArea>();
}

void ScrollView::OnEnabled() {
    if (horizontalBar) horizontalBar->onChanged.Add({this, &ScrollView::ScrollAcross});
    if (verticalBar) verticalBar->onChanged.Add({this, &ScrollView::ScrollUp});
}

void ScrollView::OnDisabled() {
    _isDragged = false;
    Stop();
    // Takes off just what OnEnabled added, so that switching off and on doesn't leave the bars
    // with two calls.
    if (horizontalBar) horizontalBar->onChanged.Remove({this, &ScrollView::ScrollAcross});
    if (verticalBar) verticalBar->onChanged.Remove({this, &ScrollView::ScrollUp});
}

ScrollView::Span ScrollView::ViewSpan(int axis) const {
    auto area = Viewport().Area();
    return axis == 0 ? Span{area.x, area.Right()} : Span{area.y, area.Top()};
}

ScrollView::Span ScrollView::ContentSpan(int axis) const {
    auto view = ViewSpan(axis);
    if (!content) return view;
    auto& seenFrom = Viewport().Object();
    Span span{INFINITY, -INFINITY};
    // All four corners count, so the span also holds for content that is turned or scaled.
    for (auto& corner : content->WorldCorners()) {
        float at = seenFrom.PointToLocal(corner)[axis];
        span = {std::min(span.from, at), std::max(span.to, at)};
    }
    span = {span.from - _room[axis].x, span.to + _room[axis].y};
    // Something small fills the view from its own pivot.
    float missing = view.Length() - span.Length();
    if (missing > 0) {
        float pivot = content->Pivot()[axis];
        // With a view from -100 to 100 and content from -20 to 100 with pivot 1, 80 are missing
        // and all go to the lower side: the span becomes -100 to 100 and shows no gap.
        span = {span.from - missing * pivot, span.to + missing * (1 - pivot)};
    }
    return span;
}

float ScrollView::Gap(int axis) const {
    auto inside = ContentSpan(axis), view = ViewSpan(axis);
    // The span is at least as long as the view, so a gap can be at one end only. Content starting
    // 30 inside the view gives -30, content ending 50 short of it gives 50.
    if (inside.from > view.from) return view.from - inside.from;
    return inside.to < view.to ? view.to - inside.to : 0;
}

float ScrollView::NormalisedPosition(int axis) const {
    auto inside = ContentSpan(axis), view = ViewSpan(axis);
    float room = inside.Length() - view.Length();
    // With nothing to scroll it reports the beginning: left across, top upwards.
    if (room <= 0.01f) return axis == 0 ? 0 : 1;
    // A view from 0 to 200 over content from -100 to 300 gives 100 / 200, so 0.5. Pulled beyond an
    // end it falls below 0 or rises above 1.
    return (view.from - inside.from) / room;
}

Vec2 ScrollView::NormalisedPosition() const { return {NormalisedPosition(0), NormalisedPosition(1)}; }

void ScrollView::SetNormalisedPosition(int axis, float position) {
    if (!content || std::isnan(position)) return;
    // The spans below must be measured on a finished layout, for instance after content has been
    // added in this frame.
    Layout::Run();
    auto inside = ContentSpan(axis), view = ViewSpan(axis);
    Vec2 way(0);
    way[axis] = view.from - position * (inside.Length() - view.Length()) - inside.from;
    // Being asked for the place it already has leaves a goal and the speed alone.
    if (std::abs(way[axis]) < 0.01f) return;
    // Otherwise GoOn would pull the content back in the next frame.
    _goal = nullptr;
    MoveBy(way);
    _speed[axis] = 0;
}

void ScrollView::SetNormalisedPosition(Vec2 position) {
    SetNormalisedPosition(0, position.x);
    SetNormalisedPosition(1, position.y);
}

// Doesn't check content; whoever calls it must have one.
void ScrollView::MoveBy(Vec2 way) { content->SetAnchoredPosition(content->AnchoredPosition() + way); }

void ScrollView::Shift(Vec2 way) {
    MoveBy(way);
    _gripped += way;
    // Without this, a shift by 200 during a drag would be measured as speed: 12000 units a second
    // in a frame of 1/60 second.
    _lastPlace += way;
    _goalFrom += way;
}

void ScrollView::Stop() {
    _speed = Vec2(0);
    _goal = nullptr;
}

void ScrollView::GlideTo(std::function<Vec2()> place, float seconds) {
    if (!content) return;
    Stop();
    _isDragged = false;
    // Jumps at once, which also keeps GoOn from dividing by zero.
    if (seconds <= 0) return content->SetAnchoredPosition(place());
    _goal = std::move(place);
    _goalFrom = content->AnchoredPosition();
    _goalSeconds = seconds;
    _goalPassed = 0;
}

/// On the way to a goal: quick at first, then slower.
void ScrollView::GoOn(float seconds) {
    _goalPassed += seconds;
    // What is left of the time is cubed: after half of it 0.125 of the way remains. At the end it
    // is exactly 0, so the content lands on the goal itself.
    float left = 1 - std::min(_goalPassed / _goalSeconds, 1.0f);
    auto goal = _goal();
    content->SetAnchoredPosition(goal + (_goalFrom - goal) * left * left * left);
    if (left == 0) _goal = nullptr;
}

bool ScrollView::WantsDrag(const PointerEvent& event) const {
    Vec2 way = glm::abs(event.position - event.pressPosition);
    // The longer direction decides, and equal ones count as upright. A drag across is declined by
    // a view that can only scroll up and down.
    return HasMore(way.x > way.y ? 0 : 1);
}

void ScrollView::OnPointerBeginDrag(PointerEvent& event) {
    auto point = Viewport().PointFromScreen(event.position);
    if (_isDragged || !event.CanPress() || !content || !point) return;
    _isDragged = true;
    _pointer = event.pointer;
    Stop();
    _grip = *point;
    _gripped = _lastPlace = content->AnchoredPosition();
}

void ScrollView::OnPointerDrag(PointerEvent& event) {
    auto point = Viewport().PointFromScreen(event.position);
    if (!_isDragged || event.pointer != _pointer || !content || !point) return;
    // Counted from where the grip began, not from the last event, so that the pull back below
    // doesn't add up over the drag.
    Vec2 way = _gripped + *point - _grip - content->AnchoredPosition();
    for (int axis : {0, 1})
        if (!HasMore(axis)) way[axis] = 0;
    // Goes the finger's full way first, because the gap at the end can only be measured there.
    MoveBy(way);
    for (int axis : {0, 1}) {
        float gap = Gap(axis), size = ViewSpan(axis).Length();
        if (!Moves(axis) || gap == 0 || size <= 0) continue;
        // A gap of 100 in a view of 400 is shown as about 48. It grows ever more slowly and stays
        // below the view's size.
        float shown = (1 - 1 / (std::abs(gap) * give / size + 1)) * size;
        Vec2 back(0);
        back[axis] = gap - std::copysign(shown, gap);
        MoveBy(back);
    }
}

void ScrollView::OnPointerEndDrag(PointerEvent& event) { _isDragged &= event.pointer != _pointer; }

void ScrollView::Glide(float seconds) {
    Vec2 way(0);
    for (int axis : {0, 1}) {
        if (!Moves(axis)) continue;
        float gap = Gap(axis);
        way[axis] = _speed[axis] * seconds;
        // As a power of the time, the loss doesn't depend on the frame rate: 1000 units a second
        // become 135 after one second, in however many steps.
        _speed[axis] *= std::pow(glide, seconds);
        if (gap != 0) {
            // Closes about 18% of the gap in 1/60 second. The last half unit goes at once, or it
            // would shrink without end.
            way[axis] += std::abs(gap) < 0.5f ? gap : gap * (1 - std::exp(-closing * seconds));
            _speed[axis] *= std::exp(-braking * seconds);
        }
        if (std::abs(_speed[axis]) < slowest) _speed[axis] = 0;
    }
    if (way != Vec2(0)) MoveBy(way);
}

void ScrollView::TakeWheel() {
    auto wheel = Input::Wheel();
    if (wheel == Vec2(0)) return;
    auto under = Ui::ElementsAt(Input::PointerPosition());
    // Only the view that holds the topmost element takes the wheel, so that views within or behind
    // one another don't scroll together.
    if (under.empty() || under.front()->FindInParents<ScrollView>() != this) return;
    // A view that only scrolls across follows the upright wheel too.
    if (!vertical) wheel.x += wheel.y;
    for (int axis : {0, 1}) {
        float room = ContentSpan(axis).Length() - ViewSpan(axis).Length();
        if (wheel[axis] == 0 || !HasMore(axis)) continue;
        float way = (axis == 0 ? -wheel.x : wheel.y) * wheelStep;
        // HasMore has made sure that room is above zero. With 400 of room, a wheel value of 1
        // moves the position by 80 / 400 = 0.2, and never past an end.
        SetNormalisedPosition(axis, std::clamp(NormalisedPosition(axis) + way / room, 0.0f, 1.0f));
    }
}

void ScrollView::OnLateFrame() {
    // While it pops open from nothing, its content has no place yet.
    if (!content || Viewport().Object().WorldScale().y == 0) return;
    float seconds = Time::RealStep();
    // A press catches gliding content even when no drag follows.
    if (Input::ButtonWentDown(0) && Viewport().ContainsScreenPoint(Input::PointerPosition())) Stop();
    TakeWheel();
    if (_isDragged && seconds > 0) {
        auto place = content->AnchoredPosition();
        auto speed = (place - std::exchange(_lastPlace, place)) / seconds;
        // Blends measurements, a quarter of the new one at 1/60 second, so that a jerk just before
        // letting go doesn't decide the glide.
        _speed += (speed - _speed) * std::min(seconds * 15, 1.0f);
    } else if (_goal) {
        GoOn(seconds);
    } else if (!_isDragged) {
        Glide(seconds);
    }
    Follow();
}

/// Brings the bars and listeners up to date.
void ScrollView::Follow() {
    auto position = NormalisedPosition();
    for (int axis : {0, 1}) {
        auto& bar = axis == 0 ? horizontalBar : verticalBar;
        if (!bar) continue;
        float inside = ContentSpan(axis).Length(), view = ViewSpan(axis).Length();
        bar->Object().SetActive(HasMore(axis));
        bar->SetHandleSize(inside > 0 ? std::max(view / inside, leastHandle) : 1);
        // Silently, because a bar's onChanged leads to SetNormalisedPosition, which would end the
        // glide that is being shown.
        bar->SetSilently(position[axis]);
    }
    if (position == _lastPosition) return;
    _lastPosition = position;
    onScrolled(position);
}

REGISTER_TYPE(TouchArea)
REGISTER_TYPE(ScrollView)

}
