#pragma once
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"
#include "games/cakestack3d/hand/InputWrapper.h"

namespace Kelvex::Games::CakeStack3D {

/// Tells of the finger, or the mouse, that holds its object. Others may rest on the screen meanwhile.
class DraggableObject : public Component, public IPointerDown, public IPointerHeld, public IPointerUp {
public:
    Event<> MouseDown, MouseUp;
    /// In each frame of the press: how far the finger has gone in the world since the last one.
    Event<Vec3> MouseDrag;
    Ref<InputWrapper> Input;

    bool IsDraggable() const { return _enabled; }
    /// For good: from now on fingers reach what is behind it.
    void DisableDragging();
    /// Where the finger is, or was last, in the world.
    Vec3 PointerPosition() const { return _lastFrameMousePosition; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerHeld(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    bool _enabled = true;
    std::optional<int> _pointer;
    Vec3 _lastFrameMousePosition{0};
    DESCRIBE(DraggableObject, (Component), Input)
};

}
