/*
 * Carries out `Space` with Box2D, in the x-y plane and with turns about z only. `FlatSpace` owns
 * the world; a `FlatThing` wraps one body and a `FlatTie` one joint, and both take theirs out of
 * the world when they are destroyed, so they must go before the space does. Fixtures carry a
 * pointer to their collider, by which contacts and queries find their way back to it. For a free
 * thing `Prepare` comes before each `Step`, since it applies gravity as a force, and
 * `ListTouching` reads what that step left behind.
 */
#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include "engine/physics/Space.h"

namespace Engine {

namespace {

b2Vec2 ToBox2d(Vec3 v) { return {v.x, v.y}; }
Vec3 FromBox2d(b2Vec2 v, float z = 0) { return {v.x, v.y, z}; }
/// How far it is turned about z.
float AngleOf(Quat rotation) {
    // Follows where the x axis ends up: a quarter turn takes it to (0, 1), which gives half of pi.
    // Results lie between -pi and pi, so differences between two angles have to be wrapped, as
    // `Lead` does.
    Vec3 right = rotation * Vec3(1, 0, 0);
    return std::atan2(right.y, right.x);
}
b2Transform ToBox2d(const Pose& pose) { return {ToBox2d(pose.position), b2Rot(AngleOf(pose.rotation))}; }

// Relies on `Add` having stored the address; the collider must outlive its fixture.
Collider& ColliderOf(b2Fixture& fixture) {
    return *reinterpret_cast<Collider*>(fixture.GetUserData().pointer);
}

/// A piece as Box2D knows it. Corners are where they are, not softened, when it only tells what it touches.
std::unique_ptr<b2Shape> ShapeOf(const Piece& piece, bool sharp) {
    // Radii and half sides are raised to this, while corners closer together than this are merged.
    // Lines and polygons that are too small after that give null, which callers must expect.
    constexpr float thinnest = 0.005f;
    if (piece.form == Piece::Ball) {
        auto circle = std::make_unique<b2CircleShape>();
        circle->m_radius = std::max(piece.radius, thinnest);
        circle->m_p = ToBox2d(piece.pose.position);
        return circle;
    }
    std::vector<b2Vec2> corners;
    // Box2D's chains assert that neighbouring corners lie further apart than its slop of 0.005, so
    // a corner too near the last one kept is dropped.
    for (Vec3 point : piece.points) {
        b2Vec2 corner = ToBox2d(piece.pose.ToWorld(point));
        if (corners.empty() || b2DistanceSquared(corner, corners.back()) > thinnest * thinnest)
            corners.push_back(corner);
    }
    if (piece.form == Piece::Line) {
        if (corners.size() < 2) return nullptr;
        // The last two arguments are the neighbours beyond the ends. They carry on straight: a
        // line from (0, 0) to (1, 0) gets (-1, 0) and (2, 0), so the ends act as if the line went
        // on.
        auto line = std::make_unique<b2ChainShape>();
        line->CreateChain(corners.data(), int(corners.size()), 2 * corners[0] - corners[1],
                          2 * corners.back() - corners[corners.size() - 2]);
        return line;
    }
    auto polygon = std::make_unique<b2PolygonShape>();
    if (piece.form == Piece::Box) {
        polygon->SetAsBox(std::max(piece.half.x, thinnest), std::max(piece.half.y, thinnest),
                          ToBox2d(piece.pose.position), AngleOf(piece.pose.rotation));
    } else {
        // The sum of cross products is the area, negative for clockwise corners, hence the `abs`
        // below. The triangle (0, 0), (1, 0), (0, 1) gives 0.5. Corners almost on one line enclose
        // nothing that Box2D could make a polygon of.
        float area = 0;
        for (std::size_t i = 0; i < corners.size(); ++i)
            area += b2Cross(corners[i], corners[(i + 1) % corners.size()]) / 2;
        if (corners.size() < 3 || std::abs(area) < thinnest * thinnest) return nullptr;
        polygon->Set(corners.data(), int(std::min(corners.size(), std::size_t(b2_maxPolygonVertices))));
    }
    if (sharp) polygon->m_radius = 0;
    return polygon;
}

/// A Box2D body with the pieces of one or more colliders.
class FlatThing final : public Thing {
public:
    FlatThing(b2World& world, const ThingPlan& plan)
        : _world(world), _kind(plan.kind), _trigger(plan.trigger) {
        b2BodyDef definition;
        // A trigger is a free body without weight: others that don't move freely would not be told of it.
        definition.type = IsFree() || _trigger       ? b2_dynamicBody
                          : _kind == BodyKind::Moved ? b2_kinematicBody
                                                     : b2_staticBody;
        definition.allowSleep = !_trigger;
        definition.gravityScale = 0;
        // For pieces around (10, 0) the body's origin goes there, and a piece at (10.5, 0) is
        // stored at (0.5, 0). `Place`, `Lead` and `Where` all account for this shift, so callers
        // only see the pose of the object. It must be known before the body is placed.
        if (IsFree() && !plan.pieces.empty()) {
            Bounds box = BoxAround(plan.pieces[0].second, {});
            for (auto& [_, piece] : plan.pieces) box = box.With(BoxAround(piece, {}));
            _middle = {box.centre.x, box.centre.y, 0};
        }
        definition.position = ToBox2d(plan.pose.ToWorld(_middle));
        definition.angle = AngleOf(plan.pose.rotation);
        _body = world.CreateBody(&definition);
        _body->GetUserData().pointer = reinterpret_cast<std::uintptr_t>(this);
        for (auto& [collider, piece] : plan.pieces) {
            Piece moved = piece;
            moved.pose.position -= _middle;
            Add(*collider, moved);
            if (piece.form != Piece::Line) continue;
            // A line of Box2D holds things back on one side only.
            std::reverse(moved.points.begin(), moved.points.end());
            Add(*collider, moved);
        }
        // Keeps the mass that follows from the fixtures, with a density of 1, as the measure from
        // which `Prepare` scales. `Prepare` divides by it, so for a free thing it must not stay 0.
        _body->GetMassData(&_weight);
        // Without solid colliders it still falls and flies.
        if (IsFree() && _weight.mass <= 0) {
            _weight = {1, {0, 0}, 1};
            _body->SetMassData(&_weight);
        }
    }
    ~FlatThing() override { _world.DestroyBody(_body); }

    // Neighbours are woken before the move, while the contact list still names them; a sleeping
    // body that rested on this one would otherwise stay hanging. What is not free also loses its
    // speed, so that an earlier `Lead` does not carry it on.
    void Place(const Pose& pose) override {
        WakeNeighbours();
        _body->SetTransform(ToBox2d(pose.ToWorld(_middle)), AngleOf(pose.rotation));
        if (!IsFree()) SetSpeed(Vec3(0), Vec3(0));
        _body->SetAwake(true);
    }
    // Sets the speeds with which one step of `seconds`, which must not be 0, covers the whole way.
    // For a free thing it has to come after `Prepare`, which sets the damping and the gravity that
    // are undone here.
    void Lead(const Pose& pose, float seconds) override {
        b2Vec2 way = ToBox2d(pose.ToWorld(_middle)) - _body->GetPosition();
        // Takes the shorter way round: from 3 to -3 radians it turns by about 0.28, not by -6.
        float turn = std::remainder(AngleOf(pose.rotation) - _body->GetAngle(), 2 * b2_pi);
        _body->SetLinearDamping(0);
        _body->SetAngularDamping(0);
        // Its speed is that of its centre of mass, which may go round its origin.
        b2Vec2 middle = _body->GetLocalCenter(), before = _body->GetWorldVector(middle);
        // Adds the path of the centre of mass round the origin. If that centre lies at (1, 0), a
        // quarter turn takes it to (0, 1), which adds (-1, 1).
        way += b2Mul(b2Rot(turn), before) - before;
        // The step adds `seconds * _gravity` to the speed, from the force that `Prepare` applied,
        // so that much is taken off first.
        _body->SetLinearVelocity(1 / seconds * way - seconds * _gravity);
        _body->SetAngularVelocity(turn / seconds);
    }
    // Undoes the shift by `_middle`: a body at (12, 0), unturned, with its middle at (10, 0)
    // belongs to an object at (2, 0). The depth is not kept; z comes back as 0.
    Pose Where() const override {
        Quat rotation = glm::angleAxis(_body->GetAngle(), Vec3(0, 0, 1));
        return {FromBox2d(_body->GetPosition()) - rotation * _middle, rotation};
    }

    void Prepare(const Body& body, Vec3 gravity, float seconds) override {
        float mass = body.Weight();
        if (mass != _body->GetMass()) {
            // Starts from the first weight rather than the present one, so repeated changes don't
            // pile up errors. Inertia grows in step with mass: from mass 2 and inertia 3, a mass
            // of 6 gives 9.
            b2MassData weight = _weight;
            weight.I *= mass / weight.mass;
            weight.mass = mass;
            _body->SetMassData(&weight);
        }
        bool fixed = body.turns.z == 0;
        // `SetFixedRotation` also stops the spin, so it is called only when the setting changes.
        if (fixed != _body->IsFixedRotation()) _body->SetFixedRotation(fixed);
        _body->SetBullet(body.fast);
        // Box2D divides by 1 + seconds · damping.
        auto damping = [&](float lost) {
            // `lost` is the share of speed lost in a second, whatever the length of the steps. For
            // 0.75 and a step of 0.5 this gives (2 - 1) / 0.5 = 2; Box2D then divides by 1 + 0.5 ·
            // 2 = 2, and two such steps leave a quarter. The clamp keeps a loss of 1 from giving
            // infinity.
            return (std::pow(1 - std::clamp(lost, 0.0f, 0.999f), -seconds) - 1) / seconds;
        };
        _body->SetLinearDamping(damping(body.damping));
        _body->SetAngularDamping(damping(body.spinDamping));
        _gravity = ToBox2d(gravity);
        // Box2D forgets forces after a step, so this is needed anew for each. The `true` wakes a
        // body that sleeps.
        _body->ApplyForceToCenter(_body->GetMass() * _gravity, true);
    }
    void SetSpeed(Vec3 velocity, Vec3 spin) override {
        _body->SetLinearVelocity(ToBox2d(velocity));
        _body->SetAngularVelocity(spin.z);
    }
    Vec3 Velocity() const override { return FromBox2d(_body->GetLinearVelocity()); }
    Vec3 Spin() const override { return {0, 0, _body->GetAngularVelocity()}; }
    Vec3 SpinFrom(Vec3 push, Vec3 at) const override {
        // The twist is taken about the centre of mass: a push of (0, 2) applied 3 to the right of
        // it gives 6.
        return SpinFrom(Vec3(0, 0, b2Cross(ToBox2d(at) - _body->GetWorldCenter(), ToBox2d(push))));
    }
    Vec3 SpinFrom(Vec3 twist) const override {
        // `GetInertia` is about the body's origin, so the share of the centre's offset is taken
        // off: inertia 5, mass 2 and an offset of 1 leave 3. A body that can't turn has nothing
        // left and gets no spin.
        float inertia = _body->GetInertia() - _body->GetMass() * _body->GetLocalCenter().LengthSquared();
        return {0, 0, inertia > 0 ? twist.z / inertia : 0};
    }
    bool IsAwake() const override { return _body->IsAwake(); }
    void SetAwake(bool awake) override { _body->SetAwake(awake); }

    b2Body& Box2dBody() const { return *_body; }

private:
    void Add(Collider& collider, const Piece& piece) {
        auto shape = ShapeOf(piece, _trigger);
        if (!shape) return;
        b2FixtureDef fixture;
        fixture.shape = shape.get();
        fixture.density = 1;
        fixture.isSensor = _trigger;
        fixture.userData.pointer = reinterpret_cast<std::uintptr_t>(&collider);
        // Box2D copies the shape, so the local one may go afterwards.
        _body->CreateFixture(&fixture);
    }
    bool IsFree() const { return _kind == BodyKind::Free && !_trigger; }
    void WakeNeighbours() {
        for (auto* edge = _body->GetContactList(); edge && !_trigger; edge = edge->next)
            edge->other->SetAwake(true);
    }

    b2World& _world;
    b2Body* _body;
    BodyKind _kind;
    bool _trigger;
    /// Box2D loses its grip on small things that lie far from their body's origin, so that is put in their
    /// middle.
    Vec3 _middle{0};
    // As first worked out for the fixtures; it is not updated when `Prepare` changes the body's
    // mass.
    b2MassData _weight;
    // What `Prepare` applied last; it stays zero for things that are never prepared.
    b2Vec2 _gravity{0, 0};
};

struct FlatTie final : Tie {
    FlatTie(b2World& w, const b2JointDef& definition) : world(w), joint(w.CreateJoint(&definition)) {}
    // Destroying a body destroys its joints with it, so a tie must go before the things it holds.
    ~FlatTie() override { world.DestroyJoint(joint); }
    b2World& world;
    b2Joint* joint;
};

class FlatSpace final : public Space, b2ContactListener, b2ContactFilter {
public:
    FlatSpace() {
        _world.SetContactListener(this);
        _world.SetContactFilter(this);
    }

    std::unique_ptr<Thing> Make(const ThingPlan& plan) override {
        return std::make_unique<FlatThing>(_world, plan);
    }

    std::unique_ptr<Tie> Bind(const TiePlan& plan) override {
        // A body definition is static and at the origin by default, so points local to this one
        // are points in the world.
        if (!_spot) {
            b2BodyDef standing;
            _spot = _world.CreateBody(&standing);
        }
        auto& one = static_cast<FlatThing*>(plan.one)->Box2dBody();
        auto& other = plan.other ? static_cast<FlatThing*>(plan.other)->Box2dBody() : *_spot;
        auto tie = [&](auto definition) {
            definition.bodyA = &one;
            definition.bodyB = &other;
            // Anchors are worked out from where the bodies are now, so both things must already be
            // in place. Box2D lets tied bodies pass through each other unless the definition says
            // otherwise.
            definition.localAnchorA = one.GetLocalPoint(ToBox2d(plan.point));
            definition.localAnchorB = other.GetLocalPoint(ToBox2d(plan.otherPoint));
            return std::make_unique<FlatTie>(_world, definition);
        };
        if (!plan.length) return tie(b2RevoluteJointDef());
        b2DistanceJointDef rod;
        rod.length = rod.maxLength = *plan.length;
        // A slack rod of 2 works like a rope, with any distance from 0 to 2; a stiff one has 2 as
        // both limits.
        rod.minLength = plan.slack ? 0 : *plan.length;
        return tie(rod);
    }

    void Step(float seconds, int rounds) override {
        // `BeginContact` fills this during the step, so it must be emptied before and not after.
        _brief.clear();
        // Positions get a third of the rounds, but at least 3: 8 rounds give 3, and 12 give 4.
        _world.Step(seconds, rounds, std::max(3, rounds / 3));
    }

    void ListTouching(std::vector<Touching>& touching) override {
        for (auto* contact = _world.GetContactList(); contact; contact = contact->GetNext())
            if (contact->IsTouching()) touching.push_back(Read(*contact));
        // Brief contacts are compared only with what was listed up to here. One that began in this
        // step and still touches is therefore not added again, while two brief ones of the same
        // pair may both be.
        auto listed = touching.size();
        for (auto& brief : _brief)
            if (std::none_of(touching.begin(), touching.begin() + std::ptrdiff_t(listed),
                             [&](auto& pair) { return pair.a == brief.a && pair.b == brief.b; }))
                touching.push_back(brief);
    }

    void Ray(Vec3 from, Vec3 way, const Among& among, bool nearestOnly, std::vector<Hit>& hits) override {
        struct Caster : b2RayCastCallback {
            std::function<float(b2Fixture&, b2Vec2, b2Vec2, float)> found;
            float ReportFixture(b2Fixture* fixture, const b2Vec2& point, const b2Vec2& normal,
                                float part) override {
                return found(*fixture, point, normal, part);
            }
        } caster;
        caster.found = [&](b2Fixture& fixture, b2Vec2 point, b2Vec2 normal, float part) -> float {
            auto& collider = ColliderOf(fixture);
            // Box2D goes by the returned number: -1 passes over the fixture, 1 goes on at full
            // length, and `part` cuts the ray off at this hit, so that only nearer ones can
            // follow.
            if (!IsAmong(among, collider)) return -1;
            AddHit(hits,
                   {collider, FromBox2d(point, from.z), FromBox2d(normal), glm::length(Vec2(way)) * part},
                   nearestOnly);
            return nearestOnly ? part : 1;
        };
        // Box2D asserts that a ray has a length. One that runs along z alone has none here and
        // finds nothing.
        if (Vec2(way) != Vec2(0)) _world.RayCast(&caster, ToBox2d(from), ToBox2d(from + way));
    }

    void Sweep(const Piece& piece, const Pose& pose, Vec3 way, const Among& among, bool nearestOnly,
               std::vector<Hit>& hits) override {
        auto shape = ShapeOf(piece, true);
        if (!shape) return;
        b2ShapeCastInput input;
        input.proxyB.Set(shape.get(), 0);
        input.transformB = ToBox2d(pose);
        input.translationB = ToBox2d(way);
        Bounds box = BoxAround(piece, pose);
        // The box spans the piece both at its start and at its end, so it takes in whatever may
        // lie between.
        ForEachIn(box.With({box.centre + way, box.size}), among, [&](b2Fixture& fixture, int child) {
            input.proxyA.Set(fixture.GetShape(), child);
            input.transformA = fixture.GetBody()->GetTransform();
            b2ShapeCastOutput output;
            if (!b2ShapeCast(&output, &input)) return;
            // What it only brushes, or leaves behind, is not in its way.
            if (b2Dot(output.normal, input.translationB) < 0)
                AddHit(hits,
                       {ColliderOf(fixture), FromBox2d(output.point, pose.position.z),
                        FromBox2d(output.normal), glm::length(Vec2(way)) * output.lambda},
                       nearestOnly);
        });
    }

    void Overlap(const Piece& piece, const Pose& pose, const Among& among, std::vector<Hit>& hits) override {
        auto shape = ShapeOf(piece, true);
        if (!shape) return;
        b2DistanceInput input;
        input.transformB = ToBox2d(pose);
        input.useRadii = true;
        ForEachIn(BoxAround(piece, pose), among, [&](b2Fixture& fixture, int child) {
            for (int own = 0; own < shape->GetChildCount(); ++own) {
                // `Set` also writes the radius, so clearing it has to come afterwards.
                input.proxyA.Set(fixture.GetShape(), child);
                // All but circles have a skin round them that is no part of the thing.
                if (fixture.GetType() != b2Shape::e_circle) input.proxyA.m_radius = 0;
                input.proxyB.Set(shape.get(), own);
                input.transformA = fixture.GetBody()->GetTransform();
                b2SimplexCache cache;
                // Tells `b2Distance` that there is no earlier result to start from; the rest of
                // the cache is not filled in.
                cache.count = 0;
                b2DistanceOutput output;
                b2Distance(&output, &cache, &input);
                // Overlapping shapes have a distance of 0, and the small margin allows for
                // rounding. No depth is worked out: the hits carry a zero normal and distance.
                if (output.distance < 10 * b2_epsilon)
                    hits.push_back(
                        {ColliderOf(fixture), FromBox2d(output.pointA, pose.position.z), Vec3(0), 0});
            }
        });
    }

    Vec3 Nearest(const Piece& piece, const Pose& pose, Vec3 to) override {
        auto shape = ShapeOf(piece, true);
        Vec3 nearest = pose.position;
        if (!shape) return nearest;
        // A circle has a radius of 0 by default, so it stands for the single point `to`.
        b2CircleShape point;
        b2DistanceInput input;
        input.transformA = ToBox2d(pose);
        input.transformB.Set(ToBox2d(to), 0);
        input.proxyB.Set(&point, 0);
        input.useRadii = true;
        float least = std::numeric_limits<float>::max();
        for (int child = 0; child < shape->GetChildCount(); ++child) {
            input.proxyA.Set(shape.get(), child);
            b2SimplexCache cache;
            cache.count = 0;
            b2DistanceOutput output;
            b2Distance(&output, &cache, &input);
            if (output.distance >= least) continue;
            least = output.distance;
            // If the point lies within the piece it is its own nearest point. A piece without a
            // shape gives the position of its pose instead.
            nearest = least > 0 ? FromBox2d(output.pointA, to.z) : to;
        }
        return nearest;
    }

private:
    static Touching Read(b2Contact& contact) {
        Touching touching{.a = &ColliderOf(*contact.GetFixtureA()), .b = &ColliderOf(*contact.GetFixtureB())};
        b2WorldManifold world;
        contact.GetWorldManifold(&world);
        touching.pointCount = contact.GetManifold()->pointCount;
        // Box2D's normal points from A to B, so it is turned round to point to `a`. Sensors have
        // no contact points, so for triggers the loop doesn't run.
        for (int i = 0; i < touching.pointCount; ++i)
            touching.points[std::size_t(i)] = {FromBox2d(world.points[i]), -FromBox2d(world.normal)};
        return touching;
    }

    /// What touches only for a part of the step.
    void BeginContact(b2Contact* contact) override { _brief.push_back(Read(*contact)); }
    void PreSolve(b2Contact* contact, const b2Manifold*) override {
        auto &a = *contact->GetFixtureA(), &b = *contact->GetFixtureB();
        // Box2D enables a contact again each time it updates it, so this has to be decided in
        // every step. It only keeps the two from pushing each other; the contact still counts as
        // touching.
        if (!MayMeet(ColliderOf(a), ColliderOf(b))) return contact->SetEnabled(false);
        b2WorldManifold world;
        contact->GetWorldManifold(&world);
        b2Vec2 speed = a.GetBody()->GetLinearVelocityFromWorldPoint(world.points[0]) -
                       b.GetBody()->GetLinearVelocityFromWorldPoint(world.points[0]);
        // The cross product with the normal leaves the speed along the surface: normal (0, 1) and
        // speed (3, -2) give 3, and the approach of 2 doesn't count. The first contact point
        // stands for all.
        Rubbing rubbing = Rub(ColliderOf(a), ColliderOf(b), std::abs(b2Cross(world.normal, speed)));
        contact->SetFriction(rubbing.friction);
        contact->SetRestitution(rubbing.bounce);
    }
    // Lets every pair through, as `PreSolve` asks `MayMeet` instead; whoever reads the touching
    // pairs must expect ones that may not meet.
    bool ShouldCollide(b2Fixture*, b2Fixture*) override { return true; }

    // Gathers the fixtures first and then calls `action` for each child of those that the question
    // is about. Box2D compares somewhat enlarged boxes, so these are only candidates and `action`
    // must test the real shapes.
    template <class Action>
    void ForEachIn(const Bounds& box, const Among& among, const Action& action) {
        struct Finder : b2QueryCallback {
            std::vector<b2Fixture*> found;
            /// Some come once for each of their parts.
            bool ReportFixture(b2Fixture* fixture) override {
                if (std::ranges::find(found, fixture) == found.end()) found.push_back(fixture);
                return true;
            }
        } finder;
        _world.QueryAABB(&finder, {ToBox2d(box.Min()), ToBox2d(box.Max())});
        for (auto* fixture : finder.found)
            if (IsAmong(among, ColliderOf(*fixture)))
                for (int child = 0; child < fixture->GetShape()->GetChildCount(); ++child)
                    action(*fixture, child);
    }

    // Without gravity of its own, because each thing is given its own by `Prepare`.
    b2World _world{{0, 0}};
    /// What is tied to the spot is tied to this.
    b2Body* _spot = nullptr;
    // Holds copies, since a contact may be gone by the end of the step in which it began.
    std::vector<Touching> _brief;
};

}

std::unique_ptr<Space> MakeFlatSpace() { return std::make_unique<FlatSpace>(); }

}
