/*
 * Gives the parts of a garden scene one shared object through which they reach each other, and
 * answers whether a screen point lies over the inventory. The object registers itself on creation,
 * so Instance has nothing to give before that. Loading starts here too, with the inventory ahead
 * of the space.
 */
#include "world/garden/GardenSingleton.h"

#include "engine/base/ProcessWide.h"
#include "engine/input/Input.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenRotationUI.h"
#include "world/garden/PointerOverDetector.h"
#include "world/garden/SpaceStorageService.h"
#include "world/garden/WorldLearnerRewardHandler.h"
#include "world/garden/places/EnvironmentLoader.h"
#include "world/garden/places/HouseWalls.h"
#include "world/garden/players/GardenCamera.h"
#include "world/garden/players/GardenController.h"
#include "world/inventory/InventoryManager.h"
#include "world/items/ThumbnailsRig.h"

namespace Kelvex::Games::Garden {

namespace {
ProcessWide<Ref<GardenSingleton>> instance;
}

Ref<GardenSingleton> GardenSingleton::Instance() { return *instance; }

void GardenSingleton::OnCreated() { *instance = this; }

void GardenSingleton::GetInventoryThenGetSpaceData() {
    // The list itself is not used; its arrival is the signal to go on. The reward handler may be
    // absent, but the inventory manager and the storage service must be set.
    inventoryManager->GetItemsFromWeb({this, [this](const std::vector<InventoryItemModel>&) {
        spaceStorageService->GetSpaceData();
        if (learnerRewardHandler) learnerRewardHandler->HandlePlayerReward();
    }});
}

bool GardenSingleton::IsMouseOverRectTransform(const Ref<Rectangle>& rect) {
    return rect && rect->ContainsScreenPoint(Input::PointerPosition());
}

// An area counts only while it is active in the scene, so a closed inventory panel doesn't swallow
// drops above the spot where it would be. The icon is switched on when a drag begins and off when
// it ends.
bool GardenSingleton::TakesBack(Vec2 pixel) const {
    auto isOver = [&](const Ref<Rectangle>& area) {
        return area && area->Object().IsActiveInScene() && area->ContainsScreenPoint(pixel);
    };
    auto icon = myStuffIconPointerDetector;
    return isOver(inventoryRectTransform) || (icon && isOver(Rectangle::Of(icon->Object())));
}

REGISTER_TYPE(GardenSounds)
REGISTER_TYPE(GardenSingleton)

}
