#pragma once
#include "avatars/look/AvatarVisualiser.h"
#include "hub/messages/rewards/LearnerRewardSpawner.h"
#include "hub/messages/rewards/TryItOutButton.h"
#include "hub/messages/rewards/VovezRewardAnimation.h"
#include "hub/shell/Vovez3DContentManager.h"
#include "online/metrics/MetricsRecords.h"
#include "online/records/HubRecords.h"

namespace Kelvex::Vovez::Messages {
using namespace Engine;

/// What the learner did with a reward.
struct WeeklyRewardInteractionMetricsPayload : ::Common::MetricsPayload {
    bool reward_areas_open = false;
    int week_number = 0;
    std::string reward_type, item_code;
    DESCRIBE(WeeklyRewardInteractionMetricsPayload, (::Common::MetricsPayload), reward_areas_open, week_number, reward_type,
             item_code)
};

/// The week's reward, just earned: a chest rattles and opens, and out jumps a thing, or the learner's own avatar with new
/// clothes on.
class LearnerRewardEarnedMessageDisplay : public Component {
public:
    /// Without a reward it hands over to the next message.
    void ShowForReward(const std::optional<::Synchronisation::RewardResponse>& response);
    void OnCreated() override;
    void OnDisabled() override;

private:
    static constexpr const char* METRICS_EVENT_CATEGORY = "weekly-reward-interaction";

    Routine ShowWorldItem(std::string code);
    Routine ShowAvatarItem(std::string code);
    /// Once the learner's avatar has come.
    void Reveal(const std::optional<Avatar3D::AvatarModel>& received, const AssetRef<Avatar3D::AvatarItemAsset>& item);
    Routine PerformReveal(Avatar3D::AvatarModel model, AssetRef<Avatar3D::AvatarItemAsset> item);
    Ref<Avatar3D::AvatarVisualiser> Visualiser();
    void ShowMysteryItem(const std::string& code);
    /// Between waiting and showing.
    void ShowContent(bool ready);
    void OfferToTry(Core::RewardArea area, const std::string& code);
    void Append(const LocalisedText& suffix, const std::string& itemName);
    void RecordMetric(const char* event) const;

    Ref<SceneObject> content, loadingSpinner;
    Ref<Text> label;
    Ref<Button> continueButton;
    Ref<TryItOutButton> tryItOutButton;
    // These are the scene's own unless set.
    Ref<VovezRewardAnimation> learnerRewardAnimation;
    Ref<LearnerRewardSpawner> learnerRewardSpawner;
    Ref<SceneObject> avatarParent;
    Ref<Vovez3DContentManager> vovez3DContentManager;
    /// What all rewards are greeted with; the other texts come behind it.
    LocalisedText defaultLabel{"Vovez/Message_LearnerReward_Earned", ""},
        LearnerRewardEarned_MysteryItemSuffix{"Vovez/Message_LearnerReward_Earned_MysteryItemSuffix", ""},
        LearnerRewardEarned_AvatarItemSuffix{"Vovez/Message_LearnerReward_Earned_AvatarItemSuffix", ""},
        LearnerRewardEarned_GardenItemSuffix{"Vovez/Message_LearnerReward_Earned_GardenItemSuffix", ""},
        LearnerRewardEarned_HouseItemSuffix{"Vovez/Message_LearnerReward_Earned_HouseItemSuffix", ""};

    Ref<Avatar3D::AvatarVisualiser> _visualiser;
    bool _rewardAreasOpen = true;
    std::optional<::Synchronisation::Reward> rewardItem;
    DESCRIBE(LearnerRewardEarnedMessageDisplay, (Component), content, loadingSpinner, label, continueButton, tryItOutButton,
             learnerRewardAnimation, learnerRewardSpawner, avatarParent, vovez3DContentManager, defaultLabel,
             LearnerRewardEarned_MysteryItemSuffix, LearnerRewardEarned_AvatarItemSuffix, LearnerRewardEarned_GardenItemSuffix,
             LearnerRewardEarned_HouseItemSuffix)
};

}
