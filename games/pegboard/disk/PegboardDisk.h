#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Pegboard {
using namespace Engine;

/// Marks the marble; by it others find it.
class PegboardDiskTrigger : public Component {
    DESCRIBE(PegboardDiskTrigger, (Component))
};

/// Makes the marble fall faster and bounce lower than the scene's gravity would.
class PegboardDiskSettings : public Component {
public:
    void OnEnter(FlatBody& disk, float gravityUp, float gravityDown);
    void OnFixedStep() override;

private:
    Ref<FlatBody> diskRigidbody;
    float gravityDownMultiplier = 2.5f, gravityUpMultiplier = 2;
    DESCRIBE(PegboardDiskSettings, (Component))
};

/// Kicks the marble about when it hits the same thing again and again.
class PegboardDiskUnstucker : public Component, public IContactBegin {
public:
    void OnContactBegin(Contact& contact) override;

private:
    Ref<FlatBody> playerRB;
    float force = 5;
    int maxTimesToHit = 5;
    /// The present run of contacts, all with one thing.
    std::vector<Ref<SceneObject>> objectsTouched;
    DESCRIBE(PegboardDiskUnstucker, (Component), playerRB, force, maxTimesToHit)
};

}
