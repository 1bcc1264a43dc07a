/*
 * Shows the things that are owned but not placed as a list, and lets one be dragged out into the
 * garden. The manager keeps an amount for each code and builds the entries anew after a change. An
 * entry makes a scene item once its pointer leaves the UI. When it is dropped where it fits, the
 * entry settles it, lowers the amount and then has the storage service send the layout.
 */
#include "world/garden/InventoryManager.h"

#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "world/garden/SpaceStorageService.h"

namespace Kelvex::Games::Garden {

void InventoryItem::Show(const AssetRef<InventoryItemAsset>& asset, int amount) {
    _asset = asset;
    Object().SetName("Mine " + asset->name);
    iconImage->SetSprite(asset->icon);
    amountText->SetText(amount > 1 ? std::to_string(amount) : "");
}

// Sideways movement counts double: 10 units across and 20 up still pull the item out, 10 across
// and 21 up do not.
bool InventoryItem::WantsDrag(const PointerEvent& event) const {
    auto way = event.UnitsFromPress();
    return std::abs(way.x) >= std::abs(way.y) * .5f;
}

void InventoryItem::OnPointerBeginDrag(PointerEvent& event) {
    if (event.CanPress() && !_pointer) _pointer = event.pointer;
}

void InventoryItem::OnPointerDrag(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    bool inGarden = Ui::ElementsAt(event.position).empty();
    if (inGarden && !_model) _model = GardenSceneItem::Create(_asset);
    // Back over the UI, or where MoveTo fails, the model goes; a later drag event over the garden
    // makes a new one.
    if (_model && !(inGarden && _model->MoveTo(event.position))) Destroy(_model->Object()), _model = nullptr;
}

void InventoryItem::OnPointerEndDrag(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    // Runs the drag step once more, so that the model is judged where the pointer was let go.
    OnPointerDrag(event);
    _pointer.reset();
    // Emptied before the list is rebuilt, since OnDisabled destroys whatever _model still holds.
    auto model = std::exchange(_model, nullptr);
    if (!model) return;
    if (!model->HasNoCollisions()) return Destroy(model->Object());
    model->Settle();
    World::Now().Find<InventoryManager>()->RemoveItem(_asset);
    World::Now().Find<SpaceStorageService>()->PlaceItems({_asset->name});
}

void InventoryItem::OnDisabled() {
    if (_model) Destroy(_model->Object());
}

void InventoryManager::SetItems(const std::vector<InventoryItemModel>& models) {
    _amounts.clear();
    // With 3 owned and 1 placed, 2 are left to show; at 0 or below ShowList makes no entry.
    for (auto& model : models) _amounts[model.code] = model.owned - model.placed;
    ShowList();
}

void InventoryManager::AddItem(const AssetRef<InventoryItemAsset>& asset) {
    ++_amounts[asset->name];
    ShowList();
}

void InventoryManager::RemoveItem(const AssetRef<InventoryItemAsset>& asset) {
    --_amounts[asset->name];
    ShowList();
}

void InventoryManager::ShowList() {
    for (int i = 0; i < parent->ChildCount(); ++i) Destroy(parent->Child(i));
    for (auto& [code, amount] : _amounts)
        if (auto asset = itemsCollection->GetItem(code); asset && amount > 0)
            Copy(itemTemplate, parent.Get()).Show(asset, amount);
}

REGISTER_TYPE(InventoryItem)
REGISTER_TYPE(InventoryManager)

}
