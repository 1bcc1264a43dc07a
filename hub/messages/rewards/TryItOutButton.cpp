#include "hub/messages/rewards/TryItOutButton.h"

#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "hub/messages/MessagesController.h"
#include "hub/shell/LearningSummaryController.h"

namespace Kelvex::Vovez::Messages {

using Core::RewardArea;

void TryItOutButton::OnCreated() {
    if (!messagesController) messagesController = World::Now().Find<MessagesController>(Also::Inactive);
    if (!button) button = Object().Find<Button>();
    button->onClick.Add({this, &TryItOutButton::Click});
}

void TryItOutButton::SetRewardArea(Core::RewardArea area) {
    _rewardArea = area;
    auto& set = area == RewardArea::Garden ? gardenSet : area == RewardArea::House ? houseSet : avatarSet;
    auto& label = area == RewardArea::House    ? tryItOutLabel_House
                  : area == RewardArea::Avatar ? tryItOutLabel_Avatar
                                               : tryItOutLabel_Garden;
    tryItOutBackgroundImage->SetColour(set.color);
    tryItOutIconImage->SetSprite(set.sprite);
    auto name = set.displayName.Text();
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
    tryItOutText->SetText(::Utils::SafeString::Format(label, name));
}

void TryItOutButton::Click() {
    if (messagesController) messagesController->MarkLearnerRewardEarnedAsSeen();
    // Whichever place opens looks for it.
    Preferences::Now().SetText("LearnerRewardCode", LearnerRewardCode);
    if (!learningSummaryController)
        learningSummaryController = World::Now().Find<LearningSummaryController>(Also::Inactive);
    if (!learningSummaryController) return;
    switch (_rewardArea) {
        case RewardArea::Garden: return learningSummaryController->LoadGarden();
        case RewardArea::House: return learningSummaryController->LoadHouse();
        case RewardArea::Avatar: return learningSummaryController->LoadAvatar();
    }
}

REGISTER_TYPE(TryItOutButtonSet)
REGISTER_TYPE(TryItOutButton)

}
