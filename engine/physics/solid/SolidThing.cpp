/*
 * Builds Bullet shapes and bodies from the pieces of colliders, and moves, weighs and wakes them.
 * Bullet wants a body's centre of mass at its origin, so the constructor works out that offset;
 * poses are multiplied by it on the way in and by its inverse on the way out. A body joins the
 * world at the end of construction and leaves it on destruction. Changes of mass and inertia wait
 * for Prepare, which hands them to Bullet.
 */
#include <LinearMath/btConvexHullComputer.h>

#include "engine/physics/solid/SolidSpace.h"

namespace Engine {

namespace {

/// Thinner than this, a box or ball can't be worked with.
constexpr float thinnest = 0.0005f;

/// What a hull takes up, and its centre of mass.
std::pair<float, Vec3> WeighHull(const btConvexHullComputer& hull) {
    float volume = 0;
    // The hull is cut into tetrahedra with their tip at vertex 0, so it needs at least one vertex.
    // For a cube of side 1, the three faces at that vertex add nothing and the other three give
    // two parts of 1/6 each, 1 in all.
    btVector3 centre(0, 0, 0), inside = hull.vertices[0];
    for (int i = 0; i < hull.faces.size(); ++i) {
        auto *first = &hull.edges[hull.faces[i]], *edge = first->getNextEdgeOfFace();
        btVector3 a = hull.vertices[first->getSourceVertex()];
        for (; edge != first; edge = edge->getNextEdgeOfFace()) {
            btVector3 b = hull.vertices[edge->getSourceVertex()], c = hull.vertices[edge->getTargetVertex()];
            float part = std::abs((a - inside).dot((b - inside).cross(c - inside))) / 6;
            volume += part;
            centre += part * (a + b + c + inside) / 4;
        }
    }
    return {volume, volume > 0 ? FromBullet(centre / volume) : FromBullet(inside)};
}

}

std::unique_ptr<btCollisionShape> SolidForm::MakeFreeHull(const std::vector<Vec3>& corners) {
    btConvexHullComputer hull;
    auto compute = [&](float shrink) {
        // The last number caps the shrinking at a fifth of the hull's inner radius. What comes
        // back is the amount really taken off, below 0 if nothing is left.
        return hull.compute(&corners[0].x, sizeof(Vec3), int(corners.size()), shrink, 0.2f);
    };
    compute(0);
    // Fewer than four corners enclose nothing: a tiny ball stands in, the volume stays 0 and the
    // pose as it was.
    if (hull.vertices.size() < 4) return std::make_unique<btSphereShape>(thinnest);
    Vec3 middle;
    std::tie(volume, middle) = WeighHull(hull);
    // The pose moves to the centre of mass and the corners are given relative to it, so the
    // outline stays in place. Both are measured at full size, before the next compute overwrites
    // the vertices.
    pose.position = pose.ToWorld(middle);
    constexpr float margin = 0.02f;
    float shrunk = compute(margin);
    // Too thin for one.
    if (shrunk < 0) shrunk = compute(0);
    auto convex = std::make_unique<btConvexHullShape>();
    for (int i = 0; i < hull.vertices.size(); ++i)
        convex->addPoint(hull.vertices[i] - ToBullet(middle), false);
    // Bullet adds the margin around the corners, which makes up for the shrinking. The box
    // includes it and so is worked out afterwards.
    convex->setMargin(shrunk);
    convex->recalcLocalAabb();
    return convex;
}

SolidForm::SolidForm(const Piece& piece, bool free) : pose(piece.pose) {
    constexpr float pi = 3.14159265f;
    switch (piece.form) {
        case Piece::Ball: {
            float radius = std::max(piece.radius, thinnest);
            shape = std::make_unique<btSphereShape>(radius);
            volume = 4 * pi / 3 * radius * radius * radius;
            break;
        }
        case Piece::Capsule: {
            float radius = std::max(piece.radius, thinnest);
            shape = std::make_unique<btCapsuleShape>(radius, piece.length);
            // This is a cylinder plus the two half balls at its ends: radius 1 and length 2 give
            // pi * (2 + 4 / 3), about 10.5.
            volume = pi * radius * radius * (piece.length + 4 * radius / 3);
            break;
        }
        case Piece::Hull: {
            if (free) {
                shape = MakeFreeHull(piece.points);
                break;
            }
            auto convex = std::make_unique<btConvexHullShape>();
            for (Vec3 point : piece.points) convex->addPoint(ToBullet(point), false);
            convex->setMargin(0);
            convex->recalcLocalAabb();
            shape = std::move(convex);
            break;
        }
        case Piece::Mesh: {
            // Bullet's mesh merely points to these arrays, so the form keeps its own copies, which
            // must stay put as long as the shape lives.
            points = piece.points;
            triangles.assign(piece.triangles.begin(), piece.triangles.end());
            mesh = std::make_unique<btTriangleIndexVertexArray>(int(triangles.size() / 3), triangles.data(),
                                                                3 * int(sizeof(int)), int(points.size()),
                                                                &points[0].x, int(sizeof(Vec3)));
            shape = std::make_unique<btBvhTriangleMeshShape>(mesh.get(), true);
            shape->setMargin(0);
            break;
        }
        default: {
            Vec3 half = glm::max(piece.half, Vec3(thinnest));
            shape = std::make_unique<btBoxShape>(ToBullet(half));
            volume = 8 * half.x * half.y * half.z;
        }
    }
}

SolidThing::SolidThing(btDiscreteDynamicsWorld& world, const int& steps, const ThingPlan& plan)
    : _world(world), _steps(steps), _movedAt(steps), _kind(plan.kind), _trigger(plan.trigger) {
    for (auto& [collider, piece] : plan.pieces) {
        // Forms and owners share their index, which is also the child's index in the compound;
        // ColliderAt relies on it.
        _forms.push_back(std::make_unique<SolidForm>(piece, IsFree()));
        _owners.push_back(collider);
    }
    btCollisionShape* shape = nullptr;
    if (_forms.size() == 1) {
        shape = _forms[0]->shape.get();
        _inside = ToBullet(_forms[0]->pose);
        if (IsFree()) shape->calculateLocalInertia(1, _inertia);
        _rolls = IsFree() && shape->getShapeType() == SPHERE_SHAPE_PROXYTYPE;
    } else {
        _compound = std::make_unique<btCompoundShape>(true, int(_forms.size()));
        std::vector<btScalar> masses;
        float whole = 0;
        for (auto& form : _forms) {
            _compound->addChildShape(ToBullet(form->pose), form->shape.get());
            masses.push_back(form->volume);
            whole += form->volume;
        }
        if (IsFree() && whole > 0) {
            // As shares of the whole, the masses give the inertia for a mass of 1: volumes 3 and 1
            // become 0.75 and 0.25. A whole of 0 is kept out, as it can't be divided by.
            for (auto& mass : masses) mass /= whole;
            _compound->calculatePrincipalAxisTransform(masses.data(), _inside, _inertia);
            // Shifting the children back by the offset puts the centre of mass at the origin
            // without moving them in the world.
            for (int i = 0; i < _compound->getNumChildShapes(); ++i)
                _compound->updateChildTransform(i, _inside.inverse() * _compound->getChildTransform(i),
                                                false);
            _compound->recalculateLocalAabb();
        }
        shape = _compound.get();
    }
    // Without colliders it still flies.
    if (_forms.empty()) _inertia = {1, 1, 1};

    btRigidBody::btRigidBodyConstructionInfo info(IsFree() ? 1 : 0, nullptr, shape, _inertia);
    info.m_startWorldTransform = ToBullet(plan.pose) * _inside;
    _rigid = std::make_unique<btRigidBody>(info);
    // The pair filter may read this while addRigidBody runs, so it has to be set before.
    _rigid->setUserPointer(this);
    int flags = _rigid->getCollisionFlags();
    if (_trigger) {
        // What sleeps or stands would never be told of others that do.
        flags = btCollisionObject::CF_KINEMATIC_OBJECT | btCollisionObject::CF_NO_CONTACT_RESPONSE;
        _rigid->setActivationState(DISABLE_DEACTIVATION);
    } else if (_kind == BodyKind::Moved) {
        flags = btCollisionObject::CF_KINEMATIC_OBJECT;
    }
    _rigid->setCollisionFlags(flags);
    if (IsFree()) {
        btVector3 low, high;
        shape->getAabb(btTransform::getIdentity(), low, high);
        btVector3 half = (high - low) / 2;
        _size = _forms.empty() ? 1 : std::min({half.x(), half.y(), half.z()});
        // At 5 cm a second, rolling or turning, it counts as still.
        constexpr float still = 0.05f;
        // The turning limit is the speed limit divided by a mean half size: halves of 0.3 give
        // about 0.17 radians a second. The least size of 0.01 keeps it at 5 or below.
        _rigid->setSleepingThresholds(still, still / std::max(half.length() / std::sqrt(3.0f), 0.01f));
    }
    _world.addRigidBody(_rigid.get(), 1, -1);
    WakeNeighbours();
}

SolidThing::~SolidThing() {
    WakeNeighbours();
    _world.removeRigidBody(_rigid.get());
}

Collider& SolidThing::ColliderAt(int part) const {
    // With a single form the part may be the number of a triangle, so it is ignored. There must be
    // at least one owner.
    bool isKnown = _compound && part >= 0 && part < int(_owners.size());
    return *_owners[isKnown ? std::size_t(part) : 0];
}

void SolidThing::Place(const Pose& pose) {
    _movedAt = _steps;
    // This wakes what the body leaves, and the call at the end what it comes to.
    WakeNeighbours();
    btTransform at = ToBullet(pose) * _inside;
    _rigid->setWorldTransform(at);
    // Bullet takes a kinematic body's speed from the way between these two transforms, so setting
    // both makes this a jump without speed.
    _rigid->setInterpolationWorldTransform(at);
    if (!IsFree()) SetSpeed(Vec3(0), Vec3(0));
    _world.updateSingleAabb(_rigid.get());
    if (_kind != BodyKind::Standing && !_trigger) _rigid->activate(true);
    WakeNeighbours();
}

void SolidThing::Lead(const Pose& pose, float seconds) {
    _movedAt = _steps;
    btTransform goal = ToBullet(pose) * _inside;
    if (!IsFree()) {
        // The step works out its speed from the way since the last one.
        _rigid->setWorldTransform(goal);
        _rigid->activate(true);
        return;
    }
    _rigid->setDamping(0, 0);
    btVector3 velocity, spin;
    btTransformUtil::calculateVelocity(_rigid->getWorldTransform(), goal, seconds, velocity, spin);
    // The step adds gravity to the speed, so it is taken off beforehand: 0.1 along x in 0.02
    // seconds asks for 5, and a gravity of -9.8 for 0.196 upwards. Damping is off as it would also
    // fall short of the goal; a Prepare after this brings it back.
    _rigid->setLinearVelocity(velocity - _rigid->getGravity() * seconds);
    _rigid->setAngularVelocity(spin);
}

Pose SolidThing::Where() const { return FromBullet(_rigid->getWorldTransform() * _inside.inverse()); }

void SolidThing::Prepare(const Body& body, Vec3 gravity, float) {
    if (_mass != body.Weight() || _ownInertia != body.inertia) {
        _mass = body.Weight();
        _ownInertia = body.inertia;
        // An inertia the body asks for is taken as it is, while the worked-out one is for a mass
        // of 1: 0.4 at a mass of 5 gives 2.
        _rigid->setMassProps(_mass, _ownInertia ? ToBullet(*_ownInertia) : _inertia * _mass);
        _rigid->updateInertiaTensor();
    }
    _rigid->setGravity(ToBullet(gravity));
    _rigid->setDamping(body.damping, body.spinDamping);
    _rigid->setLinearFactor(ToBullet(body.moves));
    _rigid->setAngularFactor(ToBullet(body.turns));
    bool swift = _rolls || body.fast;
    // A threshold of 0 turns Bullet's sweep for fast bodies off.
    _rigid->setCcdMotionThreshold(swift ? 0.6f * _size : 0);
    _rigid->setCcdSweptSphereRadius(swift ? 0.6f * _size : 0);
}

void SolidThing::Brace(btVector3 point) {
    if (!IsFree()) return;
    constexpr float part = 0.02f;
    // For a point 2 away, the least inertia is 0.02 * 4 = 0.08 per unit of mass. It can raise the
    // inertia but not lower it, and one that the body asks for still wins in Prepare.
    float least = part * point.distance2(_rigid->getCenterOfMassPosition());
    _inertia.setMax({least, least, least});
    // So that it is told anew.
    _mass = 0;
}

void SolidThing::SetSpeed(Vec3 velocity, Vec3 spin) {
    _rigid->setLinearVelocity(ToBullet(velocity));
    _rigid->setAngularVelocity(ToBullet(spin));
}

Vec3 SolidThing::SpinFrom(Vec3 push, Vec3 at) const {
    return SpinFrom(glm::cross(at - FromBullet(_rigid->getCenterOfMassPosition()), push));
}
Vec3 SolidThing::SpinFrom(Vec3 twist) const {
    return FromBullet(_rigid->getInvInertiaTensorWorld() * ToBullet(twist));
}

void SolidThing::SetAwake(bool awake) {
    // Both ways are forced: activate would otherwise leave kinematic bodies alone, and a plain
    // change of state wouldn't take on a trigger, whose sleep is disabled.
    if (awake)
        _rigid->activate(true);
    else
        _rigid->forceActivationState(ISLAND_SLEEPING);
}

/// What leans on it must notice that it comes, moves or goes.
void SolidThing::WakeNeighbours() {
    if (_trigger) return;
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* near) override {
            // Without force, this leaves standing and kinematic bodies as they are.
            static_cast<btCollisionObject*>(near->m_clientObject)->activate();
            return true;
        }
    } waker;
    // Things at rest may lie slightly apart, so the box is widened by 5 cm on each side.
    btVector3 low, high, reach(0.05f, 0.05f, 0.05f);
    _rigid->getAabb(low, high);
    _world.getBroadphase()->aabbTest(low - reach, high + reach, waker);
}

}
