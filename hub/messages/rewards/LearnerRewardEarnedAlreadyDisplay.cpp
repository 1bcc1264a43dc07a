/*
 * Chooses between coins alone and coins with an item, going by the cached latest reward each time
 * it is enabled. World items get their own icon once the collection is there; until then, and for
 * avatar items, the mystery thumbnail stays.
 */
#include "hub/messages/rewards/LearnerRewardEarnedAlreadyDisplay.h"

#include "hub/messages/Dispatchers.h"
#include "hub/messages/rewards/LearnerItemsCollectionLoader.h"

namespace Kelvex::Vovez::LearningSummary {

using Messages::LearnerItemsCollectionLoader;

void LearnerRewardEarnedAlreadyDisplay::OnEnabled() {
    auto& reward = Messages::LearnerRewardReminderDispatcher::CachedLatestReward();
    bool hasItem = reward && !reward->item_code.empty();
    coinsAndItem->SetActive(hasItem);
    onlyCoins->SetActive(!hasItem);
    if (!hasItem) return;
    thumbnailImage->SetSprite(mysteryItemThumbnail);
    if (reward->item_type != ::Synchronisation::ItemType::AvatarItem) StartRoutine(*this, ShowWorldItem(reward->item_code));
}

// Takes the code by value, so it stays valid during the wait even if the cached reward changes.
Routine LearnerRewardEarnedAlreadyDisplay::ShowWorldItem(std::string code) {
    co_await LearnerItemsCollectionLoader::WaitForCollection();
    auto& things = LearnerItemsCollectionLoader::Collection();
    // An unknown code and a missing collection are treated alike.
    if (auto item = things ? things->GetItem(code) : nullptr) thumbnailImage->SetSprite(item->icon);
    else if (vovez3DContentManager) vovez3DContentManager->ShowMysteryItem();
}

void LearnerRewardEarnedAlreadyDisplay::OnDisabled() {
    // Done whether or not the mystery item was shown.
    if (vovez3DContentManager) vovez3DContentManager->HideMysteryItem();
}

REGISTER_TYPE(LearnerRewardEarnedAlreadyDisplay)

}
