#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "world/garden/GardenSceneItem.h"

namespace Kelvex::Games::Garden {

class HouseWall;

/// One thing in the list. Up and down the finger scrolls; pulled out to the right, its picture follows the finger and
/// becomes the thing itself wherever that may stand. Wallpapers show themselves on the wall below.
class InventoryItem : public Component,
                      public IPointerBeginDrag,
                      public IPointerDrag,
                      public IPointerEndDrag {
public:
    /// In units of the interface.
    static constexpr float DRAGGING_THRESHOLD = 50;

    void SetAsset(const AssetRef<InventoryItemAsset>& asset);
    const AssetRef<InventoryItemAsset>& Asset() const { return _asset; }
    int Amount() const { return _amount; }
    void SetAmount(int amount);

    void OnPointerBeginDrag(PointerEvent& event) override;
    void OnPointerDrag(PointerEvent& event) override;
    void OnPointerEndDrag(PointerEvent& event) override;
    /// Back into the list, and nothing has happened.
    void CancelDrag();
    void OnDestroyed() override;

private:
    void StartDraggingThisItem();
    /// The picture, and no thing.
    void ShowIcon();
    void HandleWallpaper(const Hit& hit);
    void UndoWallpaper();
    bool Apply();
    bool PutDown(Vec2 pixel);
    void EndDragging();

    Ref<Image> iconImage;
    Ref<Text> amountText;
    Ref<SceneObject> amountTextParent;
    Ref<Graphic> backgroundImage;
    AssetRef<InventoryItemAsset> _asset;
    int _amount = 0;

    std::optional<int> _pointer;
    float beginDragPositionX = 0;
    bool draggingItem = false;
    Ref<ScrollView> scrollRect;
    /// What is left in the list meanwhile.
    Ref<SceneObject> clone;
    Ref<GardenSceneItem> model;
    Ref<HouseWall> wallpaperWallToChange;
    AssetRef<Material> originalWallpaperMat;
    DESCRIBE(InventoryItem, (Component), iconImage, amountText, amountTextParent, backgroundImage)
};

}
