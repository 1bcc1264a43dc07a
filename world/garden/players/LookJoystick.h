#pragma once
#include "engine/input/PointerHooks.h"
#include "engine/ui/Rectangle.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// A stick on the screen for looking round: its knob follows the finger that holds it.
class LookJoystick : public Component, public IPointerDown, public IPointerHeld, public IPointerUp {
public:
    bool IsHeld() const { return _pointer.has_value(); }
    /// Right and up, at most 1 long.
    Vec2 Direction() const { return _direction; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerHeld(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDisabled() override { LetGo(); }

private:
    void LetGo();

    Ref<Rectangle> knob;
    std::optional<int> _pointer;
    Vec2 _direction{0};
    DESCRIBE(LookJoystick, (Component), knob)
};

}
