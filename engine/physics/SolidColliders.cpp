/*
 * Turns box, sphere, capsule and mesh colliders into the `Piece` values that the physics works
 * with. Setters store a value and then call `Refit`; a size, centre or radius left unset is read
 * from `ShownBox` at the time of asking. `AddPieces` appends to the caller's list and bakes the
 * object's world scale into positions and lengths. Meshes become either one piece of triangles or
 * several hulls, whose unscaled corners are shared through a map keyed by mesh id.
 */
#include "engine/physics/SolidColliders.h"

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Renderer.h"
#include "engine/physics/Pieces.h"

namespace Engine {

namespace {

// Takes absolute values, so that a mirrored object, whose scale is negative, still gives a
// positive length.
float Largest(Vec3 v) { return std::max({std::abs(v.x), std::abs(v.y), std::abs(v.z)}); }

/// Convex pieces are worked out once for each mesh.
ProcessWide<std::unordered_map<int, std::vector<std::vector<Vec3>>>> knownParts;

// The reference holds only until a later call clears the map, so copy from it at once.
const std::vector<std::vector<Vec3>>& KnownPartsOf(const Mesh& mesh) {
    /// Fine enough for what one bumps into.
    constexpr float pixelsAMetre = 70;
    // Clearing has to come before the entry is made, or the returned reference would dangle.
    if (knownParts->size() > 500) knownParts->clear();
    auto [known, isNew] = knownParts->try_emplace(mesh.Id());
    if (isNew)
        known->second = PartsOf(mesh.parts.empty() ? mesh.Data() : BuildShape(mesh.parts, pixelsAMetre));
    return known->second;
}

}

void BoxCollider::SetCentre(Vec3 value) {
    centre = value;
    Refit();
}
void BoxCollider::SetSize(Vec3 value) {
    size = value;
    Refit();
}
void BoxCollider::AddPieces(std::vector<Piece>& pieces, bool) const {
    Vec3 scale = Object().WorldScale();
    // A size of 2 at a scale of -3 gives a half of 3.
    pieces.push_back(
        {.form = Piece::Box, .pose = {Centre() * scale}, .half = glm::abs(Size() * scale) * 0.5f});
}

void SphereCollider::SetCentre(Vec3 value) {
    centre = value;
    Refit();
}
void SphereCollider::SetRadius(float value) {
    radius = value;
    Refit();
}
float SphereCollider::Radius() const { return radius ? *radius : Largest(ShownBox().size) / 2; }
void SphereCollider::AddPieces(std::vector<Piece>& pieces, bool) const {
    Vec3 scale = Object().WorldScale();
    // A ball stays round under uneven scale: radius .5 at scale (1, 2, 1) becomes 1.
    pieces.push_back({.form = Piece::Ball, .pose = {Centre() * scale}, .radius = Radius() * Largest(scale)});
}

void CapsuleCollider::SetCentre(Vec3 value) {
    centre = value;
    Refit();
}
void CapsuleCollider::SetRadius(float value) {
    radius = value;
    Refit();
}
void CapsuleCollider::SetHeight(float value) {
    height = value;
    Refit();
}
float CapsuleCollider::Radius() const {
    Vec3 shown = ShownBox().size;
    return radius ? *radius : std::max(shown.x, shown.z) / 2;
}
void CapsuleCollider::AddPieces(std::vector<Piece>& pieces, bool) const {
    Vec3 scale = Object().WorldScale();
    float wide = Radius() * std::max(std::abs(scale.x), std::abs(scale.z));
    // The length is only the straight part between the round ends: height 1.4 with radius .3
    // leaves .8. One too short for its width gets 0 and is a ball.
    pieces.push_back({.form = Piece::Capsule,
                      .pose = {Centre() * scale},
                      .radius = wide,
                      .length = std::max(Height() * std::abs(scale.y) - 2 * wide, 0.0f)});
}

void MeshCollider::SetMesh(AssetRef<Mesh> value) {
    mesh = std::move(value);
    Refit();
}
void MeshCollider::SetExact(bool value) {
    exact = value;
    Refit();
}
void MeshCollider::AddPieces(std::vector<Piece>& pieces, bool whole) const {
    auto shown = Object().Find<MeshRenderer>();
    // Its own mesh goes before the drawn one; with neither it adds no pieces.
    const Mesh* from = mesh ? mesh.get() : shown ? shown->DrawnMesh() : nullptr;
    if (!from) return;
    Vec3 scale = Object().WorldScale();
    if (exact && !whole) {
        Piece all{.form = Piece::Mesh, .triangles = from->Data().triangles};
        for (auto& corner : from->Data().vertices) all.points.push_back(corner.position * scale);
        if (!all.triangles.empty()) pieces.push_back(std::move(all));
        return;
    }
    for (auto& part : KnownPartsOf(*from)) {
        // The points are copied before scaling, as the shared ones serve objects of other scales
        // too.
        Piece hull{.form = Piece::Hull, .points = part};
        for (Vec3& point : hull.points) point *= scale;
        pieces.push_back(std::move(hull));
    }
}

REGISTER_TYPE(BoxCollider)
REGISTER_TYPE(SphereCollider)
REGISTER_TYPE(CapsuleCollider)
REGISTER_TYPE(MeshCollider)

}
