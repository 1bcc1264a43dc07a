/*
 * Plays for the computer in a single routine, which after a head start either lays an item on the
 * bot's lane or turns one into points each round. InitBot has to come before Play, because the
 * routine uses what it sets. Stop only clears a flag that is read between rounds.
 */
#include "games/towerdefense/TowerDefenseBotController.h"

#include "games/towerdefense/items/ItemsSpawner.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"
#include "games/towerdefense/score/ScoreController.h"
#include "games/towerdefense/score/StorageController.h"

namespace Kelvex::Games::TowerDefense {

void TowerDefenseBotController::InitBot(int botIndex, LanesController& lanes, StorageController& storage, ItemsSpawner& spawner) {
    mBotIndex = botIndex;
    mLanesController = lanes;
    mStorage = storage;
    mSpawner = spawner;
    mDropSlots.clear();
}

void TowerDefenseBotController::Play() {
    mRounds = 1;
    mUseBrain = true;
    StartRoutine(*this, PlayRounds());
}

Routine TowerDefenseBotController::PlayRounds() {
    co_await Seconds(HEAD_START);
    FindSlots();
    for (; mUseBrain; ++mRounds) {
        // With 5, rounds 1 to 4 drop and round 5 stores. The max prevents a division by 0; every
        // round then stores.
        if (mRounds % std::max(1, m_RoundToStoreItem)) DropItem();
        else co_await StoreItem();
        co_await Seconds(m_SpawnCoolDown);
    }
}

void TowerDefenseBotController::FindSlots() {
    auto lane = TowerDefensePlayersInfoHandler::GetRemoteLaneForPlayer(mBotIndex);
    for (int i = lane->PossibleDropPointsCount(); i-- > 0;) mDropSlots.push_back(lane->DropPoint(i).Find<BotDropPointController>());
}

void TowerDefenseBotController::DropItem() {
    auto type = mSpawner->GetRandomItemFroomPool();
    // A slot that already holds items will do as well; if none fits, the round passes without an
    // item.
    auto slot = std::find_if(mDropSlots.begin(), mDropSlots.end(), [](auto& s) { return s->Available() || !s->DroppedItems().empty(); });
    if (slot == mDropSlots.end()) return;
    mCurrentItem = mSpawner->SpawnItemAtPoint(type, mBotIndex, (*slot)->Object());
    mCurrentItem->OnDropOnLane(0);
}

Routine TowerDefenseBotController::StoreItem() {
    mCurrentItem = mSpawner->SpawnItemAtPoint(mSpawner->GetRandomItemFroomPool(), mBotIndex, mStorage->DropPoint());
    ScoreController::UpdateScore(mBotIndex, mCurrentItem->StoragePoints());
    mCurrentItem->SetCanBeDropped(false);
    mCurrentItem->FastHide();
    // PlayRounds waits for this routine, so no other round replaces mCurrentItem meanwhile.
    co_await Seconds(1);
    if (mCurrentItem) Destroy(mCurrentItem->Object());
}

void TowerDefenseBotController::UpdateItemsOnLane(const ItemController& item) {
    for (auto& slot : mDropSlots)
        if (!slot->Available()) slot->RemoveItem(item);
}

REGISTER_TYPE(TowerDefenseBotController)

}
