#pragma once
#include "engine/animation/Animate.h"
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"
#include "engine/ui/Button.h"

namespace Common::Components {
using namespace Engine;

/// Stands for a value while it is held: its owner reads both each frame.
class GenericFloatPointerButton : public Component, public IPointerDown, public IPointerUp, public IPointerExit {
public:
    float Value() const { return value; }
    bool IsPressed() const { return _isPressed; }

    void OnPointerDown(PointerEvent&) override { _isPressed = true; }
    void OnPointerUp(PointerEvent&) override { _isPressed = false; }
    void OnPointerExit(PointerEvent&) override { _isPressed = false; }
    /// What is hidden while it is held would never hear of the finger's lifting.
    void OnDisabled() override { _isPressed = false; }

private:
    float value = 0.5f;
    bool _isPressed = false;
    DESCRIBE(GenericFloatPointerButton, (Component), value)
};

/// Raises events for the left mouse button and the first finger.
class MouseEvents : public Component, public IPointerDown, public IPointerUp, public IPointerExit {
public:
    void OnPointerDown(PointerEvent& event) override { Raise(_onPointerDown, event); }
    void OnPointerUp(PointerEvent& event) override { Raise(_onPointerUp, event); }
    void OnPointerExit(PointerEvent& event) override { Raise(_onPointerExit, event); }

private:
    static void Raise(const Event<>& which, const PointerEvent& event) {
        if (event.IsPrimary()) which();
    }
    Event<> _onPointerDown, _onPointerUp, _onPointerExit;
    DESCRIBE(MouseEvents, (Component), _onPointerDown, _onPointerUp, _onPointerExit)
};

/// Grows something while the pointer is on this object.
class ScaleOnPointerEnterAndExit : public Component, public IPointerEnter, public IPointerExit {
public:
    void OnCreated() override;
    void OnPointerEnter(PointerEvent&) override { ScaleUp(true); }
    void OnPointerExit(PointerEvent&) override { ScaleUp(false); }

private:
    void ScaleUp(bool up);

    Ref<SceneObject> visualsTf;
    float defaultScale = 0.9f, onHoverScale = 1;
    /// Whether the next value is a speed, in scale a second, or a time in seconds.
    bool isSpeedBased = true;
    float scaleDurationOrSpeed = 0.35f;
    Easing scaleEase = Easing::OutQuad;
    Animation _scaleTween;
    bool _scaledUp = false;
    DESCRIBE(ScaleOnPointerEnterAndExit, (Component), visualsTf, defaultScale, onHoverScale, isSpeedBased,
             scaleDurationOrSpeed, scaleEase)
};

/// Records a usage event, such as on a button's click.
class MetricsButton : public Component {
public:
    void SendMetrics(const std::string& eventName);
    DESCRIBE(MetricsButton, (Component), SendMetrics)
};

/// Names the graphics that a button beside it colours.
class MultiImageTargetGraphics : public Component {
public:
    const std::vector<Ref<Graphic>>& GetTargetGraphics() const { return targetGraphics; }

private:
    std::vector<Ref<Graphic>> targetGraphics;
    DESCRIBE(MultiImageTargetGraphics, (Component), targetGraphics)
};

/// A button that colours several graphics at once.
class MultiTargetGraphicButton : public Button {
public:
    /// Looks the graphics up; whether there are any.
    bool GetGraphics();

protected:
    void ShowState(ButtonState state, bool instant) override;

private:
    std::vector<Ref<Graphic>> graphics;
    Ref<MultiImageTargetGraphics> targetGraphics;
    DESCRIBE(MultiTargetGraphicButton, (Button))
};

}
