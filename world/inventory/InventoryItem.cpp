/*
 * Lets a thing be dragged from the inventory list into the room. A drag first belongs to the
 * scroll view, and becomes a drag of the item once it is pulled out. From then on either the icon
 * follows the pointer, or a model or a wallpaper preview stands in the room. Letting go hangs the
 * wallpaper, puts the model down or cancels, and each of these ends by having the list made anew.
 */
#include "world/inventory/InventoryItem.h"

#include "engine/log/Log.h"
#include "engine/ui/Canvas.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenRotationUI.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/garden/places/HouseWalls.h"
#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

namespace {

Ref<GardenSingleton> Garden() { return GardenSingleton::Instance(); }

void ShowCursor(GamesFramework::Utils::CursorController::CursorType type) {
    GamesFramework::Utils::CursorController::CurrentCursorType() = type;
}

}

void InventoryItem::SetAsset(const AssetRef<InventoryItemAsset>& asset) {
    _asset = asset;
    Object().SetName("Mine " + asset->name);
    iconImage->SetSprite(asset->icon);
}

// Needs SetAsset first, because it asks the asset whether it is wallpaper. Wallpaper is not
// counted: it shows no number and is not dimmed at 0.
void InventoryItem::SetAmount(int amount) {
    _amount = amount;
    bool counts = !_asset->IsWallpaper();
    amountText->SetText(counts ? std::to_string(amount) : "");
    amountTextParent->SetActive(counts && amount > 1);
    // All of it stands somewhere.
    iconImage->SetOpacity(counts && amount <= 0 ? 0.35f : 1);
}

void InventoryItem::OnPointerBeginDrag(PointerEvent& event) {
    // One pointer at a time: a second finger is ignored until the first has let go.
    if (!event.CanPress() || _pointer) return;
    _pointer = event.pointer;
    beginDragPositionX = event.UnitsFromPress().x;
    draggingItem = false;
    Garden()->rotationUI->Hide();
    scrollRect = Object().FindInParents<ScrollView>();
    if (scrollRect) scrollRect->OnPointerBeginDrag(event);
}

void InventoryItem::OnPointerDrag(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    if (!draggingItem) {
        // To the side, or over the panel's upper edge into the room above it.
        auto panel = Garden()->inventoryRectTransform;
        // Measured from where the drag began, not from the press, and only towards positive x.
        bool isPulledOut = event.UnitsFromPress().x - beginDragPositionX > DRAGGING_THRESHOLD ||
                           (panel && event.position.y > panel->WorldCorners()[1].y);
        // With nothing left the drag goes on scrolling. Wallpaper can be pulled out whatever its
        // amount.
        if (!isPulledOut || (_amount <= 0 && !_asset->IsWallpaper())) {
            if (scrollRect) scrollRect->OnPointerDrag(event);
            return;
        }
        // The scroll view was told of the beginning, so it must hear of the end before the item
        // takes over.
        if (scrollRect) scrollRect->OnPointerEndDrag(event);
        StartDraggingThisItem();
    }
    if (auto canvas = Rectangle::Of(Object())->OnCanvas())
        if (auto* whole = Rectangle::Of(canvas->Object()))
            if (auto at = whole->PointFromScreen(event.position)) Object().SetLocalPosition({*at, 0});

    // No place is looked for outside build mode, or where the item would be taken back; then the
    // icon returns.
    auto place = !Garden()->cameraRig->IsInBuildMode() || Garden()->TakesBack(event.position)
                     ? std::nullopt
                     : GardenSceneItem::FindPlace(*_asset, event.position, model ? &model->Object() : nullptr);
    if (!place) return ShowIcon();
    if (_asset->IsWallpaper()) {
        iconImage->Object().SetActive(false);
        return HandleWallpaper(*place);
    }
    // Made at the first place found and moved from then on, until ShowIcon destroys it.
    if (!model) {
        model = GardenItemFactory::CreateItem(_asset);
        model->SwitchToPlacingMode();
    }
    if (model->MoveTo(*place)) iconImage->Object().SetActive(false);
    else ShowIcon();
}

void InventoryItem::StartDraggingThisItem() {
    draggingItem = true;
    ShowCursor(GamesFramework::Utils::CursorController::CursorType::CustomGrab);
    if (Garden()->sounds) Garden()->sounds->PlayTaken();
    // A copy stays in the list for what is left: of 3 it shows 2, and of a single one nothing
    // stays. Wallpaper keeps its amount.
    if (_amount > 1 || _asset->IsWallpaper()) {
        auto& left = Copy(Ref(this), Object().Parent().Get());
        left.SetAsset(_asset);
        left.SetAmount(_asset->IsWallpaper() ? _amount : _amount - 1);
        left.Object().SetName("Item Full");
        // Has to happen before this item changes its parent, while its index is still the one in
        // the list.
        left.Object().SetIndex(Object().Index());
        clone = left.Object();
    }
    if (auto canvas = Rectangle::Of(Object())->OnCanvas()) {
        Object().SetParent(&canvas->Object());
        auto* box = Rectangle::Of(Object());
        // Read before the anchors change, because the size may depend on them and the icon should
        // keep it.
        auto size = box->Size();
        box->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        box->SetSize(size);
    }
    backgroundImage->SetOn(false);
    amountTextParent->SetActive(false);
}

void InventoryItem::ShowIcon() {
    iconImage->Object().SetActive(true);
    if (model) Destroy(model->Object());
    model = nullptr;
    UndoWallpaper();
}

void InventoryItem::HandleWallpaper(const Hit& hit) {
    auto wall = hit.Object().Tag() == GardenSceneItem::WALL_TAG ? hit.Object().Find<HouseWall>() : nullptr;
    // The same wall must not be taken twice: its material would by then be the preview, and the
    // original would be lost.
    if (!wall || wall == wallpaperWallToChange) return;
    // Comes before the new material is remembered, since it clears that field as well as restoring
    // the previous wall.
    UndoWallpaper();
    originalWallpaperMat = wall->GetMaterial();
    wallpaperWallToChange = wall;
    wall->ShowPreview(*_asset, Garden()->wallpaperTempMat);
}

void InventoryItem::UndoWallpaper() {
    if (wallpaperWallToChange) wallpaperWallToChange->ApplyMaterial(originalWallpaperMat);
    wallpaperWallToChange = nullptr;
    originalWallpaperMat = nullptr;
}

void InventoryItem::OnPointerEndDrag(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    if (!draggingItem) {
        _pointer.reset();
        if (scrollRect) scrollRect->OnPointerEndDrag(event);
        return;
    }
    // Where it is let go counts, not where it was seen last.
    OnPointerDrag(event);
    // Not earlier, as OnPointerDrag ignores events from any pointer but the one kept here.
    _pointer.reset();
    draggingItem = false;
    ShowCursor(GamesFramework::Utils::CursorController::CursorType::Custom);
    // Wallpaper is tried first, then the model. Whichever succeeds has already ended the drag, so
    // cancelling is left for when both refuse.
    if (!Apply() && !PutDown(event.position)) CancelDrag();
}

bool InventoryItem::Apply() {
    if (!wallpaperWallToChange) return false;
    auto wall = wallpaperWallToChange;
    // Read before the new wallpaper is applied, because the storage is told which one it replaces.
    auto before = wall->RetrieveWallpaperCode();
    // Also forgets the wall; otherwise OnDestroyed would put the old material back over the new
    // wallpaper. That is why the wall is held in a local.
    UndoWallpaper();
    wall->ApplyWallpaper(_asset);
    if (auto effect = Garden()->dropWallpaperTemplate) Copy(*effect, wall->Object().Position(), Quat(1, 0, 0, 0));
    if (Garden()->sounds) Garden()->sounds->PlayDropped();
    Garden()->spaceStorageService->SwapItems(_asset->name, before);
    EndDragging();
    return true;
}

bool InventoryItem::PutDown(Vec2 pixel) {
    auto place = model ? model->FindPlace(pixel) : std::nullopt;
    // Another finger may have put the last one down.
    bool isLeft = Garden()->inventoryManager->GetAmountOfItem(_asset) > 0;
    if (!place || !isLeft || !model->CanPlace()) return false;
    // Taken out of the field so that the model stays in the room when this item is destroyed.
    auto item = std::exchange(model, nullptr);
    item->PutDownOn(*place);
    item->SwitchToSceneItemMode();
    item->PlayDropReaction();
    if (Garden()->sounds) Garden()->sounds->PlayDropped();
    // Before EndDragging, so that the list made there already has one less.
    Garden()->inventoryManager->RemoveItem(_asset);
    Garden()->spaceStorageService->PlaceItems(_asset->name);
    EndDragging();
    return true;
}

void InventoryItem::CancelDrag() {
    // The sound comes only if a model stood in the room, not when just the icon was carried.
    if (Garden()->sounds && model) Garden()->sounds->PlayRefused();
    EndDragging();
}

/// The list is made anew, with all that is still in it.
void InventoryItem::EndDragging() {
    draggingItem = false;
    _pointer.reset();
    Destroy(Object());
    Garden()->inventoryManager->UpdateForSelectedCategory();
}

// Also covers an item destroyed in the middle of a drag: neither its model nor a preview stays
// behind.
void InventoryItem::OnDestroyed() {
    if (model) Destroy(model->Object());
    UndoWallpaper();
}

REGISTER_TYPE(InventoryItem)

}
