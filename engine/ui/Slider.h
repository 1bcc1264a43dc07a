#pragma once
#include "engine/ui/Button.h"

namespace Engine {

/// Runs along its rectangle under the finger: what sliders and scroll bars share.
class Sliding : public Control, public IPointerBeginDrag, public IPointerDrag, public IPointerEndDrag {
public:
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerBeginDrag(PointerEvent&) override {}
    void OnPointerDrag(PointerEvent& event) override;
    void OnPointerEndDrag(PointerEvent&) override {}

protected:
    int Axis() const { return vertical ? 1 : 0; }
    /// Where the handle lies, from 0 to 1 along the rectangle.
    virtual std::pair<float, float> HandleSpan() const = 0;
    /// The handle's lower or left end was moved here, from 0 to 1.
    virtual void MoveHandle(float start) = 0;
    /// Ties a part of it to a stretch of the rectangle.
    void Span(const Ref<Rectangle>& part, float from, float to) const;

    /// Below its parent, which it moves along.
    Ref<Rectangle> handle;
    bool vertical = false;

private:
    float PartAt(Vec2 pixel) const;
    /// From the handle's start to the finger.
    float _grip = 0;
    DESCRIBE(Sliding, (Control), handle, vertical)
};

/// Sets a number by moving a handle.
///
///     Slider: {range: [0, 10], value: 5, wholeNumbers: true, handle: Knob, fill: Bar, onChanged: Volume.Set}
class Slider : public Sliding {
public:
    /// Told only when the value changes.
    Event<float> onChanged;

    float Value() const { return value; }
    /// Kept within the range.
    void SetValue(float wanted);
    /// Tells nobody.
    void SetSilently(float wanted);
    Vec2 Range() const { return range; }
    void SetRange(float least, float most);

    void OnEnabled() override;

private:
    std::pair<float, float> HandleSpan() const override;
    void MoveHandle(float start) override;
    float Fit(float wanted) const;
    float Part() const;

    float value = 0;
    Vec2 range{0, 1};
    bool wholeNumbers = false;
    /// Reaches from the beginning to the handle.
    Ref<Rectangle> fill;
    DESCRIBE(Slider, (Sliding), value, range, wholeNumbers, fill, onChanged, SetValue, SetSilently)
};

/// Shows which part of something long is in sight, and moves it.
class ScrollBar : public Sliding {
public:
    /// Told only when the value changes.
    Event<float> onChanged;

    /// 0 at the bottom or left, 1 at the top or right.
    float Value() const { return value; }
    void SetValue(float wanted);
    void SetSilently(float wanted);
    /// The part in sight, from 0 to 1.
    float HandleSize() const { return handleSize; }
    void SetHandleSize(float part);

    void OnEnabled() override;

private:
    std::pair<float, float> HandleSpan() const override;
    void MoveHandle(float start) override;
    void Show() const;

    float value = 0, handleSize = 0.2f;
    DESCRIBE(ScrollBar, (Sliding), value, handleSize, onChanged, SetValue)
};

}
