/*
 * Joins the pointer hooks to two events for listeners and two animation triggers, which can also
 * be called from elsewhere.
 */
#pragma once
#include "engine/animation/Animator.h"
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"

namespace Kelvex::Games::ZazaruDeda {
using namespace Engine;

/// A button that gives way under the finger.
class UIButton : public Component, public IPointerDown, public IPointerUp {
public:
    static constexpr const char *BUTTON_PRESS_TRIGGER_STRING = "Press", *BUTTON_RELEASE_TRIGGER_STRING = "Release";

    // Each is raised after its animation was triggered.
    Event<> PointerDown, PointerUp;

    void OnStarted() override;
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

    // Without a finger.
    void TriggerPressAnimation() { Trigger(BUTTON_PRESS_TRIGGER_STRING); }
    void TriggerReleaseAnimation() { Trigger(BUTTON_RELEASE_TRIGGER_STRING); }

private:
    // Both animations pass through here, so the check for a missing animator stands in one place.
    void Trigger(const char* name);

    /// It may have none.
    Ref<Animator> _animator;
    DESCRIBE(UIButton, (Component), PointerDown, PointerUp, TriggerPressAnimation, TriggerReleaseAnimation)
};

}
