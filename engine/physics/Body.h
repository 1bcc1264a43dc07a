#pragma once
#include "engine/describe/Type.h"
#include "engine/physics/Pose.h"

namespace Engine {

class Thing;

enum class BodyKind {
    Free,     // falls, rolls, is pushed
    Moved,    // by hand: nothing pushes it, it pushes others
    Standing  // where its object is
};
DESCRIBE_ENUM(BodyKind, Free, Moved, Standing)

/// Moves its object, with the colliders on it and below it, as things move in the world. Games use
/// `RigidBody`, and `FlatBody` in flat games; both can do the same.
///
///     - name: Ball
///       SphereCollider: {radius: .034, material: minigolf/BallSurface}
///       RigidBody: {mass: 1, damping: .5}
///
///     body->Push({0, 0, 3});
///     if (body->IsAtRest()) NextShot();
///
/// Moving the object moves the body at once, without a push. All fields may change at any time; they count
/// from the next fixed step on. Speeds are in metres and degrees a second.
class Body : public Component {
public:
    BodyKind kind = BodyKind::Free;
    /// Above 0.
    float mass = 1;
    /// How hard it is to turn about each of its axes; as mass and shape make it unless set. Not for flat ones.
    std::optional<Vec3> inertia;
    /// What part of its speed, and of its spin, it loses in a second: from 0 to 1.
    float damping = 0, spinDamping = 0.05f;
    /// How much of the scene's gravity pulls at it.
    float gravity = 1;
    /// 0 keeps it from moving along that axis of the world, or from turning about it. Flat ones turn about z.
    Vec3 moves{1}, turns{1};
    /// None when 0.
    float highestSpin = 0;
    /// A steady force and torque, in its own axes.
    Vec3 force{0}, torque{0};
    /// Never slips through thin things. Single balls don't anyway.
    bool fast = false;
    /// Shows it between two fixed steps where it is by then, so that it doesn't jerk.
    bool smooth = true;
    /// Waits for a push: for what is built so that it stands.
    bool startsAsleep = false;

    /// Of its middle. At rest it is exactly 0.
    Vec3 Velocity() const { return _velocity; }
    void SetVelocity(Vec3 value);
    /// About the axes of the world.
    Vec3 Spin() const { return glm::degrees(_spin); }
    void SetSpin(Vec3 value);
    /// At once: the speed changes by the push through the mass.
    void Push(Vec3 push);
    /// Off its middle, which turns it as well.
    void Push(Vec3 push, Vec3 at);
    void Twist(Vec3 twist);

    /// Gets there in the next fixed step, pushing what is in its way; its own speed reads as before.
    void GoTo(Vec3 position);
    void GoTo(Vec3 position, Quat rotation);

    bool IsAtRest() const { return _atRest; }
    /// Until something touches it.
    void Rest();
    void Wake();

    virtual bool IsFlat() const = 0;
    /// The mass, as the libraries can work with it.
    float Weight() const { return std::max(mass, 1e-4f); }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    DESCRIBE(Body, (Component), kind, mass, inertia, damping, spinDamping, gravity, moves, turns, highestSpin, force,
             torque, fast, smooth, startsAsleep, SetVelocity, SetSpin, Rest, Wake)

private:
    friend class Simulation;
    friend class Contacts;
    friend class Collider;
    struct Blow {
        Vec3 push, at;
    };

    /// The spin is in radians.
    Vec3 _velocity{0}, _spin{0};
    /// Before the last step.
    Vec3 _velocityBefore{0};
    std::vector<Blow> _blows;
    Vec3 _twist{0};
    std::optional<Pose> _goal;
    bool _atRest = false;
    /// Whether it was asked to wake or to rest since the last step.
    std::optional<bool> _wakes;
    /// What pulled at it last.
    Vec3 _gravity{0};

    /// What the library has of its solid colliders while it moves freely.
    Thing* _thing = nullptr;
    BodyKind _madeAs = BodyKind::Free;
    bool _stale = true, _used = false;
    /// Where the last step found and left it, and whether the object is shown in between.
    Pose _from, _to;
    bool _between = false;
};

class RigidBody : public Body {
public:
    bool IsFlat() const final { return false; }
    DESCRIBE(RigidBody, (Body))
};

/// Moves along x and y and turns about z.
class FlatBody : public Body {
public:
    bool IsFlat() const final { return true; }
    DESCRIBE(FlatBody, (Body))
};

}
