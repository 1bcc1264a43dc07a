#include "world/inventory/InventoryItem.h"

#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

void InventoryItem::SetAsset(const AssetRef<InventoryItemAsset>& asset) {
    _asset = asset;
    Object().SetName("Mine " + asset->name);
    iconImage->SetSprite(asset->icon);
}

void InventoryItem::SetAmount(int amount) {
    _amount = amount;
    amountText->SetText(_asset->IsWallpaper() ? "" : std::to_string(amount));
    amountTextParent->SetActive(amount > 1 && !_asset->IsWallpaper());
}

bool InventoryItem::WantsDrag(const PointerEvent& event) const {
    auto way = event.UnitsFromPress();
    return std::abs(way.x) >= std::abs(way.y) * .5f;
}

void InventoryItem::OnPointerBeginDrag(PointerEvent& event) {
    if (event.CanPress() && !_pointer && _amount > 0) _pointer = event.pointer;
}

void InventoryItem::OnPointerDrag(PointerEvent& event) {
    if (_pointer != event.pointer || _asset->IsWallpaper()) return;
    auto place = GardenSingleton::Instance()->TakesBack(event.position)
                     ? std::nullopt
                     : GardenSceneItem::FindPlace(*_asset, event.position, _model ? &_model->Object() : nullptr);
    if (place && !_model) {
        _model = GardenItemFactory::CreateItem(_asset);
        _model->SwitchToPlacingMode();
    }
    if (_model && !(place && _model->MoveTo(*place))) Destroy(_model->Object()), _model = nullptr;
}

void InventoryItem::OnPointerEndDrag(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    OnPointerDrag(event);
    _pointer.reset();
    auto model = std::exchange(_model, nullptr);
    if (!model) return;
    auto place = model->FindPlace(event.position);
    if (!place || !model->CanPlace()) return Destroy(model->Object());
    model->PutDownOn(*place);
    model->SwitchToSceneItemMode();
    auto garden = GardenSingleton::Instance();
    garden->inventoryManager->RemoveItem(_asset);
    garden->spaceStorageService->PlaceItems(_asset->name);
    model->PlayDropReaction();
}

void InventoryItem::OnDisabled() {
    if (_model) Destroy(_model->Object());
}

REGISTER_TYPE(InventoryItem)

}
