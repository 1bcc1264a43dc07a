#pragma once
#include "avatars/gifts/GiftingManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kelvex::Vovez::Messages {
using namespace Engine;

class MessagesController;

/// How the button looks for one place.
struct TryItOutButtonSet {
    LocalisedText displayName;
    AssetRef<Sprite> sprite;
    Colour color;
    DESCRIBE(TryItOutButtonSet, (), displayName, sprite, color)
};

/// Takes the learner straight to where a thing just earned can be put up or put on.
class TryItOutButton : public Component {
public:
    std::string LearnerRewardCode;
    Core::RewardArea RewardArea() const { return _rewardArea; }
    void SetRewardArea(Core::RewardArea area);
    void OnCreated() override;

private:
    void Click();

    /// These two are looked for unless set.
    Ref<MessagesController> messagesController;
    Ref<Button> button;
    TryItOutButtonSet gardenSet, houseSet, avatarSet;
    Ref<Graphic> tryItOutBackgroundImage;
    Ref<Image> tryItOutIconImage;
    Ref<Text> tryItOutText;
    /// They get the place's name.
    LocalisedText tryItOutLabel_Avatar{"Vovez/Message_LearnerReward_TryItOut_Avatar", ""},
        tryItOutLabel_Garden{"Vovez/Message_LearnerReward_TryItOut_Garden", ""},
        tryItOutLabel_House{"Vovez/Message_LearnerReward_TryItOut_House", ""};

    Core::RewardArea _rewardArea = Core::RewardArea::Garden;
    DESCRIBE(TryItOutButton, (Component), messagesController, button, gardenSet, houseSet, avatarSet,
             tryItOutBackgroundImage, tryItOutIconImage, tryItOutText, tryItOutLabel_Avatar, tryItOutLabel_Garden,
             tryItOutLabel_House)
};

}
