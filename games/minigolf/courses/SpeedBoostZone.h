#pragma once
#include "engine/describe/Type.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// Pushes the ball along while it is inside the trigger that this stands on.
class SpeedBoostZone : public Component, public ITriggerBegin, public ITriggerStay {
public:
    void OnCreated() override;
    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerStay(Contact& contact) override;

private:
    /// Once, on entering; 1 changes nothing.
    float entryBoostMultiplier = 1;
    float targetSpeed = 3, acceleration = 4;
    /// Whether it slows faster balls down too.
    bool clampToTarget = false;
    DESCRIBE(SpeedBoostZone, (Component), entryBoostMultiplier, targetSpeed, acceleration, clampToTarget)
};

}
