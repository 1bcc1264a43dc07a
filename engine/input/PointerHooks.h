#pragma once
#include "engine/object/SceneObject.h"

/// What a component can hear of pointers. The topmost element under the pointer is told, or the nearest parent that
/// has the hook, and nobody behind it:
///
///     class Card : public Component, public IPointerClick {
///         void OnPointerClick(PointerEvent&) override { Flip(); }
///     };
namespace Engine {

struct PointerEvent {
    /// -1 the left mouse button, -2 the right, -3 the middle one; 0 and up are fingers.
    int pointer = -1;
    /// In pixels.
    Vec2 position{0}, movement{0}, pressPosition{0};
    /// What is under the pointer now, and what was pressed.
    Ref<SceneObject> over, pressed;
    bool isDragging = false;

    /// In units of the interface, which are as long on every device: for drags that turn, steer or aim.
    Vec2 UnitsMoved() const;
    Vec2 UnitsFromPress() const;
    /// The left mouse button or any finger. A child's other hand may rest on the screen.
    bool CanPress() const { return pointer >= -1; }
    /// The left mouse button or the first finger.
    bool IsPrimary() const { return pointer == -1 || pointer == 0; }
};

#define ENGINE_POINTER_HOOK(Name)                        \
    class IPointer##Name {                               \
    public:                                              \
        virtual ~IPointer##Name() = default;             \
        virtual void OnPointer##Name(PointerEvent&) = 0; \
    };
/// A finger enters as it touches and exits as it lifts.
ENGINE_POINTER_HOOK(Enter)
ENGINE_POINTER_HOOK(Exit)
ENGINE_POINTER_HOOK(Down)
/// Every frame of a press, moving or not.
ENGINE_POINTER_HOOK(Held)
/// To what was pressed, wherever the pointer is by then.
ENGINE_POINTER_HOOK(Up)
/// After the up, if the pointer is still on it and did not drag.
ENGINE_POINTER_HOOK(Click)
/// After 3 mm.
ENGINE_POINTER_HOOK(BeginDrag)
ENGINE_POINTER_HOOK(Drag)
ENGINE_POINTER_HOOK(EndDrag)
#undef ENGINE_POINTER_HOOK

/// For those that take only some drags, such as sideways ones: others go on to the next parent with the hook.
class IDragChooser {
public:
    virtual ~IDragChooser() = default;
    virtual bool WantsDrag(const PointerEvent&) const = 0;
};

namespace Pointers {

/// Tells the hooks what happened; for the frame loop.
void Dispatch();
/// Whether a pointer is over the interface.
bool IsOverInterface(int pointer = -1);
/// Whether a press began in the scene and not on something of the interface over it. It holds until the pointer is
/// pressed again; without a number it is the mouse or the first finger.
///
///     if (Input::ButtonIsDown(0) && Pointers::BeganInScene()) Aim();
bool BeganInScene();
bool BeganInScene(int pointer);
/// What Return clicks; none when nothing is selected.
Ref<SceneObject> Selected();
void Select(SceneObject* object);

/// Finds things behind the interface that take pointers, such as colliders. Called with a pixel.
using Caster = SceneObject* (*)(Vec2 pixel);
void SetWorldCaster(Caster caster);

}

}
