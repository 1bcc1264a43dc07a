#pragma once
#include "games/towerdefense/items/ItemController.h"

namespace Kelvex::Games::TowerDefense {

/// Brings things: one for each right answer, and the computer's.
class ItemsSpawner : public Component {
public:
    void Initialize(int localPlayer);
    ItemController& SpawnItem();
    /// One of the computer's, at its parent's place.
    ItemController& SpawnItemAtPoint(ItemType type, int player, SceneObject& parent);
    ItemType GetRandomItemFroomPool() const;
    const Ref<ItemController>& ItemByType(ItemType type) const;
    SceneObject& GetSpawnPoint(ItemType type) const;
    /// The match is over.
    void Finish();

    /// The rarer, the mightier: for a number from 0 to 99.
    static ItemType TypeFor(int drawn);

private:
    std::vector<Ref<ItemController>> m_Items;
    /// Where each kind waits.
    Ref<SceneObject> m_BallPoint, m_BuildingBlocksPoint, m_GardenGnomePoint, m_HoopPoint, m_SandSpitPoint, m_WaterPistolPoint;

    std::vector<Ref<ItemController>> mItemsSpawned;
    int mLocalPlayer = 0;
    DESCRIBE(ItemsSpawner, (Component), m_Items, m_BallPoint, m_BuildingBlocksPoint, m_GardenGnomePoint, m_HoopPoint,
             m_SandSpitPoint, m_WaterPistolPoint)
};

}
