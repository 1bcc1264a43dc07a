#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "world/garden/GardenSceneItem.h"

namespace Kelvex::Games::Garden {

/// One thing in the list: pulled sideways out of it, it stands in the scene.
class InventoryItem : public Component,
                      public IPointerBeginDrag,
                      public IPointerDrag,
                      public IPointerEndDrag,
                      public IDragChooser {
public:
    void SetAsset(const AssetRef<InventoryItemAsset>& asset);
    const AssetRef<InventoryItemAsset>& Asset() const { return _asset; }
    int Amount() const { return _amount; }
    void SetAmount(int amount);

    /// The list scrolls up and down.
    bool WantsDrag(const PointerEvent& event) const override;
    void OnPointerBeginDrag(PointerEvent& event) override;
    void OnPointerDrag(PointerEvent& event) override;
    void OnPointerEndDrag(PointerEvent& event) override;
    void OnDisabled() override;

private:
    Ref<Image> iconImage;
    Ref<Text> amountText;
    Ref<SceneObject> amountTextParent;
    AssetRef<InventoryItemAsset> _asset;
    int _amount = 0;
    Ref<GardenSceneItem> _model;
    std::optional<int> _pointer;
    DESCRIBE(InventoryItem, (Component), iconImage, amountText, amountTextParent)
};

}
