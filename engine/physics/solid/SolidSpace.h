#pragma once
#include <btBulletDynamicsCommon.h>

#include "engine/physics/Space.h"

namespace Engine {

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline btTransform ToBullet(const Pose& pose) {
    return btTransform(btQuaternion(pose.rotation.x, pose.rotation.y, pose.rotation.z, pose.rotation.w),
                       ToBullet(pose.position));
}
inline Pose FromBullet(const btTransform& t) {
    btQuaternion q = t.getRotation();
    return {FromBullet(t.getOrigin()), Quat(q.w(), q.x(), q.y(), q.z())};
}

/// A piece as Bullet knows it, with what it points to.
struct SolidForm {
    std::unique_ptr<btCollisionShape> shape;
    std::unique_ptr<btTriangleIndexVertexArray> mesh;
    std::vector<Vec3> points;
    std::vector<int> triangles;
    /// Where its middle lies, and what it takes up.
    Pose pose;
    float volume = 0;

    /// The hulls of what moves freely have a soft margin within their outline, so that heaps stand better,
    /// and know their weight.
    SolidForm(const Piece& piece, bool free);

private:
    std::unique_ptr<btCollisionShape> MakeFreeHull(const std::vector<Vec3>& corners);
};

/// Holds two Bullet bodies together.
std::unique_ptr<Tie> MakeSolidTie(btDiscreteDynamicsWorld& world, const TiePlan& plan);

/// A Bullet body made of the pieces of one or more colliders.
class SolidThing final : public Thing {
public:
    /// `steps` counts those of the space.
    SolidThing(btDiscreteDynamicsWorld& world, const int& steps, const ThingPlan& plan);
    ~SolidThing() override;

    void Place(const Pose& pose) override;
    void Lead(const Pose& pose, float seconds) override;
    Pose Where() const override;
    void Prepare(const Body& body, Vec3 gravity, float seconds) override;
    void SetSpeed(Vec3 velocity, Vec3 spin) override;
    Vec3 Velocity() const override { return FromBullet(_rigid->getLinearVelocity()); }
    Vec3 Spin() const override { return FromBullet(_rigid->getAngularVelocity()); }
    Vec3 SpinFrom(Vec3 push, Vec3 at) const override;
    Vec3 SpinFrom(Vec3 twist) const override;
    bool IsAwake() const override { return _rigid->isActive(); }
    void SetAwake(bool awake) override;

    btRigidBody& BulletBody() const { return *_rigid; }
    /// It hangs on an arm that begins there: it must not turn so easily that Bullet loses hold of it.
    void Brace(btVector3 point);
    /// The collider that a part of the body belongs to.
    Collider& ColliderAt(int part) const;
    bool IsTrigger() const { return _trigger; }
    bool IsFree() const { return _kind == BodyKind::Free && !_trigger; }
    /// Since the last step.
    bool HasMoved() const { return IsFree() ? _rigid->isActive() : _movedAt == _steps; }
    /// A single ball that moves freely: it has to roll.
    bool Rolls() const { return _rolls; }
    static SolidThing& Of(const btCollisionObject& object) {
        return *static_cast<SolidThing*>(object.getUserPointer());
    }

private:
    void WakeNeighbours();

    btDiscreteDynamicsWorld& _world;
    const int& _steps;
    int _movedAt;
    BodyKind _kind;
    bool _trigger, _rolls = false;
    std::vector<std::unique_ptr<SolidForm>> _forms;
    std::vector<Collider*> _owners;
    std::unique_ptr<btCompoundShape> _compound;
    std::unique_ptr<btRigidBody> _rigid;
    /// The body's frame, whose origin is its centre of mass, in the thing's; and its inertia for a mass of 1.
    btTransform _inside = btTransform::getIdentity();
    btVector3 _inertia{0, 0, 0};
    float _mass = 1, _size = 1;
    /// What the body asks for instead.
    std::optional<Vec3> _ownInertia;
};

}
