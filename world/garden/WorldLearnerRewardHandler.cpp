/*
 * Reads the code of a rewarded item from the preferences, switches the garden to build mode and
 * focuses the inventory on that item.
 */
#include "world/garden/WorldLearnerRewardHandler.h"

#include "engine/storage/Preferences.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/PointerOverDetector.h"
#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

void WorldLearnerRewardHandler::HandlePlayerReward(const std::string& rewardedItemKey) {
    auto& preferences = Preferences::Now();
    if (!preferences.Has(rewardedItemKey)) return;
    auto code = preferences.GetText(rewardedItemKey);
    // Deleted before the item is looked up, so a reward is handled once and an unknown code
    // doesn't come back next time.
    preferences.Delete(rewardedItemKey);
    auto garden = GardenSingleton::Instance();
    auto asset = garden->itemsCollection->GetItem(code);
    if (!asset) return;
    garden->cameraRig->SwitchToBuildMode({this, [garden, asset] { garden->inventoryManager->FocusOnItem(asset); }}, false);
}

REGISTER_TYPE(PointerOverDetector)
REGISTER_TYPE(WorldLearnerRewardHandler)

}
