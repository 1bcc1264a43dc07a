/*
 * Copies each chosen thing, measures it and sets it down left to right in rows that run towards
 * negative z.
 */
#include "world/items/ThingsSheet.h"

#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::Garden {

void ThingsSheet::OnStarted() {
    constexpr float gap = 0.35f;
    float x = -width / 2, z = 0, depth = 0;
    for (auto& item : collection->items) {
        if (!item->look || (!categories.empty() && !std::ranges::count(categories, item->category))) continue;
        auto& shown = Copy(*item->look, &Object());
        shown.TurnInWorld({0, turn, 0});
        // Measured after the turn, since that changes how much room the thing takes along the
        // rows.
        std::optional<Bounds> box;
        for (auto& shape : shown.FindAllBelow<MeshRenderer>()) box = box ? box->With(shape->WorldBounds()) : shape->WorldBounds();
        if (!box) continue;
        Vec3 size = box->size, off = box->centre - shown.Position();
        // With width 26 a row runs from -13 to 13: a thing 3 wide at x 11 would reach 14, so it
        // opens a new row, 0.35 behind the deepest thing of the last.
        if (x + size.x > width / 2) x = -width / 2, z -= depth + gap, depth = 0;
        // What hangs shows its lower edge.
        float up = item->canPlaceOnWall && !item->groundedWallItem ? size.y / 2 - off.y : 0;
        // Subtracting off places the box and not the origin, which may lie anywhere in the shape.
        shown.SetLocalPosition({x + size.x / 2 - off.x, up, z - size.z / 2 - off.z});
        x += size.x + gap;
        depth = std::max(depth, size.z);
    }
}

REGISTER_TYPE(ThingsSheet)

}
