/*
 * Keeps the simulation of a collider's kind, flat or solid, informed as the collider comes, goes
 * and changes, and answers questions about where it is. The answers come from pieces that the
 * derived kind builds afresh for each question, already in world size, so only the object's pose
 * is still applied to them. The free functions at the end work on pairs and queries: two decide
 * who counts, and the last mixes two materials into one.
 */
#include "engine/physics/Collider.h"

#include "engine/drawing/Renderer.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"

namespace Engine {

// The first call copies the shared material, or makes a plain one, and puts the copy in its place;
// later calls return that copy. It copies again once `material` was exchanged, or when a third
// holder shares the copy, so that a change here shows on no other collider.
Surface& Collider::OwnMaterial() {
    // Two holders, both here: no copy has taken it over meanwhile.
    if (!_ownMaterial || _ownMaterial != material || _ownMaterial.use_count() > 2) {
        _ownMaterial = material ? std::make_shared<Surface>(*material) : std::make_shared<Surface>();
        material = _ownMaterial;
    }
    return *_ownMaterial;
}

void Collider::SetTrigger(bool value) {
    // `exchange` returns the old value, so setting the same value again costs no refit.
    if (std::exchange(trigger, value) != value) Refit();
}

void Collider::OnEnabled() { Simulation::Of(IsFlat()).Join(*this); }
void Collider::OnDisabled() { Simulation::Of(IsFlat()).Leave(*this); }
void Collider::Refit() {
    // One that is not live has not joined yet; it brings its current form along when `OnEnabled`
    // joins it.
    if (IsLive()) Simulation::Of(IsFlat()).Refit(*this);
}

// Starts at its own object and climbs, so the nearest body wins. Bodies that are switched off or
// of the other kind are passed over, and the search goes on above them.
Ref<Body> Collider::FindBody() const {
    for (auto* object = &Object(); object; object = object->Parent().Get())
        for (auto& body : object->FindAll<Body>())
            if (body->IsLive() && body->IsFlat() == IsFlat()) return body;
    return {};
}

// A drawn mesh goes before a picture; with neither it is a unit cube round the origin.
Bounds Collider::ShownBox() const {
    if (auto mesh = Object().Find<MeshRenderer>(); mesh && mesh->DrawnMesh()) return mesh->DrawnMesh()->Box();
    if (auto picture = Object().Find<SpriteRenderer>()) {
        Vec2 extent = picture->Extent(), pivot = picture->sprite ? picture->sprite->pivot : Vec2(0.5f);
        // A standing picture rises from the origin whatever its pivot, and is as deep as it is
        // wide.
        if (picture->stands) return {{0, extent.y / 2, 0}, {extent.x, extent.y, extent.x}};
        // The pivot lies at the origin: an extent of (2, 1) with the pivot (0.5, 0) gives the
        // centre (0, 0.5).
        return {Vec3((0.5f - pivot) * extent, 0), Vec3(extent, 0)};
    }
    return {Vec3(0), Vec3(1)};
}

Bounds Collider::WorldBounds() const {
    std::vector<Piece> pieces;
    AddPieces(pieces, trigger);
    Pose pose = Pose::Of(Object());
    if (pieces.empty()) return {pose.position, Vec3(0)};
    // Starts from the first piece, since an empty box at the origin would stretch the result to
    // there.
    Bounds box = BoxAround(pieces[0], pose);
    for (auto& piece : pieces) box = box.With(BoxAround(piece, pose));
    return box;
}

Vec3 Collider::NearestPoint(Vec3 to) const {
    std::vector<Piece> pieces;
    AddPieces(pieces, trigger);
    Pose pose = Pose::Of(Object());
    // Stays the answer when there are no pieces.
    Vec3 nearest = pose.position;
    float least = std::numeric_limits<float>::max();
    for (auto& piece : pieces) {
        Vec3 point = Simulation::Of(IsFlat()).Ask().Nearest(piece, pose, to);
        if (float distance = glm::distance(point, to); distance < least) least = distance, nearest = point;
    }
    return nearest;
}

int Collider::FindTouching(std::span<Hit> found, const Among& among) const {
    std::vector<Piece> pieces;
    // Asks for convex pieces even when it is no trigger, because only those have an inside.
    AddPieces(pieces, true);
    return Simulation::Of(IsFlat()).FindIn(pieces, Pose::Of(Object()), found, among, this);
}

void Collider::Ignore(const Collider& other, bool ignored) {
    // Erasing first keeps each number in the list at most once. One entry on either side is
    // enough, as `MayMeet` looks into both lists.
    std::erase(_ignored, other._number);
    if (ignored) _ignored.push_back(other._number);
}

bool MayMeet(const Collider& a, const Collider& b) {
    // Parts of one body never meet each other, nor do colliders on one object; two without a body
    // are not taken for one.
    if (&a.Object() == &b.Object() || (a._body && a._body == b._body)) return false;
    // One row is enough, since `Physics::Ignore` writes both. For layers 3 and 5 this reads bit 5
    // of row 3.
    if (Physics::Now().ignored[std::size_t(a.Object().Layer())] >> b.Object().Layer() & 1) return false;
    auto has = [](auto& list, int number) {
        return std::find(list.begin(), list.end(), number) != list.end();
    };
    return !has(a._ignored, b._number) && !has(b._ignored, a._number);
}

bool IsAmong(const Among& among, const Collider& collider) {
    auto& object = collider.Object();
    // `except` leaves out that object and all below it.
    return among.layers.Has(object.Layer()) && (among.triggers || !collider.IsTrigger()) &&
           !(among.except && (&object == among.except || object.IsBelow(*among.except)));
}

// Both values are plain averages. Below the limit, a surface with grip 0.8 and one with friction
// 0.4 and no grip of its own give 0.6.
Rubbing Rub(const Collider& a, const Collider& b, float sliding) {
    /// Slower than this, a thing does not slide yet.
    constexpr float still = 0.02f;
    static const Surface plain;
    auto& one = a.material ? *a.material : plain;
    auto& other = b.material ? *b.material : plain;
    auto friction = [&](const Surface& s) {
        return sliding < still ? s.grip.value_or(s.friction) : s.friction;
    };
    return {(friction(one) + friction(other)) / 2, (one.bounce + other.bounce) / 2};
}

REGISTER_TYPE(Surface)

}
