#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"
#include "games/glider/city/Tile.h"
#include "games/glider/flight/PhysicsCalculation.h"

namespace Kelvex::Games::Glider {

/// A glider in the air: a steady force drives it, it sinks as fast as it is told, and turns by torque. It knows when it
/// is above a target, and when it has left one.
class GliderObject : public KelvexGameObject, public ITriggerBegin, public ITriggerStay, public ITriggerEnd {
public:
    /// Whose rings it takes; 0 is the learner.
    int PlayerIndex = 0;
    Event<const std::shared_ptr<TargetBuildingTile>&> TargetHit;
    Event<> LaunchedOffLandingPad, DestinationReached;

    /// Where it comes from.
    Vec3 Direction() const { return -Object().Forward(); }
    float Force() const { return glm::length(_rigidbody->force); }
    /// In its own axes.
    void SetForce(Vec3 force) { _rigidbody->force = force; }
    void SetVelocity(Vec3 velocity) { _rigidbody->SetVelocity(velocity); }
    /// It steers there by itself.
    void SetDestination(std::optional<Vec3> destination) { _dest = destination; }
    /// It settles there, instead of sinking.
    void SetTargetHeight(std::optional<float> height) { _targetHeight = height; }
    void EnableCollisions(bool enabled) { _physics->EnableCollision(enabled); }
    void SetTorque(float torque) { _torque = torque; }
    void SetFallSpeed(float speed) { _fallSpeed = speed; }

    // Once a frame.
    void TurnToLeft();
    void TurnToRight();
    void LevelOff();

    void OnCreated() override;
    void OnFixedStep() override;
    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerStay(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;

private:
    static constexpr float MIN_TORQUE = 0.1f, BASE_TORQUE = 12.5f, HEIGHT_SENSITIVITY = 3, REACHED = 3.75f;

    /// What is left of its sideways (x) and forward speed (z) after each step.
    Vec3 Drag{0.9f, 1, 0.95f};
    /// The same for its spin.
    float _spinDrag = 0.1f;
    float SteeringTorquePerSecond = 400, MaximumTorque = 150;
    float _landingRadius = 15;
    /// What leans into the turn.
    Ref<SceneObject> _leaning;

    Ref<RigidBody> _rigidbody;
    std::optional<PhysicsCalculation> _physics;
    std::optional<Vec3> _dest;
    std::optional<float> _targetHeight;
    float _fallSpeed = 0;
    /// What the learner steers; above 0 to the right.
    float _torque = 0;
    /// What is near.
    std::vector<Ref<Collider>> _inCollider;
    /// It stands on a target.
    bool _landed = false;
    DESCRIBE(GliderObject, (KelvexGameObject), PlayerIndex, Drag, _spinDrag, SteeringTorquePerSecond, MaximumTorque, _landingRadius, _leaning)
};

}
