#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "core/messaging/MessageBroker.h"
#include "engine/animation/Animator.h"
#include "engine/input/PointerHooks.h"
#include "engine/ui/Rectangle.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// One button of the direction pad. A finger that slides onto it presses it.
class MyButton : public Component, public IPointerEnter, public IPointerExit {
public:
    static constexpr const char *BUTTON_PRESS_TRIGGER_STRING = "Press", *BUTTON_RELEASE_TRIGGER_STRING = "Release";

    Event<> PointerDown, PointerUp;
    Rectangle* RectTransform() const { return Rectangle::Of(Object()); }

    void TriggerPressAnimation() { SetTrigger(Animator::Id(BUTTON_PRESS_TRIGGER_STRING)); }
    void TriggerReleaseAnimation() { SetTrigger(Animator::Id(BUTTON_RELEASE_TRIGGER_STRING)); }
    void SetTrigger(int hash);

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnDisabled() override;

private:
    /// How many pointers are on it.
    int _pointers = 0;
    DESCRIBE(MyButton, (Component))
};

/// Two buttons against each other, as a value that glides between -1 and 1.
class DirectionalAxis : public Component {
public:
    static constexpr float GOAL_TOLERANCE = 0.0001f;

    float AxisValue = 0;
    void SetAxisPositive() { _goal += 1; }
    void SetAxisNegative() { _goal -= 1; }

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override { AxisValue = 0; }

private:
    Ref<MyButton> _high, _low;
    /// How much of the way it goes in a frame when it is let go, and when it is pressed.
    float _gravity = 0.5f, _sensitivity = 0.35f;
    float _goal = 0;
    DESCRIBE(DirectionalAxis, (Component), _high, _low, _gravity, _sensitivity)
};

/// The direction pad: while it is held, it tells every frame where to go.
class DPadController : public KelvexGameObject, public Core::Messaging::ISubscriber {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void Receive(const Core::Messaging::Message& message) override;

private:
    Ref<DirectionalAxis> _verticalAxis, _horizontalAxis;
    bool _mouseHeld = false;
    DESCRIBE(DPadController, (KelvexGameObject), _verticalAxis, _horizontalAxis)
};

}
