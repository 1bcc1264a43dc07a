/*
 * Throws splats from a point in random ways and paints where they land. OnCreated lines up the
 * sets of paint by player index; Paint tries each splat through PlaceOne, which looks for a hit,
 * asks MustStayClean about its surroundings and lets PaintAt hang up the copy. PaintAt also keeps
 * the splats in a ring, so that the oldest paint goes when the ring is full.
 */
#include "games/dozeved/yard/DecalPainter.h"

#include "engine/log/Log.h"
#include "engine/physics/Collider.h"

namespace Kelvex::Games::Dozeved {

void DecalPainter::OnCreated() {
    for (auto& object : AlleyDecalsGameObjects) {
        auto decals = object->Find<AlleyDecals>();
        // An object without decals still takes its place, else the later sets would slip to other
        // player indices.
        _alleyDecals.push_back(decals);
        if (!decals) {
            Log::Error("No AlleyDecals on " + object->Name());
            continue;
        }
        for (auto& [list, complaint] : {std::pair{&decals->LeftWall, "Left wall is null:"}, {&decals->RightWall, "Right wall is null:"},
                                        {&decals->BackWall, "back wall is null:"}, {&decals->Floor, "floor is null:"}})
            if (list->empty()) Log::Error(complaint + object->Name());
    }
    // At least one slot, as the ring's index is taken modulo the size.
    _paintDecals.resize(std::size_t(std::max(PoolSize, 1)));
}

std::vector<Ref<SceneObject>> DecalPainter::Paint(Vec3 location, Vec3 normal, int numObjects, int playerIndex) {
    std::vector<Ref<SceneObject>> painted;
    if (playerIndex < 0 || playerIndex >= int(_alleyDecals.size())) {
        Log::Error("PlayerIndex outside range: " + std::to_string(playerIndex));
        return painted;
    }
    auto& decals = _alleyDecals[std::size_t(playerIndex)];
    if (!decals) return painted;
    for (int i = 0; i < numObjects; ++i)
        if (auto splat = PlaceOne(location, Normalise(normal), *decals)) painted.push_back(splat);
    return painted;
}

Ref<SceneObject> DecalPainter::PlaceOne(Vec3 location, Vec3 normal, const AlleyDecals& decals) {
    for (int attempt = 0; attempt < MaxAttempts; ++attempt) {
        Vec3 way = Random::OnUnitSphere();
        // Into the surface. A contact's normal is never quite straight: what is next to nothing has no side.
        for (int axis = 0; axis < 3; ++axis)
            if (std::abs(normal[axis]) > 0.01f && way[axis] * normal[axis] > 0) way[axis] = -way[axis];
        // Starts half a metre off the surface. On a floor the way (0.6, 0.8, 0) has become (0.6,
        // -0.8, 0), and meets the ground after 0.625 m, 0.375 m to the side.
        auto hit = Solid::Ray(location + normal * 0.5f, way, SplashRange, {.layers = PaintableLayers});
        if (hit && !MustStayClean(*hit)) return PaintAt(*hit, decals);
    }
    // No fit place within MaxAttempts: the splat is left out, and Paint returns fewer than asked.
    return {};
}

bool DecalPainter::MustStayClean(const Hit& hit) const {
    auto& side = hit.Object().Name();
    float radius = side == FLOOR       ? FLOOR_COLLISION_CHECK_RADIUS
                   : side == LEFTWALL  ? LEFT_WALL_COLLISION_CHECK_RADIUS
                   : side == RIGHTWALL ? RIGHT_WALL_COLLISION_CHECK_RADIUS
                                       : BACK_WALL_COLLISION_CHECK_RADIUS;
    std::array<Hit, 32> near;
    int count = Solid::InBall(hit.point, radius, near);
    // Only the first count entries are filled.
    return std::any_of(near.begin(), near.begin() + count,
                       [this](auto& thing) { return std::ranges::find(CollidableTags, thing.Object().Tag()) != CollidableTags.end(); });
}

Ref<SceneObject> DecalPainter::PaintAt(const Hit& hit, const AlleyDecals& decals) {
    auto& side = hit.Object().Name();
    auto* templates = side == FLOOR       ? &decals.Floor
                      : side == LEFTWALL  ? &decals.LeftWall
                      : side == RIGHTWALL ? &decals.RightWall
                      : side == BACKWALL  ? &decals.BackWall
                                          : nullptr;
    if (!templates || templates->empty()) {
        Log::Error("No paint decal " + side);
        return {};
    }
    auto& chosen = *RandomItem(*templates);
    // A little off the surface, so that the two don't flicker through each other.
    auto& splat = Copy(chosen, hit.point + hit.normal * 0.01f, Quat(1, 0, 0, 0), DecalsParent.Get());
    splat.SetName(chosen.Name());
    splat.SetLocalScale(splat.LocalScale() * Random::Float(MinScale, MaxScale));
    // Rises with each splat, so that newer paint covers older.
    for (auto& picture : splat.FindAllBelow<Renderer>()) picture->drawOrder = _drawOrder;
    ++_drawOrder;

    auto& slot = _paintDecals[std::size_t(_currentPoolIndex)];
    // The slot holds the oldest splat once the ring has gone round: with three slots, the fourth
    // splat replaces the first.
    Destroy(slot);
    slot = splat;
    _currentPoolIndex = (_currentPoolIndex + 1) % int(_paintDecals.size());
    return splat;
}

REGISTER_TYPE(AlleyDecals)
REGISTER_TYPE(DecalPainter)

}
