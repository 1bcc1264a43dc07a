#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/records/WorldRecords.h"
#include "world/garden/GardenSceneItem.h"

namespace Kelvex::Games::Garden {

/// One thing in the list: pulled sideways out of it, it stands in the garden.
class InventoryItem : public Component,
                      public IPointerBeginDrag,
                      public IPointerDrag,
                      public IPointerEndDrag,
                      public IDragChooser {
public:
    void Show(const AssetRef<InventoryItemAsset>& asset, int amount);
    /// The list scrolls up and down.
    bool WantsDrag(const PointerEvent& event) const override;
    void OnPointerBeginDrag(PointerEvent& event) override;
    void OnPointerDrag(PointerEvent& event) override;
    void OnPointerEndDrag(PointerEvent& event) override;
    void OnDisabled() override;

private:
    Ref<Image> iconImage;
    Ref<Text> amountText;
    AssetRef<InventoryItemAsset> _asset;
    Ref<GardenSceneItem> _model;
    std::optional<int> _pointer;
    DESCRIBE(InventoryItem, (Component), iconImage, amountText)
};

/// What the child owns and has not put down yet.
class InventoryManager : public Component {
public:
    void SetItems(const std::vector<InventoryItemModel>& models);
    void AddItem(const AssetRef<InventoryItemAsset>& asset);
    void RemoveItem(const AssetRef<InventoryItemAsset>& asset);
    const ItemsCollection& Catalogue() const { return *itemsCollection; }

private:
    void ShowList();
    AssetRef<ItemsCollection> itemsCollection;
    Ref<InventoryItem> itemTemplate;
    Ref<SceneObject> parent;
    std::map<std::string, int> _amounts;
    DESCRIBE(InventoryManager, (Component), itemsCollection, itemTemplate, parent)
};

}
