/*
 * Turns a just earned reward into a shortcut to the place where it can be used. SetRewardArea
 * dresses the button for that place and remembers it; Click then marks the reward as seen, leaves
 * its code in the preferences and opens the place. LearnerRewardCode has to be set before the
 * click, as it is read only then.
 */
#include "hub/messages/rewards/TryItOutButton.h"

#include "core/text/SafeString.h"
#include "engine/language/Culture.h"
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
    // The place's name is lowered by the rules of the current language because it goes into the
    // middle of a label.
    tryItOutText->SetText(::Utils::SafeString::Format(label, Culture::Current().Lower(set.displayName.Text())));
}

void TryItOutButton::Click() {
    if (messagesController) messagesController->MarkLearnerRewardEarnedAsSeen();
    // Whichever place opens looks for it.
    Preferences::Now().SetText("LearnerRewardCode", LearnerRewardCode);
    LearningSummaryController::Open(_rewardArea);
}

REGISTER_TYPE(TryItOutButtonSet)
REGISTER_TYPE(TryItOutButton)

}
