#pragma once
#include "engine/ui/Slider.h"

namespace Engine {

/// An element that is not seen but takes pointers: for gaps between others, or around something small.
class TouchArea : public Graphic {
public:
    void Paint(Painter&) override {}
    DESCRIBE(TouchArea, (Graphic))
};

/// Shows a part of something larger, which the finger moves. It glides on when let go, and gives a little at the ends.
///
///     - name: Games
///       ScrollView: {content: Tiles, horizontal: false, verticalBar: Bar}
///       ClipToRectangle: {}
///       children:
///         - {name: Tiles, at: stretch-top, GridGroup: {cellSize: [188, 238]}, ContentFitter: {vertical: Preferred}}
///
/// Switched off it stays as it is. 0 is the lower or left end, 1 the upper or right one.
class ScrollView : public Component,
                   public IPointerBeginDrag,
                   public IPointerDrag,
                   public IPointerEndDrag,
                   public IDragChooser {
public:
    using Needs = Companions<Rectangle>;

    bool horizontal = true, vertical = true;
    /// The content's place, whenever it has changed.
    Event<Vec2> onScrolled;

    Ref<Rectangle> Content() const { return content; }
    void SetContent(const Ref<Rectangle>& value) { content = value; }
    /// Its own rectangle unless the scene names one.
    Rectangle& Viewport() const;
    /// The upright one if there is one; may be none.
    Ref<ScrollBar> Bar() const { return verticalBar ? verticalBar : horizontalBar; }

    Vec2 NormalisedPosition() const;
    float NormalisedPosition(int axis) const;
    /// Moves the content; what is no number changes nothing.
    void SetNormalisedPosition(Vec2 position);
    void SetNormalisedPosition(int axis, float position);
    /// Moves the content to a place (its anchored position) unless a finger stops it. The place is asked for in each
    /// frame, as it may change on the way.
    void GlideTo(std::function<Vec2()> place, float seconds);
    /// Moves the content because its beginning has changed: for a finger, and for its gliding, nothing has happened.
    void Shift(Vec2 way);
    /// Room at the lower or left end of the content and at the other one, so that its outermost things can come to the
    /// middle.
    Vec2 Room(int axis) const { return _room[axis]; }
    void SetRoom(int axis, Vec2 value) { _room[axis] = value; }
    /// Ends its gliding.
    void Stop();
    bool IsMoving() const { return _isDragged || _goal || _speed != Vec2(0); }
    bool IsDragged() const { return _isDragged; }
    /// On its way to where it was told to go.
    bool IsGliding() const { return _goal != nullptr; }
    /// Units a second.
    Vec2 Speed() const { return _speed; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;
    /// Only those along which there is something to scroll.
    bool WantsDrag(const PointerEvent& event) const override;
    void OnPointerBeginDrag(PointerEvent& event) override;
    void OnPointerDrag(PointerEvent& event) override;
    void OnPointerEndDrag(PointerEvent& event) override;

private:
    struct Span {
        float from, to;
        float Length() const { return to - from; }
    };
    bool Moves(int axis) const { return axis == 0 ? horizontal : vertical; }
    /// Whether more of the content lies along an axis than is in sight.
    bool HasMore(int axis) const { return Moves(axis) && ContentSpan(axis).Length() > ViewSpan(axis).Length() + 0.01f; }
    /// The content's extent in the viewport's coordinates, at least as large as the viewport.
    Span ContentSpan(int axis) const;
    Span ViewSpan(int axis) const;
    /// How far the content has to go so that it leaves no gap.
    float Gap(int axis) const;
    void MoveBy(Vec2 way);
    void Glide(float seconds);
    void GoOn(float seconds);
    void TakeWheel();
    void Follow();
    void ScrollAcross(float position) { SetNormalisedPosition(0, position); }
    void ScrollUp(float position) { SetNormalisedPosition(1, position); }

    Ref<Rectangle> content, viewport;
    /// They hide while everything is in sight.
    Ref<ScrollBar> horizontalBar, verticalBar;

    bool _isDragged = false;
    int _pointer = 0;
    Vec2 _speed{0}, _grip{0}, _gripped{0}, _lastPlace{0};
    Vec2 _lastPosition{-1};
    Vec2 _room[2] = {Vec2(0), Vec2(0)};
    /// Where it glides to by itself, from where, and for how long.
    std::function<Vec2()> _goal;
    Vec2 _goalFrom{0};
    float _goalSeconds = 0, _goalPassed = 0;
    DESCRIBE(ScrollView, (Component), content, viewport, horizontal, vertical, horizontalBar, verticalBar, onScrolled)
};

}
