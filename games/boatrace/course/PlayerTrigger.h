#pragma once
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::BoatRace {
using namespace Engine;

/// On a trigger across the water: something happens when the boat comes there.
class PlayerTrigger : public Component, public ITriggerBegin {
public:
    void OnTriggerBegin(Contact& contact) final {
        if (contact.other && contact.other->Object().Tag() == "Player") OnPlayerEntered();
    }

protected:
    virtual void OnPlayerEntered() = 0;
    /// The boat is not noticed again.
    void SwitchOff() { Object().Find<Collider>()->SetOn(false); }
    DESCRIBE(PlayerTrigger, (Component))
};

}
