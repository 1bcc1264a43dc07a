/*
 * Declares the panel for a reward already earned; switching it on is what makes it read the reward
 * and choose its picture.
 */
#pragma once
#include "engine/routines/Routine.h"
#include "engine/ui/Image.h"
#include "hub/shell/Vovez3DContentManager.h"

namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

/// Says that this week's reward is earned already, with its picture.
class LearnerRewardEarnedAlreadyDisplay : public Component {
public:
    void SetActive(bool active) { Object().SetActive(active); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine ShowWorldItem(std::string code);

    Ref<Image> thumbnailImage;
    Ref<Vovez3DContentManager> vovez3DContentManager;
    // Set before the item's icon is looked for, so there is a picture during the wait.
    AssetRef<Sprite> mysteryItemThumbnail;
    // Exactly one of these two is on after `OnEnabled`.
    Ref<SceneObject> coinsAndItem, onlyCoins;
    DESCRIBE(LearnerRewardEarnedAlreadyDisplay, (Component), thumbnailImage, vovez3DContentManager, mysteryItemThumbnail,
             coinsAndItem, onlyCoins, SetActive)
};

}
