/*
 * Steps a rigid-body world with Bullet, lists what touches, and answers ray, sweep, overlap and
 * nearest-point questions. In a step, pairs pass the overlap filter, contacts that would mislead
 * are cleared, Bullet finds new ones, and these are thinned out and given friction and bounce
 * before the solver reads them. The touching list reads the same contacts between steps. A Bullet
 * object leads to its thing through the user pointer, and a part number leads to a collider
 * through the thing.
 */
#include "engine/physics/solid/SolidSpace.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>

#include "engine/physics/SolidColliders.h"

namespace Engine {

namespace {

using Manifold = btPersistentManifold;

// The user pointer is cast without a check, so both bodies must be things. First goes with
// m_index0 and Second with m_index1; swapped, they would look up colliders in the wrong thing.
SolidThing& First(const Manifold& manifold) { return SolidThing::Of(*manifold.getBody0()); }
SolidThing& Second(const Manifold& manifold) { return SolidThing::Of(*manifold.getBody1()); }

/// Lets triggers meet everything, and solid things what moves freely.
struct PairFilter : btOverlapFilterCallback {
    // With this callback set, Bullet no longer compares groups and masks. A standing wall and a
    // moved door make no pair, while either pairs with a free crate or a trigger. Kind and trigger
    // flag are fixed when a thing is made, so the answer doesn't change later.
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
        auto& one = SolidThing::Of(*static_cast<btCollisionObject*>(a->m_clientObject));
        auto& other = SolidThing::Of(*static_cast<btCollisionObject*>(b->m_clientObject));
        return one.IsTrigger() || other.IsTrigger() || one.IsFree() || other.IsFree();
    }
};

struct Dispatcher : btCollisionDispatcher {
    using btCollisionDispatcher::btCollisionDispatcher;
    /// What touches a trigger stays the same while neither moves.
    bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override {
        // A question is asked by something that is no thing.
        if (!a->getUserPointer() || !b->getUserPointer()) return true;
        auto &one = SolidThing::Of(*a), &other = SolidThing::Of(*b);
        // A skipped pair keeps the contacts of its last check. The clearing in
        // performDiscreteCollisionDetection uses the same condition; if it were wider, a pair
        // would be emptied and not filled again.
        if (one.IsTrigger() || other.IsTrigger()) return one.HasMoved() || other.HasMoved();
        return btCollisionDispatcher::needsCollision(a, b);
    }
    /// A fast ball, too, passes through what it ignores.
    bool needsResponse(const btCollisionObject* a, const btCollisionObject* b) override {
        auto &one = SolidThing::Of(*a), &other = SolidThing::Of(*b);
        // Bullet names two bodies here but no parts, so the colliders can decide only if each body
        // has exactly one. Otherwise SetUp sorts out the single contacts.
        bool may = one.colliders.size() != 1 || other.colliders.size() != 1 ||
                   MayMeet(*one.colliders[0], *other.colliders[0]);
        return may && btCollisionDispatcher::needsResponse(a, b);
    }
};

class Bullet : public btDiscreteDynamicsWorld {
public:
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

    // Clearing comes before Bullet's own detection, which merges new points into the old ones.
    // Thinning comes after it, when the points are there and the solver hasn't run yet.
    void performDiscreteCollisionDetection() override {
        ForEach([](Manifold& manifold) {
            auto &a = First(manifold), &b = Second(manifold);
            // A rolling ball hops on contacts that were kept from the triangle before; triggers tell only
            // what is so now.
            bool fresh =
                a.IsTrigger() || b.IsTrigger() ? a.HasMoved() || b.HasMoved() : a.Rolls() || b.Rolls();
            // This also loses the impulses kept for a warm start, so other pairs hold on to their
            // points.
            if (fresh) manifold.clearManifold();
        });
        btDiscreteDynamicsWorld::performDiscreteCollisionDetection();
        ForEach([](Manifold& manifold) {
            auto &a = First(manifold), &b = Second(manifold);
            if (a.IsTrigger() || b.IsTrigger()) return;
            if (a.Rolls() || b.Rolls()) DropSeams(manifold);
            SetUp(manifold, a, b);
        });
    }

    template <class Action>
    void ForEach(const Action& action) {
        auto& dispatcher = *getDispatcher();
        // The list is walked by index, so an action may change a manifold's points but must not
        // make or release manifolds.
        for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
            auto& manifold = *dispatcher.getManifoldByIndexInternal(i);
            // What sleeps keeps its contacts.
            if (manifold.getBody0()->isActive() || manifold.getBody1()->isActive()) action(manifold);
        }
    }

private:
    /// Where triangles meet, a ball also touches the edges of those beside it, and would hop: what lies on
    /// the plane of a deeper contact goes.
    static void DropSeams(Manifold& manifold) {
        constexpr float flat = 0.0005f;
        // Indices alone are sorted, deepest contact first, while the manifold keeps its order.
        // at() takes a place in the sorted order, whereas drop is indexed by place in the
        // manifold.
        std::array<int, MANIFOLD_CACHE_SIZE> order{};
        int count = manifold.getNumContacts();
        for (int i = 0; i < count; ++i) order[std::size_t(i)] = i;
        auto at = [&](int i) -> btManifoldPoint& { return manifold.getContactPoint(order[std::size_t(i)]); };
        std::sort(order.begin(), order.begin() + count, [&](int a, int b) {
            return manifold.getContactPoint(a).getDistance() < manifold.getContactPoint(b).getDistance();
        });
        std::array<bool, MANIFOLD_CACHE_SIZE> drop{};
        for (int a = 0; a < count; ++a)
            for (int b = a + 1; b < count && !drop[std::size_t(order[std::size_t(a)])]; ++b) {
                // This measures how far the shallower contact lies off the plane through the
                // deeper one. On a floor with its normal along y, an edge touched 3 cm to the side
                // at the same height gives 0 and goes; one that is 1 cm higher gives 0.01 and
                // stays. A contact already dropped drops no others.
                btVector3 apart = at(b).getPositionWorldOnB() - at(a).getPositionWorldOnB();
                if (std::abs(apart.dot(at(a).m_normalWorldOnB)) < flat)
                    drop[std::size_t(order[std::size_t(b)])] = true;
            }
        // Removing a contact moves the last one into its place. Going backwards, that one has been
        // dealt with already; going forwards, the flags would no longer fit.
        for (int i = count; i-- > 0;)
            if (drop[std::size_t(i)]) manifold.removeContactPoint(i);
    }

    static float GapOf(const Collider& collider) {
        return static_cast<const SolidCollider&>(collider).contactGap.value_or(BT_LARGE_FLOAT);
    }

    /// Gives each contact the friction and bounce of its colliders, and drops those that ignore each other.
    static void SetUp(Manifold& manifold, const SolidThing& a, const SolidThing& b) {
        auto *one = btRigidBody::upcast(manifold.getBody0()),
             *other = btRigidBody::upcast(manifold.getBody1());
        for (int i = manifold.getNumContacts(); i-- > 0;) {
            auto& point = manifold.getContactPoint(i);
            auto &first = a.ColliderAt(point.m_index0), &second = b.ColliderAt(point.m_index1);
            float gap = std::min(GapOf(first), GapOf(second));
            // The smaller gap wins: with 0.01 on one side and none set on the other, a contact
            // 0.015 apart goes and one 0.005 apart stays. Ignoring is checked per contact, as a
            // body may hold several colliders.
            if (point.getDistance() > gap || !MayMeet(first, second)) {
                manifold.removeContactPoint(i);
                continue;
            }
            btVector3 at = point.getPositionWorldOnB();
            btVector3 speed = one->getVelocityInLocalPoint(at - one->getCenterOfMassPosition()) -
                              other->getVelocityInLocalPoint(at - other->getCenterOfMassPosition());
            // Taking out the part along the normal leaves the speed of sliding: (3, -2, 0) on a
            // normal of (0, 1, 0) becomes (3, 0, 0), and Rub is given 3.
            speed -= point.m_normalWorldOnB * point.m_normalWorldOnB.dot(speed);
            Rubbing rubbing = Rub(first, second, speed.length());
            point.m_combinedFriction = rubbing.friction;
            point.m_combinedRestitution = rubbing.bounce;
        }
    }
};

/// Which of a body's parts was hit: Bullet counts the triangles of a mesh in the same place.
int PartOf(const btCollisionWorld::LocalShapeInfo* info) { return info ? info->m_triangleIndex : 0; }

struct RayHits : btCollisionWorld::RayResultCallback {
    RayHits(Vec3 from, Vec3 way, const Among& among, bool nearestOnly, std::vector<Hit>& hits)
        : _from(from), _way(way), _among(among), _nearestOnly(nearestOnly), _hits(hits) {
        m_collisionFilterMask = -1;
    }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool inWorld) override {
        auto& collider =
            SolidThing::Of(*result.m_collisionObject).ColliderAt(PartOf(result.m_localShapeInfo));
        // Returning the fraction unchanged leaves the search as long as it was, so a collider that
        // isn't asked about hides nothing behind it.
        if (!IsAmong(_among, collider)) return m_closestHitFraction;
        btVector3 normal = result.m_hitNormalLocal;
        if (!inWorld) normal = result.m_collisionObject->getWorldTransform().getBasis() * normal;
        Hit hit{collider, _from + _way * result.m_hitFraction, FromBullet(normal),
                glm::length(_way) * result.m_hitFraction};
        AddHit(_hits, std::move(hit), _nearestOnly);
        // Bullet passes over what lies beyond the returned fraction. After a hit at 0.25 of a way
        // 10 long, a search for the nearest looks no further than 2.5.
        return _nearestOnly ? m_closestHitFraction = result.m_hitFraction : m_closestHitFraction;
    }

private:
    Vec3 _from, _way;
    const Among& _among;
    bool _nearestOnly;
    std::vector<Hit>& _hits;
};

struct SweepHits : btCollisionWorld::ConvexResultCallback {
    SweepHits(Vec3 way, const Among& among, bool nearestOnly, std::vector<Hit>& hits)
        : _way(way), _among(among), _nearestOnly(nearestOnly), _hits(hits) {
        m_collisionFilterMask = -1;
    }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool inWorld) override {
        auto& collider =
            SolidThing::Of(*result.m_hitCollisionObject).ColliderAt(PartOf(result.m_localShapeInfo));
        btVector3 normal = result.m_hitNormalLocal;
        if (!inWorld) normal = result.m_hitCollisionObject->getWorldTransform().getBasis() * normal;
        // What it only brushes, or leaves behind, is not in its way.
        bool isInTheWay = normal.dot(ToBullet(_way)) < -1e-4f * glm::length(_way);
        // The limit above grows with the way, so it is really one on the angle. A way of no length
        // compares 0 with 0 and gives no hits.
        if (!isInTheWay || !IsAmong(_among, collider)) return m_closestHitFraction;
        float distance = glm::length(_way) * result.m_hitFraction;
        AddHit(_hits, {collider, FromBullet(result.m_hitPointLocal), FromBullet(normal), distance},
               _nearestOnly);
        return _nearestOnly ? m_closestHitFraction = result.m_hitFraction : m_closestHitFraction;
    }

private:
    Vec3 _way;
    const Among& _among;
    bool _nearestOnly;
    std::vector<Hit>& _hits;
};

struct OverlapHits : btCollisionWorld::ContactResultCallback {
    OverlapHits(const btCollisionObject& asking, const Among& among, std::vector<Hit>& hits)
        : _asking(asking), _among(among), _hits(hits) {
        m_collisionFilterMask = -1;
    }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int partA,
                             const btCollisionObjectWrapper* b, int, int partB) override {
        // Bullet may put the asking object on either side. Its normal points from B to A, so it is
        // turned where needed to point at the asking piece, and the position taken is the one on
        // the collider found.
        bool isFirst = a->getCollisionObject() == &_asking;
        auto& collider =
            SolidThing::Of(*(isFirst ? b : a)->getCollisionObject()).ColliderAt(isFirst ? partB : partA);
        // Near misses are reported too and left out. What stays has a negative distance: -0.02 is
        // an overlap of 2 cm.
        if (point.getDistance() >= 0 || !IsAmong(_among, collider)) return 0;
        btVector3 normal = isFirst ? point.m_normalWorldOnB : -point.m_normalWorldOnB;
        btVector3 at = isFirst ? point.getPositionWorldOnB() : point.getPositionWorldOnA();
        _hits.push_back({collider, FromBullet(at), FromBullet(normal), point.getDistance()});
        return 0;
    }

private:
    const btCollisionObject& _asking;
    const Among& _among;
    std::vector<Hit>& _hits;
};

// Things keep references to its world and step counter, so they must be gone before it is.
class SolidSpace final : public Space {
public:
    SolidSpace() {
        _world.getPairCache()->setOverlapFilterCallback(&_filter);
        // Bullet then refreshes the boxes of active bodies alone, so moving one that rests needs
        // updateSingleAabb, as in Place.
        _world.setForceUpdateAllAabbs(false);
        // It comes as 4 cm, more than the radius of a golf ball.
        _world.getDispatchInfo().m_allowedCcdPenetration = 0.0001f;
        // This is a global of Bullet, shared by all its worlds in the process.
        gDeactivationTime = 0.25f;
        // Heaps stand firmer than with the usual .85, and still calm down.
        _world.getSolverInfo().m_warmstartingFactor = 0.95f;
        // How much of a joint's error a step takes back.
        _world.getSolverInfo().m_erp = 0.6f;
    }

    std::unique_ptr<Thing> Make(const ThingPlan& plan) override {
        return std::make_unique<SolidThing>(_world, _steps, plan);
    }

    std::unique_ptr<Tie> Bind(const TiePlan& plan) override { return MakeSolidTie(_world, plan); }

    void Step(float seconds, int rounds) override {
        _world.getSolverInfo().m_numIterations = rounds;
        // With no substeps allowed, Bullet makes one step of this length instead of splitting it;
        // a length of 0 simulates nothing.
        _world.stepSimulation(seconds, 0, seconds);
        // Counting afterwards makes HasMoved hold through the step that follows a move: a door led
        // at count 7 counts as moved until this makes it 8.
        ++_steps;
    }

    void ListTouching(std::vector<Touching>& touching) override {
        for (int i = 0; i < _dispatcher.getNumManifolds(); ++i) {
            auto& manifold = *_dispatcher.getManifoldByIndexInternal(i);
            auto &a = First(manifold), &b = Second(manifold);
            bool trigger = a.IsTrigger() || b.IsTrigger();
            for (int k = 0; k < manifold.getNumContacts(); ++k) {
                auto& point = manifold.getContactPoint(k);
                bool overlaps = point.getDistance() < 0;
                if (trigger && !overlaps) continue;
                auto &first = a.ColliderAt(point.m_index0), &second = b.ColliderAt(point.m_index1);
                // Contacts are gathered while the same two colliders follow each other, so a run
                // of P, P, Q, P gives three entries and a pair can be listed twice.
                if (touching.empty() || touching.back().a != &first || touching.back().b != &second)
                    touching.push_back({.a = &first, .b = &second, .firm = false});
                auto& pair = touching.back();
                pair.firm |= overlaps || point.getAppliedImpulse() > 0;
                if (pair.pointCount < int(pair.points.size()))
                    pair.points[std::size_t(pair.pointCount++)] = {FromBullet(point.getPositionWorldOnB()),
                                                                   FromBullet(point.m_normalWorldOnB)};
            }
        }
    }

    void Ray(Vec3 from, Vec3 way, const Among& among, bool nearestOnly, std::vector<Hit>& hits) override {
        RayHits found(from, way, among, nearestOnly, hits);
        _world.rayTest(ToBullet(from), ToBullet(from + way), found);
    }

    void Sweep(const Piece& piece, const Pose& pose, Vec3 way, const Among& among, bool nearestOnly,
               std::vector<Hit>& hits) override {
        // Without a free body's margin, a hull keeps its sharp corners. The cast below holds for
        // convex forms, so a mesh must not be swept.
        SolidForm form(piece, false);
        btTransform from = ToBullet(pose * form.pose), to = from;
        to.setOrigin(from.getOrigin() + ToBullet(way));
        SweepHits found(way, among, nearestOnly, hits);
        _world.convexSweepTest(static_cast<btConvexShape*>(form.shape.get()), from, to, found);
    }

    void Overlap(const Piece& piece, const Pose& pose, const Among& among, std::vector<Hit>& hits) override {
        SolidForm form(piece, false);
        btCollisionObject asking;
        asking.setCollisionShape(form.shape.get());
        asking.setWorldTransform(ToBullet(pose * form.pose));
        OverlapHits found(asking, among, hits);
        _world.contactTest(&asking, found);
    }

    Vec3 Nearest(const Piece& piece, const Pose& pose, Vec3 to) override;

private:
    btDefaultCollisionConfiguration _configuration;
    Dispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    PairFilter _filter;
    int _steps = 0;
    // The world is built last and destroyed first, since it holds pointers to the members above.
    Bullet _world{&_dispatcher, &_broadphase, &_solver, &_configuration};
};

Vec3 NearestOnTriangle(Vec3 a, Vec3 b, Vec3 c, Vec3 p) {
    auto onSide = [&](Vec3 from, Vec3 to) {
        Vec3 side = to - from;
        // Clamping keeps the point between the ends: on a side from 0 to 4 along x, a p at x = 5
        // gives 20 / 16 = 1.25, cut to 1, thus the end at 4. The least divisor avoids 0 / 0 when
        // both ends coincide.
        return from + side * glm::clamp(glm::dot(p - from, side) / std::max(glm::dot(side, side), 1e-12f),
                                        0.0f, 1.0f);
    };
    Vec3 normal = glm::cross(b - a, c - a);
    auto isInside = [&](Vec3 from, Vec3 to) {
        return glm::dot(glm::cross(to - from, p - from), normal) >= 0;
    };
    // The normal isn't of unit length, hence the division by its square. Corners (0, 0, 0), (2, 0,
    // 0) and (0, 2, 0) give (0, 0, 4); p = (0.5, 0.5, 3) then gives 12 / 16 and lands on (0.5,
    // 0.5, 0). A triangle without area has no normal and is left to its sides.
    if (normal != Vec3(0) && isInside(a, b) && isInside(b, c) && isInside(c, a))
        return p - normal * (glm::dot(p - a, normal) / glm::dot(normal, normal));
    std::array sides{onSide(a, b), onSide(b, c), onSide(c, a)};
    return *std::min_element(sides.begin(), sides.end(),
                             [&](Vec3 s, Vec3 t) { return glm::distance(s, p) < glm::distance(t, p); });
}

Vec3 SolidSpace::Nearest(const Piece& piece, const Pose& pose, Vec3 to) {
    if (piece.form == Piece::Mesh) {
        Pose at = pose * piece.pose;
        // The first point is the one to beat; at(0) throws on a mesh without points.
        Vec3 local = at.ToLocal(to), nearest = piece.points.at(0);
        for (std::size_t i = 0; i + 2 < piece.triangles.size(); i += 3) {
            Vec3 point =
                NearestOnTriangle(piece.points[piece.triangles[i]], piece.points[piece.triangles[i + 1]],
                                  piece.points[piece.triangles[i + 2]], local);
            if (glm::distance(point, local) < glm::distance(nearest, local)) nearest = point;
        }
        return at.ToWorld(nearest);
    }
    SolidForm form(piece, false);
    btSphereShape point(0);
    btVoronoiSimplexSolver simplex;
    btGjkEpaPenetrationDepthSolver depth;
    btGjkPairDetector detector(static_cast<btConvexShape*>(form.shape.get()), &point, &simplex, &depth);
    btGjkPairDetector::ClosestPointInput input;
    input.m_transformA = ToBullet(pose * form.pose);
    input.m_transformB = btTransform(btQuaternion::getIdentity(), ToBullet(to));
    btPointCollector found;
    detector.getClosestPoints(input, found, nullptr);
    // A point inside the piece or on its surface is its own answer, and so is one for which Bullet
    // finds no result.
    if (!found.m_hasResult || found.m_distance <= 0) return to;
    // The point found lies on the ball of radius 0, and the normal leads from there to the piece:
    // from x = 5, a normal of -1 and a distance of 4 come to x = 1.
    return FromBullet(found.m_pointInWorld + found.m_normalOnBInWorld * found.m_distance);
}

}

std::unique_ptr<Space> MakeSolidSpace() { return std::make_unique<SolidSpace>(); }

}
