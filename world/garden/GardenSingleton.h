#pragma once
#include "core/ui/Cursors.h"
#include "engine/drawing/Material.h"
#include "engine/ui/Rectangle.h"
#include "world/garden/GardenSounds.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Games::Garden {

class EnvironmentLoader;
class GardenCamera;
class GardenCameraRig;
class GardenController;
class GardenRotationUI;
class HouseWallsHolder;
class InventoryManager;
class PointerOverDetector;
class SpaceStorageService;
class ThumbnailsRig;
class WorldLearnerRewardHandler;

/// Where the parts of house and garden find one another:
///
///     GardenSingleton::Instance()->inventoryManager->AddItem(asset);
class GardenSingleton : public Component {
public:
    /// The preference that keeps how the learner likes to see the place: one of the two below.
    static constexpr const char* GARDEN_PERSPECTIVE_KEY = "GardenPerspective";
    enum class GardenPerspective { FirstPerson, ThirdPerson };

    /// That of the open scene; none elsewhere.
    static Ref<GardenSingleton> Instance();

    Ref<InventoryManager> inventoryManager;
    /// Takes things back that are dropped on it.
    Ref<PointerOverDetector> myStuffIconPointerDetector;
    Ref<GardenRotationUI> rotationUI;
    /// The inventory's panel.
    Ref<Rectangle> inventoryRectTransform;
    AssetRef<ItemsCollection> itemsCollection;
    Ref<SpaceStorageService> spaceStorageService;
    Ref<GardenCameraRig> cameraRig;
    Ref<GamesFramework::Utils::CursorController> cursorController;
    Ref<EnvironmentLoader> environmentLoader;
    /// Shows one thing alone.
    Ref<ThumbnailsRig> thumbnailsRig;
    Ref<HouseWallsHolder> houseWallsHolder;
    Ref<WorldLearnerRewardHandler> learnerRewardHandler;
    /// Templates of what is seen for a moment where something was dropped.
    Ref<SceneObject> dropItemTemplate, dropWallpaperTemplate;
    Ref<GardenCamera> gardenCamera;
    Ref<GardenController> gardenController;
    /// How things look while they are moved: where they may stay, and where not. The latter also get a mark.
    AssetRef<Material> wireframeMatGreen, wireframeMatRed;
    Ref<SceneObject> blockedMark;
    /// A wall under a wallpaper that still hangs on a finger.
    AssetRef<Material> wallpaperTempMat;
    Ref<GardenSounds> sounds;

    /// First what the learner owns, then what stands in the open space; a reward that waits is shown after that.
    void GetInventoryThenGetSpaceData();
    static bool IsMouseOverRectTransform(const Ref<Rectangle>& rect);
    /// Whether a thing that is dropped at this pixel is put away.
    bool TakesBack(Vec2 pixel) const;

    void OnCreated() override;

private:
    DESCRIBE(GardenSingleton, (Component), inventoryManager, myStuffIconPointerDetector, rotationUI, inventoryRectTransform,
             itemsCollection, spaceStorageService, cameraRig, cursorController, environmentLoader, thumbnailsRig, houseWallsHolder,
             learnerRewardHandler, dropItemTemplate, dropWallpaperTemplate, gardenCamera, gardenController,
             wireframeMatGreen, wireframeMatRed, blockedMark, wallpaperTempMat, sounds)
};

}
