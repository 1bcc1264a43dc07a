/*
 * Draws, makes and remembers the things that players get. Initialize must run first, because it
 * offers the prefabs under their object names and SpawnItem asks the network for them by those
 * names. The computer's things are plain copies made here, without that request. Both kinds end up
 * in one list, which Finish walks to hide what is left.
 */
#include "games/towerdefense/items/ItemsSpawner.h"

#include "engine/random/Random.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"

namespace Kelvex::Games::TowerDefense {

// The bounds are inclusive and must rise, since the first match wins. Of 0 to 99, 6 numbers bring
// a gnome, 13 blocks, 16 a pistol, 19 sand, 22 a hoop and the last 24 a ball; 19 is above 18 and
// not above 34, so it is a pistol.
ItemType ItemsSpawner::TypeFor(int drawn) {
    struct Share {
        int upTo;
        ItemType type;
    };
    for (auto [upTo, type] : {Share{5, ItemType::Gnome}, {18, ItemType::BuildingBlocks}, {34, ItemType::WaterPistol}, {53, ItemType::SandSpit}, {75, ItemType::Hoop}})
        if (drawn <= upTo) return type;
    return ItemType::Ball;
}

ItemType ItemsSpawner::GetRandomItemFroomPool() const { return TypeFor(Random::Int(0, 100)); }

void ItemsSpawner::Initialize(int localPlayer) {
    mLocalPlayer = localPlayer;
    mItemsSpawned.clear();
    for (auto& item : m_Items) Network::Client::Now().Shared().Offer(item->Object().Name(), item->Object());
}

const Ref<ItemController>& ItemsSpawner::ItemByType(ItemType type) const {
    for (auto& item : m_Items)
        if (item->Type() == type) return item;
    // A kind without a prefab falls back to the first one; an empty list throws.
    return m_Items.at(0);
}

SceneObject& ItemsSpawner::GetSpawnPoint(ItemType type) const {
    switch (type) {
        case ItemType::Hoop: return *m_HoopPoint;
        case ItemType::SandSpit: return *m_SandSpitPoint;
        case ItemType::Gnome: return *m_GardenGnomePoint;
        case ItemType::BuildingBlocks: return *m_BuildingBlocksPoint;
        case ItemType::WaterPistol: return *m_WaterPistolPoint;
        default: return *m_BallPoint;
    }
}

ItemController& ItemsSpawner::SpawnItem() {
    auto type = GetRandomItemFroomPool();
    auto& point = GetSpawnPoint(type);
    Vec3 at = point.Position();
    // The values hold the player's number first, then the place in the world.
    auto& made = Network::Client::Now().Shared().Make(ItemByType(type)->Object().Name(), at, {mLocalPlayer, at.x, at.y});
    // So it comes along when the screen is turned.
    made.SetParent(&point);
    mItemsSpawned.push_back(made.Find<ItemController>());
    return *mItemsSpawned.back();
}

ItemController& ItemsSpawner::SpawnItemAtPoint(ItemType type, int player, SceneObject& parent) {
    auto& item = Copy(ItemByType(type), &parent);
    item.Object().SetLocalPosition(Vec3(0));
    // The lane is dereferenced unchecked, so the player must have one.
    item.Initialize(*TowerDefensePlayersInfoHandler::GetRemoteLaneForPlayer(player));
    mItemsSpawned.push_back(item);
    return item;
}

void ItemsSpawner::Finish() {
    // Things that were destroyed earlier leave empty entries, which are skipped.
    for (auto& item : mItemsSpawned)
        if (item) item->FastHide();
}

REGISTER_TYPE(ItemsSpawner)

}
