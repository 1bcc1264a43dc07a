#pragma once
#include "engine/describe/Type.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

class BotDropPointController;
class ItemController;
class ItemsSpawner;
class LanesController;
class StorageController;

/// The computer's player: every few seconds it gets a thing without having to answer for it.
class TowerDefenseBotController : public Component {
public:
    void InitBot(int botIndex, LanesController& lanes, StorageController& storage, ItemsSpawner& spawner);
    void Play();
    /// After its current wait.
    void Stop() { mUseBrain = false; }
    void UpdateItemsOnLane(const ItemController& item);

private:
    /// Before its first move, in seconds.
    static constexpr float HEAD_START = 10;
    Routine PlayRounds();
    void FindSlots();
    void DropItem();
    Routine StoreItem();

    /// Every so manieth thing goes into its basket.
    int m_RoundToStoreItem = 5;
    /// Seconds between two rounds.
    float m_SpawnCoolDown = 2;

    Ref<StorageController> mStorage;
    Ref<ItemsSpawner> mSpawner;
    Ref<LanesController> mLanesController;
    Ref<ItemController> mCurrentItem;
    int mBotIndex = 0, mRounds = 0;
    bool mUseBrain = false;
    /// The last one of its lane comes first.
    std::vector<Ref<BotDropPointController>> mDropSlots;
    DESCRIBE(TowerDefenseBotController, (Component), m_RoundToStoreItem, m_SpawnCoolDown)
};

}
