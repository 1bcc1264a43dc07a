#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/ScrollView.h"

namespace Common::Components {
using namespace Engine;

/// Scrolls the scroll view beside it just enough to bring an item into view.
class SnapIntoScrollRectViewport : public Component {
public:
    /// With a speed in units a second or a duration; 0 is at once.
    void SnapIntoViewport(Rectangle& target, float speedOrDuration, Easing easing, bool isSpeedBased);

private:
    Vec2 ReturnChangeNeeded(Rectangle& target, Rectangle& viewport) const;
    void ChangeAnchorPos(Vec2 position, float speedOrDuration, Easing easing, bool isSpeedBased);

    Animation _anchorPosTween;
    Ref<ScrollView> _scrollRect;
    DESCRIBE(SnapIntoScrollRectViewport, (Component))
};

/// Shows arrows only while there is something to scroll.
class ScrollButtonHider : public Component {
public:
    void Refresh();
    void OnEnabled() override { Refresh(); }
    void OnLateFrame() override { Refresh(); }

private:
    Ref<ScrollView> scrollRect;
    std::vector<Ref<SceneObject>> objs;
    DESCRIBE(ScrollButtonHider, (Component), scrollRect, objs)
};

}

/// Scrolls while it is held.
class BasicScrollButton : public Engine::Component,
                          public Engine::IPointerDown,
                          public Engine::IPointerUp,
                          public Engine::IPointerExit,
                          public Engine::IPointerBeginDrag,
                          public Engine::IPointerDrag,
                          public Engine::IPointerEndDrag {
public:
    void OnPointerDown(Engine::PointerEvent&) override { _pressed = true; }
    void OnPointerUp(Engine::PointerEvent&) override { _pressed = false; }
    void OnPointerExit(Engine::PointerEvent&) override { _pressed = false; }
    void OnDisabled() override { _pressed = false; }
    void OnFrame() override;
    // A drag from here is not for the scroll view behind.
    void OnPointerBeginDrag(Engine::PointerEvent&) override {}
    void OnPointerDrag(Engine::PointerEvent&) override {}
    void OnPointerEndDrag(Engine::PointerEvent&) override {}

private:
    Engine::Ref<Engine::ScrollBar> scrollbar;
    /// Of the bar's length a second; its sign tells the direction.
    float changeSpeed = 0.1f;
    bool _pressed = false;
    DESCRIBE(BasicScrollButton, (Engine::Component), scrollbar, changeSpeed)
};
