/*
 * Writes the garden's present state as data: things as a tree with their poses, walls as a list of
 * codes. Each thing without a parent becomes an entry, and what stands on it is nested below by
 * recursion.
 */
#include "world/garden/GardenSnapshotTaker.h"

#include "engine/object/World.h"
#include "world/garden/GardenSceneItem.h"
#include "world/garden/places/HouseWalls.h"

namespace Kelvex::Games::Garden {

LayoutItem GardenSnapshotTaker::FromSceneItem(const GardenSceneItem& item) {
    Vec3 p = item.Object().Position(), e = item.Object().Euler();
    // The order is position, then angles, the six numbers that CreateItem takes. They are in world
    // space for children too, so an entry needs no parent to be read.
    return {item.Asset->name, {p.x, p.y, p.z, e.x, e.y, e.z}, std::nullopt};
}

void GardenSnapshotTaker::AddChildren(LayoutItem& layoutItem, const GardenSceneItem& item) {
    for (auto& child : item.LiveChildren()) {
        auto written = FromSceneItem(*child);
        AddChildren(written, *child);
        layoutItem.AddChild(std::move(written));
    }
}

ItemLayoutModel GardenSnapshotTaker::GetGardenSnapshot() {
    // A thing that is still squashed by its drop would move what stands on it.
    for (auto& item : GardenItemFactory::Items())
        if (item) item->EndDropReaction();
    ItemLayoutModel layout{.format_version = FORMAT_VERSION};
    for (auto& item : GardenItemFactory::Items()) {
        // Things with a parent are written along with that parent, and would appear twice if taken
        // here as well.
        if (!item || item->Parent || item->IsGettingDestroyed || item->IsNew()) continue;
        // A held thing is written as it stood before. If it was lifted off a table it has no
        // parent now, so it gets an entry of its own at its old world position, with its children.
        if (auto before = item->BeforeDrag()) {
            layout.items.push_back(std::move(*before));
            continue;
        }
        auto written = FromSceneItem(*item);
        AddChildren(written, *item);
        layout.items.push_back(std::move(written));
    }
    return layout;
}

// No holder gives no list at all, which differs from an empty one. A wall without an asset still
// gets an entry, so that positions in the list match those in houseWalls.
std::optional<std::vector<std::string>> GardenSnapshotTaker::GetWallsSnapshot() {
    auto holder = World::Now().Find<HouseWallsHolder>();
    if (!holder) return {};
    std::vector<std::string> codes;
    for (auto& wall : holder->houseWalls) codes.push_back(wall->Asset ? wall->Asset->name : "");
    return codes;
}

}
