/*
 * Declares the message that tells the learner what this week's reward is, both in the run of
 * messages and on request. A caller uses Show, and the continue button ends it; the private steps
 * in between run as a routine, because the item collections may still be loading. The scene
 * provides the panels and texts, while the spawner, the content manager and the messages
 * controller are looked up when they are not set.
 */
#pragma once
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "hub/messages/rewards/LearnerRewardSpawner.h"
#include "hub/shell/Vovez3DContentManager.h"
#include "online/records/HubRecords.h"

namespace Kelvex::Vovez::Messages {
using namespace Engine;

class MessagesController;

/// What can be earned this week: told once, and again to whoever asks.
class LearnerRewardReminderMessageDisplay : public Component {
public:
    // The mystery case stands for a reward that has an item code which could not be found.
    enum class LearnerRewardCase { CoinsOnly, ItemAndCoins, MysteryItemAndCoins };

    // An empty reward is allowed and shows coins only. Pass true for again when the learner asked
    // to see it once more.
    void Show(const std::optional<::Synchronisation::Reward>& reward, bool again);
    void ContinueButtonHandler();
    void OnCreated() override;
    void OnDisabled() override;

private:
    Routine DecideCase();
    // Needs _reward to be filled for ItemAndCoins.
    void LayOut(LearnerRewardCase rewardCase);
    void ShowClothing(const AssetRef<Avatar3D::AvatarItemAsset>& item);
    void SetRightText(const std::string& itemName);

    Ref<SceneObject> content, loadingSpinner;
    // These are the scene's own unless set.
    Ref<LearnerRewardSpawner> learnerRewardSpawner;
    Ref<Vovez3DContentManager> vovez3DContentManager;
    Ref<MessagesController> messagesController;
    /// The picture of clothes; both may be missing.
    Ref<SceneObject> avatarItemFrame;
    Ref<Image> avatarItemImage;
    // Exactly one of coinsAndItem and onlyCoins is on once laid out; background goes with
    // onlyCoins. Within onlyCoins the enlarged coins are for the first showing and the regular
    // ones for later.
    Ref<SceneObject> coinsAndItem, onlyCoins, background, learnerBar, regularCoinsGameObject, enlargedCoinsGameObject;
    Ref<Text> continueButtonText, rightText;
    LocalisedText showingForFirstTimeMessage{"Common/LetsGo", ""}, showingAgainMessage{"Common/KeepGoing", ""},
        rewardAndCoinsRightText{"Vovez/Message_LearnerReward_RAC_Reminder_Right", ""},
        coinsOnlyRightText{"Vovez/Message_LearnerReward_CO_Reminder_Right", ""};

    bool showingAgain = false;
    // Kept as a member because it is read again after the wait for a collection.
    std::optional<::Synchronisation::Reward> _reward;
    DESCRIBE(LearnerRewardReminderMessageDisplay, (Component), content, loadingSpinner, learnerRewardSpawner,
             vovez3DContentManager, messagesController, avatarItemFrame, avatarItemImage, coinsAndItem,
             onlyCoins, background, learnerBar, regularCoinsGameObject, enlargedCoinsGameObject, continueButtonText, rightText,
             showingForFirstTimeMessage, showingAgainMessage, rewardAndCoinsRightText, coinsOnlyRightText, ContinueButtonHandler)
};

}
