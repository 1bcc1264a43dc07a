#pragma once
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

class Platform;

/// The bean. It jumps off every leaf that it lands on, straight up, and never moves sideways by itself.
class Player : public Component, public ITriggerBegin {
public:
    /// Hears what happens, from when the child has chosen how to play.
    void Subscribe();
    /// Back to the foot of the stalk.
    void Refresh();
    /// Drops onto the leaf that it waits on, and jumps again.
    void ResumeMoving();
    bool HasStoppedMoving() const { return _hasStoppedMoving; }

    void OnCreated() override { _originalPosition = Object().Position(); }
    void OnLateFrame() override;
    void OnTriggerBegin(Contact& contact) override;

private:
    bool IsRising() const { return rb->Velocity().y > 0; }
    void Bounce(Platform& leaf);
    void StopMoving(Platform& leaf);
    void Stretch();

    /// From its middle to its feet.
    float playerHeight = 0.18f;
    Ref<RigidBody> rb;
    /// What is seen of it: longer the quicker it is.
    Ref<SceneObject> mesh;
    Ref<Animator> animator;
    /// For each metre a second, how much it may change in a second, and at most.
    float meshStretchEffect = 0.04f, meshStretchEffectSpeed = 6, meshStretchEffectLimit = 0.12f;
    /// One jump off a flower in so many has a somersault, none with 0. It begins when the bean has slowed down to that speed.
    int backFlipChance = 2;
    float backFlipVelocityMin = 6;

    bool _shouldBackFlipThisJump = false, _hasStoppedMoving = false, _isInitialSpawn = true;
    Vec3 _originalPosition{0};
    DESCRIBE(Player, (Component), playerHeight, rb, mesh, animator, meshStretchEffect, meshStretchEffectSpeed, meshStretchEffectLimit,
             backFlipChance, backFlipVelocityMin)
};

}
