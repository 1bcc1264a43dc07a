/*
 * Ties a solid body to another, or to the fixed world, in Bullet. MakeSolidTie chooses the
 * constraint: a length gives a rod or rope, a zero axis a ball joint, and another axis a hinge.
 * Points come in world space and are turned into each body's own space, so a joint holds the poses
 * found at the call. The tie it returns owns the constraint and keeps it in the world until
 * destroyed, so the world must outlive the tie.
 */
#include "engine/physics/solid/SolidSpace.h"

namespace Engine {

namespace {

/// Keeps two points so far apart, or no further; Bullet has nothing of the kind.
class RodConstraint final : public btTypedConstraint {
public:
    RodConstraint(btRigidBody& one, btRigidBody& other, btVector3 point, btVector3 otherPoint, float length,
                  bool slack)
        : btTypedConstraint(MAX_CONSTRAINT_TYPE, one, other),
          _point(one.getCenterOfMassTransform().inverse() * point),
          _otherPoint(other.getCenterOfMassTransform().inverse() * otherPoint),
          _length(length),
          _slack(slack) {}

    void getInfo1(btConstraintInfo1* info) override {
        // One row governs the distance; the other five relative freedoms stay open.
        info->m_numConstraintRows = 1;
        info->nub = 5;
    }

    void getInfo2(btConstraintInfo2* info) override {
        // Points that coincide give no direction, and normalizing would divide by zero, so up
        // stands in.
        btVector3 way = Way(), along = way.length() > 1e-6f ? way.normalized() : btVector3(0, 1, 0);
        btVector3 arm = m_rbA.getCenterOfMassTransform().getBasis() * _point,
                  otherArm = m_rbB.getCenterOfMassTransform().getBasis() * _otherPoint;
        // The swapped order in the second product carries the minus sign of the other body, so the
        // row measures how fast the distance grows.
        btVector3 turn = arm.cross(along), otherTurn = along.cross(otherArm);
        for (int i = 0; i < 3; ++i) {
            info->m_J1linearAxis[i] = along[i];
            info->m_J1angularAxis[i] = turn[i];
            info->m_J2linearAxis[i] = -along[i];
            info->m_J2angularAxis[i] = otherTurn[i];
        }
        // A rope only pulls, and lets its end get as far in this step as it reaches.
        float left = _length - way.length();
        // Length 1, distance 0.9 and 50 steps a second allow a rope to lengthen at 5 a second,
        // which just makes it taut. A rod, or an overstretched rope, corrects only the share erp
        // per step.
        info->m_constraintError[0] = info->fps * left * (_slack && left > 0 ? 1 : info->erp);
        if (_slack) info->m_upperLimit[0] = 0;
    }

    void setParam(int, btScalar, int) override {}
    btScalar getParam(int, int) const override { return 0; }

private:
    btVector3 Way() const {
        return m_rbA.getCenterOfMassTransform() * _point - m_rbB.getCenterOfMassTransform() * _otherPoint;
    }
    btVector3 _point, _otherPoint;
    float _length;
    bool _slack;
};

struct SolidTie final : Tie {
    SolidTie(btDiscreteDynamicsWorld& w, std::unique_ptr<btTypedConstraint> c)
        : world(w), constraint(std::move(c)) {
        // True stops the two tied bodies from colliding with each other.
        world.addConstraint(constraint.get(), true);
    }
    // Runs before the members are destroyed, so the world lets go of the raw pointer while the
    // constraint still exists.
    ~SolidTie() override { world.removeConstraint(constraint.get()); }
    btDiscreteDynamicsWorld& world;
    std::unique_ptr<btTypedConstraint> constraint;
};

}

std::unique_ptr<Tie> MakeSolidTie(btDiscreteDynamicsWorld& world, const TiePlan& plan) {
    // The plan must name a first body, as it is used unchecked; only the second may be null.
    auto& one = static_cast<SolidThing*>(plan.one)->BulletBody();
    auto& other =
        plan.other ? static_cast<SolidThing*>(plan.other)->BulletBody() : btTypedConstraint::getFixedBody();
    btVector3 point = ToBullet(plan.point), otherPoint = ToBullet(plan.otherPoint);
    auto tie = [&](auto constraint) { return std::make_unique<SolidTie>(world, std::move(constraint)); };
    if (plan.length)
        return tie(std::make_unique<RodConstraint>(one, other, point, otherPoint, *plan.length, plan.slack));
    static_cast<SolidThing*>(plan.one)->Brace(point);
    if (plan.other) static_cast<SolidThing*>(plan.other)->Brace(otherPoint);
    btTransform back = one.getCenterOfMassTransform().inverse(),
                otherBack = other.getCenterOfMassTransform().inverse();
    // Must come before normalize, which cannot handle a zero axis.
    if (plan.axis == Vec3(0))
        return tie(
            std::make_unique<btPoint2PointConstraint>(one, other, back * point, otherBack * otherPoint));
    btVector3 axis = ToBullet(glm::normalize(plan.axis));
    return tie(std::make_unique<btHingeConstraint>(one, other, back * point, otherBack * otherPoint,
                                                   back.getBasis() * axis, otherBack.getBasis() * axis));
}

}
