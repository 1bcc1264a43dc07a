/*
 * Turns one placed thing at a time with a gizmo that follows it on the screen. ShowForItem
 * remembers how the thing stood, and Hide keeps the new rotation if nothing collides or else
 * restores the old one. OnFrame moves the gizmo along and closes it once the thing is gone.
 */
#include "world/garden/GardenRotationUI.h"

#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"

namespace Kelvex::Games::Garden {

void GardenRotationUI::ShowForItem(GardenSceneItem& item) {
    if (rotatingThisItem == &item) return;
    Hide();
    rotatingThisItem = item;
    originalRotation = item.Object().Euler();
    item.EndDropReaction();
    item.SwitchToPlacingMode();
    gizmo->SetActive(true);
    Follow();
}

void GardenRotationUI::Hide() {
    gizmo->SetActive(false);
    // Cleared before the item is touched, so a nested Hide would find nothing left to do.
    auto item = std::exchange(rotatingThisItem, nullptr);
    if (!item) return;
    bool fits = item->HasNoCollisions();
    if (!fits) item->Object().SetEuler(originalRotation);
    item->SwitchToSceneItemMode();
    if (fits) GardenSingleton::Instance()->spaceStorageService->MoveItems(item->CodesWithAllChildren());
    if (!item->Dragging) item->PlayDropReaction();
}

void GardenRotationUI::RotationButtonHandler() {
    if (rotatingThisItem) rotatingThisItem->Object().Turn({0, rotatingThisItem->Asset->snapToGrid ? 90.0f : 45.0f, 0});
}

void GardenRotationUI::OnFrame() {
    if (!gizmo->IsActive()) return;
    if (rotatingThisItem) Follow();
    else Hide();
}

/// Stays beside the thing, and on the screen.
void GardenRotationUI::Follow() {
    auto camera = GardenCameraRig::CurrentCamera();
    auto* box = Rectangle::Of(*gizmo);
    if (!camera || !box || !box->OnCanvas()) return;
    Vec2 half = box->Size() / 2.0f * box->OnCanvas()->ScaleFactor(), screen(Screen::Now().Size());
    Vec2 at(camera->WorldToScreen(rotatingThisItem->Object().Position()));
    // With a half width of 100 on a screen 1920 wide, x stays between 100 and 1820.
    gizmo->SetPosition({glm::clamp(at, half, screen - half), 0});
}

REGISTER_TYPE(GardenRotationUI)

}
