#pragma once
#include "engine/animation/Animator.h"
#include "engine/events/Event.h"

namespace Common::Components {
using namespace Engine;

/// A switch of two states that an animator shows, in its states "Switch On", "Switch Off", "On Instant" and
/// "Off Instant".
class Switch : public Component {
public:
    Event<> onToggle, onToggledOn, onToggledOff;
    void SetStateOn(bool instant);
    void SetStateOff(bool instant);
    /// To the other state, with the events.
    void Toggle();
    bool On() const { return _on; }

    void OnCreated() override;

private:
    void Show(bool on, int state);

    /// The one beside it unless set.
    Ref<Animator> animator;
    bool _on = false;
    DESCRIBE(Switch, (Component), animator, onToggle, onToggledOn, onToggledOff, SetStateOn, SetStateOff, Toggle)
};

}
