/*
 * Shows the weekly reward that can be earned, as coins alone, as an item with coins, or as a
 * mystery item with coins. Show stores the reward and starts DecideCase, which waits for the
 * collection that could hold the item and then hands one of the three cases to LayOut. LayOut sets
 * up the panels, the camera and the item or its picture, and ContinueButtonHandler undoes the 3D
 * part before moving on. The flag showingAgain, set in Show, decides the wording, the camera
 * position and where the continue button leads.
 */
#include "hub/messages/rewards/LearnerRewardReminderMessageDisplay.h"

#include "core/text/SafeString.h"
#include "engine/maths/Colours.h"
#include "engine/object/World.h"
#include "hub/messages/MessagesController.h"
#include "hub/messages/rewards/Clothes.h"
#include "hub/messages/rewards/LearnerItemsCollectionLoader.h"

namespace Kelvex::Vovez::Messages {

using Avatar3D::AvatarItemAsset;
using Avatar3D::AvatarThumbnailsRig;

namespace {
// Clothes and other things live in separate collections, so this decides both where a code is
// looked up and how the item is drawn.
bool IsClothing(const ::Synchronisation::Reward& reward) { return reward.item_type == ::Synchronisation::ItemType::AvatarItem; }
}

void LearnerRewardReminderMessageDisplay::OnCreated() {
    auto& world = World::Now();
    // Inactive objects are searched too, because the spawner's own object is switched off whenever
    // no item is on show.
    if (!learnerRewardSpawner) learnerRewardSpawner = world.Find<LearnerRewardSpawner>(Also::Inactive);
    if (!vovez3DContentManager) vovez3DContentManager = world.Find<Vovez3DContentManager>(Also::Inactive);
    if (!messagesController) messagesController = world.Find<MessagesController>(Also::Inactive);
}

// Can be called again while an earlier call is still waiting. The reward and the flag are stored
// first because DecideCase and LayOut read them from the fields.
void LearnerRewardReminderMessageDisplay::Show(const std::optional<::Synchronisation::Reward>& reward, bool again) {
    showingAgain = again;
    _reward = reward;
    Object().SetActive(true);
    // All three panels stay hidden until the case is known, so nothing of an earlier reward shows
    // beside the spinner.
    for (auto* part : {&content, &coinsAndItem, &onlyCoins}) (*part)->SetActive(false);
    continueButtonText->SetText((again ? showingAgainMessage : showingForFirstTimeMessage).Text() + "!");
    learnerBar->SetActive(again);
    learnerRewardSpawner->ClearSpawnedObjects();
    // A DecideCase still waiting from an earlier call would otherwise lay out a second time when
    // its collection arrives.
    StopRoutines(*this);
    StartRoutine(*this, DecideCase());
}

// Chooses the case. A missing reward or an empty item code means coins only and needs no waiting;
// otherwise the spinner turns until the matching collection is there.
Routine LearnerRewardReminderMessageDisplay::DecideCase() {
    if (!_reward || _reward->item_code.empty()) {
        LayOut(LearnerRewardCase::CoinsOnly);
        co_return;
    }
    loadingSpinner->SetActive(true);
    bool isKnown;
    if (IsClothing(*_reward)) {
        co_await WaitForClothes();
        isKnown = FindClothing(_reward->item_code) != nullptr;
    } else {
        co_await LearnerItemsCollectionLoader::WaitForCollection();
        auto& things = LearnerItemsCollectionLoader::Collection();
        // The collection can still be null after the wait. That counts as unknown, just like a
        // code it doesn't hold, and leads to the mystery item.
        isKnown = things && things->GetItem(_reward->item_code);
    }
    LayOut(isKnown ? LearnerRewardCase::ItemAndCoins : LearnerRewardCase::MysteryItemAndCoins);
}

// Puts everything shared by the cases into a known state first, then switches on what the one case
// needs. ItemAndCoins may only be passed after the code has been found, since the item is used
// below without another check.
void LearnerRewardReminderMessageDisplay::LayOut(LearnerRewardCase rewardCase) {
    bool isCoinsOnly = rewardCase == LearnerRewardCase::CoinsOnly;
    loadingSpinner->SetActive(false);
    content->SetActive(true);
    if (avatarItemFrame) avatarItemFrame->SetActive(false);
    learnerRewardSpawner->Object().SetActive(false);
    onlyCoins->SetActive(isCoinsOnly);
    background->SetActive(isCoinsOnly);
    coinsAndItem->SetActive(!isCoinsOnly);
    vovez3DContentManager->SetCameraPositionAndRotation(showingAgain ? Vovez3DCameraPosition::ShowingRewardAgainCameraPos
                                                                     : Vovez3DCameraPosition::ShowingRewardInitiallyCameraPos);
    if (isCoinsOnly) {
        regularCoinsGameObject->SetActive(showingAgain);
        enlargedCoinsGameObject->SetActive(!showingAgain);
        rightText->SetText(coinsOnlyRightText.Text());
    } else if (rewardCase == LearnerRewardCase::MysteryItemAndCoins) {
        vovez3DContentManager->ShowMysteryItem();
        SetRightText("Mystery Item");
    } else if (IsClothing(*_reward)) {
        ShowClothing(FindClothing(_reward->item_code));
    } else {
        SetRightText(LearnerItemsCollectionLoader::Collection()->GetItem(_reward->item_code)->DisplayName());
        // The spawner was switched off above for all cases, so it has to be on again before it
        // starts the routine that places the item.
        learnerRewardSpawner->Object().SetActive(true);
        learnerRewardSpawner->SpawnReward(_reward->item_code, false);
    }
}

void LearnerRewardReminderMessageDisplay::SetRightText(const std::string& itemName) {
    rightText->SetText(::Utils::SafeString::Format(rewardAndCoinsRightText, itemName));
}

// The name is set at once, so it is there even when the scene has no rig or the picture comes
// late.
void LearnerRewardReminderMessageDisplay::ShowClothing(const AssetRef<AvatarItemAsset>& item) {
    SetRightText(item->DisplayName());
    auto rig = AvatarThumbnailsRig::OfScene();
    if (!rig) return;
    // The reward's own colour wins; an empty one falls back to the item's default at that place.
    // With both empty and a single default colour, the primary takes default 0, while the
    // secondary stays empty because place 1 is past the end.
    auto colour = [&](const std::string& own, std::size_t place) {
        return own.empty() && place < item->defaultColours.size() ? ToHex(item->defaultColours[place]) : own;
    };
    Avatar3D::AvatarItemModelAndAsset wanted{{}, item};
    wanted.model.code = _reward->item_code;
    wanted.model.primary_colour_hex = colour(_reward->primary_colour_hex, 0);
    wanted.model.secondary_colour_hex = colour(_reward->secondary_colour_hex, 1);
    // The frame was hidden in LayOut and comes back only with the picture, so no empty frame is
    // seen. The check inside is needed because either part may be missing.
    rig->GetIsolatedItemThumbnail(wanted, {this, [this](AssetRef<Sprite> picture) {
                                               if (!avatarItemFrame || !avatarItemImage) return;
                                               avatarItemFrame->SetActive(true);
                                               avatarItemImage->SetOn(true);
                                               avatarItemImage->SetSprite(picture);
                                           }},
                                  true);
}

void LearnerRewardReminderMessageDisplay::ContinueButtonHandler() {
    // A tap that lands just as the message comes up is ignored, so a double tap on the message
    // before it doesn't skip this one.
    if (messagesController->IsJustShown()) return;
    learnerRewardSpawner->Object().SetActive(false);
    vovez3DContentManager->HideMysteryItem();
    vovez3DContentManager->SetCameraPositionAndRotation(Vovez3DCameraPosition::DefaultCameraPos);
    // As part of the message queue it passes on to the next message. When asked for again there is
    // no queue to follow, so it closes itself and goes back to the summary.
    if (!showingAgain) return messagesController->ShowNextMessage();
    Object().SetActive(false);
    messagesController->ReturnToLearningSummary();
}

void LearnerRewardReminderMessageDisplay::OnDisabled() { learnerRewardSpawner->ClearSpawnedObjects(); }

REGISTER_TYPE(LearnerRewardReminderMessageDisplay)

}
