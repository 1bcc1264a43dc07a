#pragma once
#include "engine/events/Event.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::CakeStack3D {
using namespace Engine;

/// A body that walks and jumps, and knows whether it stands on something.
class Rigidbody2DCharacter : public Component, public IContactBegin, public IContactEnd {
public:
    static constexpr float GRAVITY_ON = 1, GRAVITY_OFF = 0;

    /// What is steeper is no floor; in degrees.
    float MaximumFloorAngle = 45;
    Event<> Landed, LeftGround;
    Event<Contact&> HitSomething;

    bool IsGrounded() const { return bool(GroundCollider()); }
    /// Neither falling nor pushed.
    bool IsStill() const;
    /// For one step of time; only while it stands still on the ground.
    void Walk(Vec2 velocity);
    /// Off the ground.
    void Jump(Vec2 force);
    void MakeKinematic();
    void MakeDynamic();
    void DisableCollision() { _characterCollider->SetOn(false); }
    void EnableCollision() { _characterCollider->SetOn(true); }

    void OnCreated() override;
    void OnContactBegin(Contact& contact) override;
    void OnContactEnd(Contact& contact) override;

private:
    Ref<Collider> GroundCollider() const;
    bool IsFloor(const Contact& contact) const;

    Ref<FlatBody> _rigidbody;
    Ref<Collider> _characterCollider;
    /// All that it stands on; the last one is the ground. Some of it gets eaten.
    std::vector<Ref<Collider>> _floors;
    bool _wasGrounded = false;
    DESCRIBE(Rigidbody2DCharacter, (Component), MaximumFloorAngle)
};

}
