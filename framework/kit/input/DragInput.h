#pragma once
#include "engine/describe/Type.h"
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"

namespace Kelvex::GamesFramework::Manager {
using namespace Engine;

/// A drag as others follow it. All events come with the place of the finger in the world.
class IDragInput {
public:
    virtual ~IDragInput() = default;
    /// Ends it without a word.
    virtual void CancelCurrentDrag() = 0;
    Event<Vec3> DragStart, DragUpdate;
    /// Let go too early, or interrupted.
    Event<Vec3> DragFailed;
    /// Once, when it has come far enough to count.
    Event<Vec3> DragSuccessful;
    /// Let go after it counted.
    Event<Vec3> DragEnd;
};

/// Lets a child drag something by its collider:
///
///     - {name: Gum, Shape: …, SphereCollider: {}, DragInput: {MinDragDistance: .2}}
///
///     Object().Find<DragInput>()->DragUpdate.Add({this, &Gum::Follow});
class DragInput : public Component, public IDragInput, public IPointerDown, public IPointerHeld, public IPointerUp {
public:
    /// How far the finger must go, in metres, before the drag counts.
    float MinDragDistance = 1;

    void CancelCurrentDrag() override { _isDragging = false; }
    bool IsDragging() const { return _isDragging; }
    bool IsDragSuccessful() const { return _isDragSuccessful; }
    Vec3 DragStartPosition() const { return _dragStartPosition; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerHeld(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDisabled() override;

protected:
    virtual void Press();
    /// Each frame while the press lasts.
    virtual void Drag();
    virtual void Release();
    virtual void ResetState() { _isDragSuccessful = _isDragging = false; }
    /// Where the finger is, as deep in the world as the object.
    virtual Vec3 GetMousePosition() const;
    void CheckSuccess();

    bool _isDragSuccessful = false, _isDragging = false;
    Vec3 _dragStartPosition{0};

private:
    /// The finger that drags, and where it is on the screen.
    static constexpr int none = -100;
    int _pointer = none;
    Vec2 _pixel{0};
    DESCRIBE(DragInput, (Component), MinDragDistance, CancelCurrentDrag)
};

/// A drag that may go on without a finger: let go where it is not accepted, the thing hovers at the pointer until the
/// next click drops it.
class DragAndHoverInput : public DragInput, public IPointerEnter, public IPointerExit {
public:
    Event<> Hovering;

    /// Games change it on the way: whether the thing may be let go where it is.
    bool IsDragAccepted() const { return _isDragAccepted; }
    void SetDragAccepted(bool accepted) { _isDragAccepted = accepted; }
    bool IsHovering() const { return _isHovering; }
    bool IsHoveringOverInputHandler() const { return _isHoveringOverInputHandler; }
    /// Says nothing to anybody.
    void ForceResetState() { ResetState(); }

    void OnPointerEnter(PointerEvent&) override { _isHoveringOverInputHandler = true; }
    void OnPointerExit(PointerEvent&) override { _isHoveringOverInputHandler = false; }
    void OnFrame() override;

protected:
    void Press() override;
    void Release() override;
    void ResetState() override;
    virtual bool ShouldTriggerDragEnd() const;

private:
    bool _isDragAccepted = true, _isHovering = false, _isHoveringOverInputHandler = false;
    DESCRIBE(DragAndHoverInput, (DragInput), SetDragAccepted, ForceResetState)
};

}
