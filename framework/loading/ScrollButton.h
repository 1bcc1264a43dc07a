#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

namespace Kelvex::Games::Loading {
using namespace Engine;

/// Keeps another object shown or hidden together with its own.
class ActiveStateSyncer : public Component {
public:
    const Ref<SceneObject>& SyncTo() const { return syncTo; }
    void SetSyncTo(const Ref<SceneObject>& value);
    void OnEnabled() override { Show(true); }
    void OnDisabled() override { Show(false); }

private:
    void Show(bool shown) const;
    Ref<SceneObject> syncTo;
    DESCRIBE(ActiveStateSyncer, (Component), syncTo)
};

/// An arrow that scrolls a view while it is held. It shows together with the view's scroll bar.
class ScrollButton : public Component,
                     public IPointerDown,
                     public IPointerUp,
                     public IPointerExit,
                     public IPointerBeginDrag,
                     public IPointerDrag,
                     public IPointerEndDrag {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisabled() override { _pressed = false; }
    void OnFrame() override;
    void OnPointerDown(PointerEvent&) override { _pressed = true; }
    void OnPointerUp(PointerEvent&) override { _pressed = false; }
    void OnPointerExit(PointerEvent&) override { _pressed = false; }
    // A drag that begins here doesn't move the view.
    void OnPointerBeginDrag(PointerEvent&) override {}
    void OnPointerDrag(PointerEvent&) override {}
    void OnPointerEndDrag(PointerEvent&) override {}

private:
    /// Out of what may clip it or lay it out, but as far in front as before.
    void LeaveParent();

    Ref<Button> _button;
    Ref<ScrollView> _parentRect;
    /// Up and right are positive.
    Vec2 _direction{0};
    bool _separateFromParent = true;
    /// The view's content unless set. Without any the view moves in parts of its whole length.
    Ref<Rectangle> _contentRect;
    /// Units a second.
    float _relativeScrollMultiplier = 1000;
    bool _pressed = false;
    DESCRIBE(ScrollButton, (Component), _button, _parentRect, _direction, _separateFromParent, _contentRect, _relativeScrollMultiplier)
};

}
