#pragma once
#include "avatars/gifts/GiftingManager.h"
#include "engine/ui/Image.h"
#include "world/shop/ShopController.h"

namespace Kelvex::Gifting {
using namespace Engine;

/// Opens the shop of house or garden at once for whoever came to choose a present.
class WorldGiftingManager : public GiftingManager {
public:
    void OnCreated() override;

protected:
    void OnContextFound() override;

private:
    Ref<Games::Shop::ShopController> shopController;
    DESCRIBE(WorldGiftingManager, (GiftingManager))
};

/// Shows or hides what makes sense only while a present is chosen, or only when not.
class IfGiftingOnStart : public Component {
public:
    Event<> ifGiftingOnStart, ifNotGiftingOnStart;
    void OnStarted() override { GiftingManager::HasGiftingContext() ? ifGiftingOnStart() : ifNotGiftingOnStart(); }
    DESCRIBE(IfGiftingOnStart, (Component), ifGiftingOnStart, ifNotGiftingOnStart)
};

/// The red dot on a way to house, garden or avatar while presents wait there.
class GiftsVovezNotification : public Component {
public:
    void OnStarted() override;

private:
    Core::RewardArea rewardArea = Core::RewardArea::Garden;
    Ref<SceneObject> dot;
    DESCRIBE(GiftsVovezNotification, (Component), rewardArea, dot)
};

}
