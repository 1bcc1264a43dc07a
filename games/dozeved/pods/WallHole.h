#pragma once
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// A trigger in the hole of a wall: whatever comes into it passes through the colliders below its parent.
class WallHole : public Component, public ITriggerBegin {
public:
    void OnCreated() override;
    void OnTriggerBegin(Contact& contact) override;

private:
    std::vector<Ref<Collider>> _colliders;
    DESCRIBE(WallHole, (Component))
};

}
