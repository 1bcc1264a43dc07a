#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/physics/Pieces.h"

/// The seam between physics and the library that works it out: Bullet for solid things, Box2D for flat ones.
/// Only `Simulation` uses it. Turning speeds are in radians here.
namespace Engine {

/// Some colliders that move as one: the solid ones of a body that moves freely, or else a single one.
class Thing {
public:
    virtual ~Thing() = default;
    /// Puts it somewhere at once.
    virtual void Place(const Pose& pose) = 0;
    /// Takes it there in the next step, against whatever stands in its way.
    virtual void Lead(const Pose& pose, float seconds) = 0;
    virtual Pose Where() const = 0;

    // For bodies that move freely.
    /// Takes over the fields that may have changed.
    virtual void Prepare(const Body& body, Vec3 gravity, float seconds) = 0;
    virtual void SetSpeed(Vec3 velocity, Vec3 spin) = 0;
    virtual Vec3 Velocity() const = 0;
    virtual Vec3 Spin() const = 0;
    /// By how much a push at a point, or a twist, changes the spin.
    virtual Vec3 SpinFrom(Vec3 push, Vec3 at) const = 0;
    virtual Vec3 SpinFrom(Vec3 twist) const = 0;
    virtual bool IsAwake() const = 0;
    virtual void SetAwake(bool awake) = 0;

    // What the simulation knows of it.
    SceneObject* anchor = nullptr;
    Body* body = nullptr;
    std::vector<Collider*> colliders;
    /// Where its object was when it was last brought there, and how the colliders lay and how large they
    /// were.
    Mat4 seen{1};
    std::vector<Mat4> fit;
};

struct ThingPlan {
    std::vector<std::pair<Collider*, Piece>> pieces;
    Pose pose;
    BodyKind kind = BodyKind::Standing;
    bool trigger = false;
};

/// How two things are tied; without another one, to the spot. The points are in the world.
struct TiePlan {
    Thing* one;
    Thing* other;
    Vec3 point, otherPoint;
    /// Of a rod; a hinge has none, but may have an axis.
    std::optional<float> length;
    bool slack = false;
    Vec3 axis{0};
};
/// What holds them, as long as it lives.
class Tie {
public:
    virtual ~Tie() = default;
};

/// Two colliders that touch.
struct Touching {
    Collider* a = nullptr;
    Collider* b = nullptr;
    /// Near enough to count as touching anew; what already touched may hover a hair's breadth apart.
    bool firm = true;
    /// The normals point to a.
    std::array<ContactPoint, 4> points;
    int pointCount = 0;
};

class Space {
public:
    virtual ~Space() = default;
    virtual std::unique_ptr<Thing> Make(const ThingPlan& plan) = 0;
    virtual std::unique_ptr<Tie> Bind(const TiePlan& plan) = 0;
    /// `rounds` of the solver: more make heaps firmer.
    virtual void Step(float seconds, int rounds) = 0;
    /// What touched in the last step, in any order, also twice.
    virtual void ListTouching(std::vector<Touching>& touching) = 0;

    // Questions. They add what they find, in any order; `nearestOnly` may leave out what lies further away.
    virtual void Ray(Vec3 from, Vec3 way, const Among& among, bool nearestOnly, std::vector<Hit>& hits) = 0;
    /// What a convex piece runs into on its way.
    virtual void Sweep(const Piece& piece, const Pose& pose, Vec3 way, const Among& among, bool nearestOnly,
                       std::vector<Hit>& hits) = 0;
    virtual void Overlap(const Piece& piece, const Pose& pose, const Among& among,
                         std::vector<Hit>& hits) = 0;
    virtual Vec3 Nearest(const Piece& piece, const Pose& pose, Vec3 to) = 0;
};

/// Adds what a question found: each collider once, or only the nearest one.
void AddHit(std::vector<Hit>& hits, Hit hit, bool nearestOnly);

std::unique_ptr<Space> MakeSolidSpace();
std::unique_ptr<Space> MakeFlatSpace();

/// Whether two colliders notice each other at all: not those of one body, nor what ignores each other.
bool MayMeet(const Collider& a, const Collider& b);
/// Whether a question is about this collider.
bool IsAmong(const Among& among, const Collider& collider);
/// How two outsides rub, sliding so fast along each other, and bounce.
struct Rubbing {
    float friction, bounce;
};
Rubbing Rub(const Collider& a, const Collider& b, float sliding);

}
