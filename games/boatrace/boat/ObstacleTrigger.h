#pragma once
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::BoatRace {
using namespace Engine;

/// On the boat: it bounces off what is in its way, and whoever asked is told.
///
///     _obstacles->RegisterForCollision({this, &GemCounter::Spill});
class ObstacleTrigger : public Component, public ITriggerBegin {
public:
    /// They are called in the order of their coming.
    void RegisterForCollision(Callback<> action) { actions.push_back(std::move(action)); }
    int TotalCollisions() const { return totalCollisions; }
    void OnTriggerBegin(Contact& contact) override;

private:
    /// Of what is in the way.
    std::string tag = "Obstacle";
    /// How fast it flies back, and up, in metres a second.
    float bounce = 10;
    Ref<Animator> triggererAnimator;
    std::string triggererTriggerName = "Backflip", triggeredTriggerName = "Collide";

    std::vector<Callback<>> actions;
    int totalCollisions = 0;
    DESCRIBE(ObstacleTrigger, (Component), tag, bounce, triggererAnimator, triggererTriggerName, triggeredTriggerName)
};

}
