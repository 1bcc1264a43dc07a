/*
 * Mirrors scene objects in a physics space and carries the results back. Colliders, bodies and
 * joints join and leave; changes only mark them stale, and Follow rebuilds what is stale before a
 * question or a step. A free body and its colliders that aren't triggers share one thing, while
 * each other collider gets its own. Step prepares the bodies, lets the space move them, reads them
 * back and then updates the contacts. BeginSteps must come before a group of steps and EndSteps
 * after it, since EndSteps shows smooth bodies between two poses.
 */
#include "engine/physics/Simulation.h"

#include "engine/base/ProcessWide.h"
#include "engine/input/PointerHooks.h"
#include "engine/physics/Joints.h"
#include "engine/physics/Physics.h"

namespace Engine {

namespace {

struct SolidSimulation : Simulation {
    SolidSimulation() : Simulation(MakeSolidSpace(), false) {}
};
struct FlatSimulation : Simulation {
    FlatSimulation() : Simulation(MakeFlatSpace(), true) {}
};
ProcessWide<SolidSimulation> solid;
ProcessWide<FlatSimulation> flat;

/// Where a collider hangs in the tree, as a number.
std::uint64_t BranchOf(const SceneObject& object) {
    // Mixes the ids from the object up to the root, so that a new parent gives another number: id
    // 5 below id 2 gives 5 * 31 + 2 = 157.
    std::uint64_t branch = 0;
    for (auto* at = &object; at; at = at->Parent().Get()) branch = branch * 31 + std::uint64_t(at->Id());
    return branch;
}

/// How a collider lies in the space of its thing, and how large it is.
Mat4 FitOf(const SceneObject& anchor, const SceneObject& collider) {
    // Only the anchor's position and rotation are taken out, not its scale, so a change of scale
    // shows up in the result just as a shifted child does.
    Pose back = Pose::Of(anchor).Inverse();
    Mat4 matrix = glm::mat4_cast(back.rotation);
    matrix[3] = Vec4(back.position, 1);
    return matrix * collider.WorldMatrix();
}
bool AreAlike(const Mat4& a, const Mat4& b) {
    // The tolerance takes up the rounding that comes from turning and moving the anchor; without
    // it, colliders would be made anew for nothing.
    for (int i = 0; i < 4; ++i)
        if (glm::any(glm::greaterThan(glm::abs(a[i] - b[i]), Vec4(1e-3f)))) return false;
    return true;
}

}

Simulation& Simulation::Of(bool isFlat) { return isFlat ? static_cast<Simulation&>(*flat) : *solid; }

std::vector<Simulation*> Simulation::Running() {
    std::vector<Simulation*> running;
    if (solid.InUse()) running.push_back(&*solid);
    if (flat.InUse()) running.push_back(&*flat);
    return running;
}

Simulation::Simulation(std::unique_ptr<Space> space, bool isFlat) : _space(std::move(space)), _flat(isFlat) {
    Pointers::SetWorldCaster(&FindUnderPointer);
}
/// All goes before the space that it is in.
Simulation::~Simulation() {
    _bonds.clear();
    _things.clear();
}

// Who takes part

void Simulation::Join(Collider& collider) {
    static int lastNumber = 0;
    // The number stays when a collider leaves and joins again, so its place in the order of FindIn
    // stays too.
    if (!collider._number) collider._number = ++lastNumber;
    _colliders.push_back(&collider);
    Refit(collider);
}

void Simulation::Leave(Collider& collider) {
    // Ending the shared thing also marks the other colliders in it stale, so that they are made
    // again without this one.
    Refit(collider);
    std::erase(_colliders, &collider);
    collider._body = nullptr;
    _contacts.End(collider._number);
}

// Drops the thing that the collider is part of and leaves the remaking to the next Rebuild.
void Simulation::Refit(Collider& collider) {
    if (collider._thing) Forget(collider._thing);
    collider._stale = _stale = true;
}

void Simulation::Join(Body& body) {
    _bodies.push_back(&body);
    body._stale = _stale = true;
    body._to = body._from = Pose::Of(body.Object());
    // Colliders on or below the new body may belong to it from now on, so their body has to be
    // looked up again.
    for (auto* collider : _colliders)
        if (&collider->Object() == &body.Object() || collider->Object().IsBelow(body.Object()))
            Refit(*collider);
}

void Simulation::Leave(Body& body) {
    std::erase(_bodies, &body);
    if (body._thing) Forget(body._thing);
    // A body that isn't free has no _thing of its own; its colliders are found by their _body and
    // refitted one by one.
    for (auto* collider : _colliders)
        if (collider->_body == &body) {
            Refit(*collider);
            collider->_body = nullptr;
        }
    body._velocity = body._spin = Vec3(0);
}

void Simulation::Join(Joint& joint) {
    _bonds.push_back({&joint});
    _stale = true;
}

void Simulation::Leave(Joint& joint) {
    // Nothing was erased if the joint had not joined. Otherwise both bodies are woken, because a
    // sleeping one would go on hanging where the joint held it.
    if (!std::erase_if(_bonds, [&](auto& bond) { return bond.joint == &joint; })) return;
    for (auto& body : {joint._own, joint._other})
        if (body) body->Wake();
}

/// Ends a thing; what it was made of is made anew when it is needed next.
void Simulation::Forget(Thing* thing) {
    for (auto* collider : thing->colliders) {
        collider->_thing = nullptr;
        collider->_stale = true;
    }
    if (auto* body = thing->body; body && body->_thing == thing) {
        // Must come before _thing is cleared, since EndBetween compares the object with what that
        // thing has seen.
        EndBetween(*body);
        body->_thing = nullptr;
        body->_stale = true;
    }
    // Drops the tie while both of its things still exist, but keeps the joint, so that Rebuild can
    // bind it again.
    for (auto& bond : _bonds)
        if (bond.one == thing || bond.other == thing) bond = {bond.joint};
    std::erase_if(_things, [&](auto& one) { return one.get() == thing; });
    _stale = true;
}

// Following the objects

void Simulation::Follow() {
    // A change of kind changes how colliders are grouped into things, so both the body and its
    // colliders are made anew.
    for (auto* body : _bodies)
        if (body->kind != body->_madeAs) {
            body->_madeAs = body->kind;
            body->_stale = _stale = true;
            if (body->_thing) Forget(body->_thing);
            for (auto* collider : _colliders)
                if (collider->_body == body) Refit(*collider);
        }
    // Skipped when no object has moved since the last call. The list is walked from its end,
    // because FollowObject may erase the entry it is given, and only entries already visited
    // shift.
    if (_seenMoves != SceneObject::Moves()) {
        // Those that have to be made anew drop out of the list meanwhile.
        for (std::size_t i = _things.size(); i-- > 0;) FollowObject(*_things[i]);
    }
    if (_stale) Rebuild();
    _seenMoves = SceneObject::Moves();
}

void Simulation::FollowObject(Thing& thing) {
    auto& now = thing.anchor->WorldMatrix();
    if (IsRefitted(thing)) {
        Forget(&thing);
    } else if (now != thing.seen) {
        // Noted before the check below, so an unsound pose is tried once and then left alone until
        // the object moves again; the space keeps the last sound place.
        thing.seen = now;
        Pose pose = Pose::Of(*thing.anchor);
        if (!pose.IsSound()) return;
        thing.Place(pose);
        if (thing.body && thing.body->_thing == &thing) {
            // Both ends of the step jump along, so that EndSteps doesn't blend across a move made
            // by code.
            thing.body->_from = thing.body->_to = pose;
            thing.body->_atRest = false;
        }
    }
}

/// Whether its colliders have another size, place or body by now.
bool Simulation::IsRefitted(const Thing& thing) const {
    for (std::size_t i = 0; i < thing.colliders.size(); ++i) {
        auto& object = thing.colliders[i]->Object();
        if (thing.colliders[i]->_branch != BranchOf(object)) return true;
        // A collider on the anchor itself can't differ while the anchor's matrix is unchanged,
        // which saves computing its fit. One on a child can move on its own.
        bool mayDiffer = &object != thing.anchor || thing.anchor->WorldMatrix() != thing.seen;
        if (mayDiffer && !AreAlike(thing.fit[i], FitOf(*thing.anchor, object))) return true;
    }
    return false;
}

void Simulation::Rebuild() {
    // Cleared here and again at the end, because Forget sets it during the loop.
    _stale = false;
    std::unordered_map<Body*, std::vector<Collider*>> parts;
    for (auto* collider : _colliders) {
        if (collider->_stale) {
            collider->_stale = false;
            collider->_branch = BranchOf(collider->Object());
            collider->_body = collider->FindBody().Get();
            // Triggers, colliders without a body and those of bodies that aren't free stand alone.
            // One that belongs to a free body ends that body's thing instead, which marks the body
            // stale for the second loop.
            bool isOwn = collider->trigger || !collider->_body || collider->_body->kind != BodyKind::Free;
            if (isOwn)
                Make(collider->Object(), collider->_body, {collider}, collider->trigger);
            else if (collider->_body->_thing)
                Forget(collider->_body->_thing);
        }
    }
    // Runs after the first loop, when the _body of each collider is up to date.
    for (auto* collider : _colliders)
        if (collider->_body && !collider->trigger) parts[collider->_body].push_back(collider);
    for (auto* body : _bodies) {
        if (!std::exchange(body->_stale, false) || body->kind != BodyKind::Free) continue;
        // Forget may have marked these stale again after the loop above had passed them.
        for (auto* collider : parts[body]) collider->_stale = false;
        Make(body->Object(), body, parts[body], false);
        body->_thing = _things.back().get();
        // Set here so that PrepareBody doesn't take the first gravity for a change and wake a body
        // that starts asleep.
        body->_gravity = Physics::Now().gravity * body->gravity;
        body->Wake();
        // Applies the first time only; a body made anew later stays awake.
        if (!std::exchange(body->_used, true) && body->startsAsleep) body->Rest();
    }
    // A joint whose bodies had no things yet is tried again at each rebuild.
    for (auto& bond : _bonds)
        if (!bond.tie) Bind(bond);
    _stale = false;
}

/// What a joint can hold a body by.
Thing* Simulation::FindThing(const Ref<Body>& body) const {
    if (!body) return nullptr;
    if (body->_thing) return body->_thing;
    // Bodies that aren't free have no _thing, so the first of their things that isn't a trigger
    // serves. Each of those has exactly one collider.
    auto found = std::find_if(_things.begin(), _things.end(), [&](auto& thing) {
        return thing->body == body.Get() && !thing->colliders[0]->IsTrigger();
    });
    return found == _things.end() ? nullptr : found->get();
}

void Simulation::Bind(Bond& bond) {
    auto& joint = *bond.joint;
    bond.one = FindThing(joint._own);
    bond.other = FindThing(joint._other);
    // Without its own thing, or without the other when it isn't tied to a spot, the joint stays
    // unbound until a later rebuild.
    if (!bond.one || (!bond.other && !joint._isToSpot)) return;
    auto* rod = dynamic_cast<Rod*>(&joint);
    auto* hinge = dynamic_cast<Hinge*>(&joint);
    TiePlan plan{.one = bond.one, .other = bond.other, .point = joint.Object().PointToWorld(joint.point)};
    // Without another body, _otherPoint is used as it is, as a place in the world.
    plan.otherPoint =
        joint._other ? joint._other->Object().PointToWorld(joint._otherPoint) : joint._otherPoint;
    if (rod) plan.length = joint._length, plan.slack = rod->slack;
    if (hinge) plan.axis = joint.Object().DirectionToWorld(hinge->axis);
    if (!Pose{plan.point + plan.otherPoint}.IsSound()) return;
    bond.tie = _space->Bind(plan);
    for (auto& body : {joint._own, joint._other})
        if (body) body->Wake();
}

// Gathers the pieces of all the colliders in the space of the anchor, has the space build a thing
// from them, and links thing and colliders both ways.
void Simulation::Make(SceneObject& anchor, Body* body, std::vector<Collider*> colliders, bool trigger) {
    ThingPlan plan{
        .pose = Pose::Of(anchor), .kind = body ? body->kind : BodyKind::Standing, .trigger = trigger};
    if (!plan.pose.IsSound()) plan.pose = {};
    std::vector<Mat4> fit;
    for (auto* collider : colliders) {
        std::vector<Piece> pieces;
        collider->AddPieces(pieces, trigger || plan.kind == BodyKind::Free);
        // Where the collider lies as seen from the anchor: with the anchor at x = 10 and the
        // collider at x = 12, both unturned, that is x = 2.
        Pose inside =
            &collider->Object() == &anchor ? Pose() : plan.pose.Inverse() * Pose::Of(collider->Object());
        for (auto& piece : pieces) {
            piece.pose = inside * piece.pose;
            // A piece with an infinite or NaN extent is left out; the thing is made from the rest.
            Bounds box = BoxAround(piece, {});
            if (Pose{box.centre + box.size}.IsSound()) plan.pieces.emplace_back(collider, std::move(piece));
        }
        fit.push_back(FitOf(anchor, collider->Object()));
    }
    // The list holds pointers, so the address of a thing stays the same while the list grows, and
    // colliders, bodies and bonds can keep it.
    auto& thing = *_things.emplace_back(_space->Make(plan));
    thing.anchor = &anchor;
    thing.body = body;
    thing.colliders = std::move(colliders);
    thing.seen = anchor.WorldMatrix();
    thing.fit = std::move(fit);
    for (auto* collider : thing.colliders) collider->_thing = &thing;
}

// Overlaps each piece and thins the hits to one for each collider. Sorted by number and then
// distance, the deepest comes first and is the one kept: (4, -0.1), (2, -0.3), (4, -0.5) become
// (2, -0.3), (4, -0.5). What doesn't fit in found is cut off and not counted.
int Simulation::FindIn(std::span<const Piece> pieces, const Pose& pose, std::span<Hit> found,
                       const Among& among, const Collider* of) {
    if (!among.layers.bits) return 0;
    std::vector<Hit> hits;
    Follow();
    for (auto& piece : pieces) _space->Overlap(piece, pose, among, hits);
    if (of) std::erase_if(hits, [&](auto& hit) { return !MayMeet(*of, *hit.collider); });
    std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) {
        return std::pair(a.collider->_number, a.distance) < std::pair(b.collider->_number, b.distance);
    });
    auto end =
        std::unique(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.collider == b.collider; });
    auto count = std::min(std::size_t(end - hits.begin()), found.size());
    std::copy_n(hits.begin(), count, found.begin());
    return int(count);
}

// The step

void Simulation::Step(float seconds) {
    // Gives each free body its thing, which PrepareBody and ReadBody use without asking.
    Follow();
    for (auto* body : _bodies) PrepareBody(*body, seconds);
    _space->Step(seconds, Physics::Now().rounds);
    for (auto* body : _bodies) ReadBody(*body);

    _touching.clear();
    _space->ListTouching(_touching);
    // Needs the new _to and the objects in their new places, so it follows ReadBody.
    for (auto* body : _bodies) AddPassed(*body);
    _contacts.Update(_touching);
}

void Simulation::PrepareBody(Body& body, float seconds) {
    if (body.kind != BodyKind::Free) {
        body._velocity = body._spin = body._velocityBefore = Vec3(0);
        if (!body._goal || body.kind == BodyKind::Standing) return;
        Pose here = Pose::Of(body.Object());
        // The speed that the goal stands for: a way of 0.1 in 0.02 seconds gives 5.
        body._velocityBefore = (body._goal->position - here.position) / seconds;
        // Each collider's thing keeps its place relative to the body: with the body at 0, its goal
        // at 3 and a child at 1, the child is led to 4.
        for (auto& thing : _things)
            if (thing->body == &body)
                thing->Lead(*body._goal * (here.Inverse() * Pose::Of(*thing->anchor)), seconds);
        return;
    }
    auto& thing = *body._thing;
    Vec3 gravity = Physics::Now().gravity * body.gravity;
    bool isPulled =
        body.force != Vec3(0) || body.torque != Vec3(0) || std::exchange(body._gravity, gravity) != gravity;
    // A force, a torque, changed gravity or a goal overrules a wish to rest that is still pending.
    if (isPulled || body._goal) body._wakes = true;
    if (body._wakes) thing.SetAwake(*std::exchange(body._wakes, {}));
    // Done before the return for sleeping bodies, so that their _from and _to are equal and
    // EndSteps leaves them alone.
    body._from = body._to;
    body._velocityBefore = body._velocity;
    if (!thing.IsAwake()) return;

    thing.Prepare(body, gravity, seconds);
    Quat axes = body._to.rotation;
    // The force is given in the body's own axes and turned into the world: 10 on a weight of 2 for
    // 0.02 seconds adds 0.1.
    body._velocity += axes * body.force * (seconds / body.Weight());
    body._velocity *= body.moves;
    body._spin += thing.SpinFrom(std::exchange(body._twist, Vec3(0)) + axes * body.torque * seconds);
    for (auto& blow : std::exchange(body._blows, {})) body._spin += thing.SpinFrom(blow.push, blow.at);
    body._spin *= body.turns;
    // highestSpin is in degrees a second, and 0 or less means no limit. At 360 the limit is about
    // 6.28, so a spin of 12.57 is halved.
    float most = glm::radians(body.highestSpin), turning = glm::length(body._spin);
    if (most > 0 && turning > most) body._spin *= most / turning;
    // The sum stands in for a position, so that IsSound can test it; one infinite or NaN part
    // stops the body.
    if (!Pose{body._velocity + body._spin}.IsSound()) body._velocity = body._spin = Vec3(0);
    body._velocityBefore = body._velocity;
    // Setting it would keep a slow one from coming to rest.
    if (body._velocity != thing.Velocity() || body._spin != thing.Spin())
        thing.SetSpeed(body._velocity, body._spin);
    if (body._goal) thing.Lead(*body._goal, seconds);
}

void Simulation::ReadBody(Body& body) {
    // Taken out here, so a goal holds for one step only and must be set again for the next.
    auto goal = std::exchange(body._goal, {});
    if (body.kind != BodyKind::Free) {
        if (goal && body.kind == BodyKind::Moved) {
            body.Object().SetPosition(goal->position);
            body.Object().SetRotation(goal->rotation);
        }
        return;
    }
    // The step in which a body comes to rest is still read, so that its final pose reaches the
    // object; later ones return early.
    bool wasAtRest = std::exchange(body._atRest, !body._thing->IsAwake());
    if (body._atRest) body._velocity = body._spin = Vec3(0);
    if (body._atRest && wasAtRest) return;
    // With a goal, the speed from PrepareBody stays, not the one that the body got from being led
    // there.
    if (!body._atRest && !goal) {
        body._velocity = body._thing->Velocity();
        body._spin = body._thing->Spin();
    }
    Pose pose = body._thing->Where();
    if (!pose.IsSound() || !Pose{body._velocity + body._spin}.IsSound()) {
        // Whatever drove it mad, it stays where it was.
        body._velocity = body._spin = Vec3(0);
        body._thing->SetSpeed(Vec3(0), Vec3(0));
        body._thing->Place(pose = body._from);
    }
    // Box2D can't hold a body on a line: it is put back there.
    Vec3 off = (pose.position - body._from.position) * (Vec3(1) - body.moves);
    if (body.IsFlat() && Vec2(off) != Vec2(0)) {
        pose.position -= off;
        body._thing->Place(pose);
    }
    Show(body, body._to = pose);
}

void Simulation::Show(Body& body, const Pose& pose) {
    auto& object = body.Object();
    if (body.IsFlat()) {
        // The space knows no depth, so a flat object keeps its own z.
        object.SetPosition({Vec2(pose.position), object.Position().z});
    } else {
        object.SetPosition(pose.position);
    }
    object.SetRotation(pose.rotation);
    // Marks the move as the simulation's own; otherwise FollowObject would take it for one made by
    // code and place the body there.
    body._thing->seen = object.WorldMatrix();
}

/// Puts an object that is shown between two steps back to where its body is, unless code has moved it
/// meanwhile.
void Simulation::EndBetween(Body& body) {
    if (std::exchange(body._between, false) && body.Object().WorldMatrix() == body._thing->seen)
        Show(body, body._to);
}

// Steps must start from the true poses, not from those blended for display.
void Simulation::BeginSteps() {
    for (auto* body : _bodies) EndBetween(*body);
}

void Simulation::EndSteps(float part) {
    for (auto* body : _bodies) {
        if (!body->smooth || !body->_thing || body->_from == body->_to) continue;
        // Moved by its hooks meanwhile: that counts.
        if (body->Object().WorldMatrix() != body->_thing->seen) continue;
        body->_between = true;
        // Part 0 shows _from and part 1 shows _to: from x = 1 to x = 2, part 0.25 shows 1.25. The
        // body itself stays at _to.
        Show(*body, {glm::mix(body->_from.position, body->_to.position, part),
                     glm::slerp(body->_from.rotation, body->_to.rotation, part)});
    }
}

void Simulation::AddPassed(Body& body) {
    Vec3 way = body._to.position - body._from.position;
    if (!body._thing || body._atRest || body._thing->colliders.empty()) return;
    /// What moves less than that in a step can't have missed anything of use.
    constexpr float least = 0.05f;
    if (glm::length(way) < least) return;
    std::vector<Hit> hits;
    for (auto* collider : body._thing->colliders) {
        Vec3 size = collider->WorldBounds().size;
        // A collider that moves less than half its smaller side overlaps its last place enough to
        // be caught without a sweep. At 1 by 2, a way of 0.4 is skipped and one of 0.6 is swept.
        if (glm::length(way) < std::min(size.x, size.y) / 2) continue;
        std::vector<Piece> pieces;
        collider->AddPieces(pieces, true);
        // The object is already at the end of the step, so its place relative to _to is carried
        // back to _from.
        Pose start = body._from * (body._to.Inverse() * Pose::Of(collider->Object()));
        for (auto& piece : pieces)
            _space->Sweep(piece, start, way, {.layers = ~0u, .triggers = true}, false, hits);
        // Only triggers are added, since solid things come from ListTouching; the exchange empties
        // the list for the next collider.
        for (auto& hit : std::exchange(hits, {}))
            if (hit.collider->trigger) _touching.push_back({.a = collider, .b = hit.collider.Get()});
    }
}

}
