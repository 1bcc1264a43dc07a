/*
 * Splits the handling of contacts in two: one component sits on the runner and passes on what it
 * touches, the other attaches it, listens to it and keeps the counts. Further listeners get plain
 * events.
 */
#pragma once
#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/physics/SolidColliders.h"
#include "games/zazarudeda/street/ZazaruDedaObjects.h"

namespace Kelvex::Games::ZazaruDeda {

class AvatarController;

/// On the runner: tells what it runs into.
class CollisionBehaviour : public Component, public ITriggerBegin {
public:
    Event<Collider&> OnImpact;
    void OnTriggerBegin(Contact& contact) override;
    DESCRIBE(CollisionBehaviour, (Component))
};

/// Counts what the runner bumps into and what it catches.
class CollisionController : public Component {
public:
    static constexpr const char* STUMBLE_TRIGGER = "Stumble";

    /// The runner is there.
    void StartGame();
    // Neither count is reset between runs, so both cover the whole game.
    int BoostsCollected() const { return _boostsCollected; }
    int ObstaclesHit() const { return _obstaclesHit; }

    // Raised after the matching count has gone up, so a listener already reads the new number.
    Event<> OnObstacleImpact, OnBoostImpact;

private:
    void ProcessImpact(Collider& collider);

    Ref<AvatarController> _avatarController;
    Ref<ZazaruDedaObjects> _objects;
    // Half the default height, so the capsule stands on the character's origin; change the two
    // together.
    Vec3 _colliderCenter{0, 0.6f, 0};
    float _colliderHeight = 1.2f, _colliderRadius = 0.3f;

    Ref<ParticleSystem> _sparkle;
    int _boostsCollected = 0, _obstaclesHit = 0;
    DESCRIBE(CollisionController, (Component), _avatarController, _objects, _colliderCenter, _colliderHeight, _colliderRadius,
             OnObstacleImpact, OnBoostImpact)
};

}
