/*
 * Connects gifting with the world's scenes. When somebody comes to choose a present, the camera
 * goes into build mode and is given the opening of the gift shop as its callback. Separately, a
 * notification asks once at its start how many gifts wait in its own area, and sets its dot by the
 * answer.
 */
#include "world/gifts/WorldGiftingManager.h"

#include "core/collections/EnumUtil.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "online/api/WebAPI.h"
#include "online/records/AchievementRecords.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"

namespace Kelvex::Gifting {

// Inactive objects are searched too, as a shop that is switched off would otherwise not be found
// and no gift shop would open.
void WorldGiftingManager::OnCreated() { shopController = World::Now().Find<Games::Shop::ShopController>(Also::Inactive); }

void WorldGiftingManager::OnContextFound() {
    if (shopController)
        Games::Garden::GardenSingleton::Instance()->cameraRig->SwitchToBuildMode(
            {shopController.Get(), &Games::Shop::ShopController::OpenGiftShop}, false);
}

void GiftsVovezNotification::OnStarted() {
    ::Synchronisation::WebAPI::GetGiftAmounts(
        {this, [this](const Achievements::GiftAmountsResponse& amounts) {
             int waiting = 0;
             switch (rewardArea) {
                 case Core::RewardArea::Garden: waiting = amounts.pending_garden_gifts; break;
                 case Core::RewardArea::House: waiting = amounts.pending_house_gifts; break;
                 case Core::RewardArea::Avatar: waiting = amounts.pending_avatar_gifts; break;
                 // The count stays 0 here, so the dot is hidden.
                 default: Log::Warning("Unexpected rewardArea: " + GamesFramework::Utils::EnumUtil::NameOf(rewardArea));
             }
             dot->SetActive(waiting > 0);
         }},
        {this, [this](int code, const std::string& message) {
             // Without an answer nothing is claimed to be waiting.
             dot->SetActive(false);
             Log::Error("Error getting gifts: (" + std::to_string(code) + ", " + message + ")");
         }});
}

REGISTER_TYPE(WorldGiftingManager)
REGISTER_TYPE(IfGiftingOnStart)
REGISTER_TYPE(GiftsVovezNotification)

}
