/*
 * Moves the garden between walking, seen through the main camera, and building, seen through one
 * of four side cameras, behind a fading cover. Mode changes and steps between sides go through
 * SwitchToCamera, which covers the screen, runs the caller's work, makes one camera active and
 * uncovers again. The mode flag changes at once while the rest waits for the cover, so _isAway
 * tells separately whether the walking view has been left. OnStarted has to run before a switch,
 * as it finds the main camera.
 */
#include "world/garden/GardenCameraRig.h"

#include "engine/base/ProcessWide.h"
#include "world/garden/GardenRotationUI.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/places/EnvironmentLoader.h"
#include "world/garden/players/GardenController.h"
#include "world/inventory/InventoryManager.h"

namespace Kelvex::Games::Garden {

namespace {

ProcessWide<Ref<Camera>> current;

Ref<GardenController> Controller() {
    auto garden = GardenSingleton::Instance();
    return garden ? garden->gardenController : nullptr;
}

}

Ref<Camera> GardenCameraRig::CurrentCamera() { return *current; }

bool GardenCameraRig::IsBuilding() {
    auto garden = GardenSingleton::Instance();
    return garden && garden->cameraRig && garden->cameraRig->IsInBuildMode();
}

void GardenCameraRig::OnStarted() {
    mainCamera = Camera::Main();
    *current = mainCamera;
}

bool GardenCameraRig::ThirdPersonAvailable() const { return Controller() && Controller()->ThirdPersonAvailable(); }

// The cover takes all taps while it comes and goes, so that nobody changes his mind half-way.

void GardenCameraRig::SetCover(float part) {
    fadePanel->SetOpacity(part);
    fadePanel->takesPointers = true;
}

// Taps are let through when the fade to 0 has ended, not when it begins.
void GardenCameraRig::Uncover() {
    _fade = Animate::Value(*this, &GardenCameraRig::Cover, &GardenCameraRig::SetCover, 0, fadeDuration,
                           {.onComplete = {this, [this] { fadePanel->takesPointers = false; }}});
}

void GardenCameraRig::SwitchToCamera(Ref<Camera> camera, std::function<void()> whenCovered, bool instant) {
    // An earlier fade must not go on driving the same opacity as the new one.
    _fade.Stop();
    // Captures its camera and callback by value, because the fade calls it after SwitchToCamera
    // has returned.
    auto change = [this, camera, whenCovered] {
        // Comes before the cameras change, so CurrentView, asked in here, still answers for the
        // old camera.
        if (whenCovered) whenCovered();
        if (mainCamera) mainCamera->Object().SetActive(false);
        for (auto* view : Views()) view->camera->Object().SetActive(false);
        camera->Object().SetActive(true);
        *current = camera;
        Uncover();
    };
    // Without `instant` the opacity is set to what it already is; what counts then is that
    // SetCover makes the panel take taps from the first moment.
    SetCover(instant ? 1 : Cover());
    if (instant) return change();
    _fade = Animate::Value(*this, &GardenCameraRig::Cover, &GardenCameraRig::SetCover, 1, fadeDuration,
                           {.onComplete = {this, change}});
}

void GardenCameraRig::SwitchToBuildMode(Callback<> onComplete, bool instant) {
    if (_isInBuildMode) return;
    _isInBuildMode = true;
    auto away = [this](const CameraViewData* view) {
        return glm::distance(view->camera->Object().Position(), mainCamera->Object().Position());
    };
    auto views = Views();
    // With distances of 7, 4, 9 and 4 for left, front, right and behind, front is taken, as
    // min_element keeps the first of equals. The pointer leads to a member of the rig, so it
    // outlives `views`.
    auto* closest = *std::ranges::min_element(views, {}, away);
    SwitchToCamera(closest->camera, [this, closest, onComplete] {
        auto garden = GardenSingleton::Instance();
        if (unopenedGiftsManager) unopenedGiftsManager->SwitchToBuildMode();
        garden->inventoryManager->ShowInventory();
        if (cameraSwitchingButtonsParent) cameraSwitchingButtonsParent->SetActive(true);
        HideObjectsForView(*closest);
        garden->environmentLoader->SetPlayerToOriginalPosition();
        for (auto& control : movementModeControls) control->SetActive(false);
        // Noted before first person is switched off below, since SwitchToMoveMode restores it from
        // this.
        _wasFirstPerson = Controller() && Controller()->IsFirstPerson();
        _isAway = true;
        if (_wasFirstPerson) Controller()->DisableFirstPersonMode(false);
        if (togglePerspectiveButton && ThirdPersonAvailable()) togglePerspectiveButton->SetActive(false);
        onComplete();
    }, instant);
}

void GardenCameraRig::SwitchToMoveMode(bool instant) {
    if (!_isInBuildMode) return;
    _isInBuildMode = false;
    GardenSingleton::Instance()->rotationUI->Hide();
    SwitchToCamera(mainCamera, [this] {
        if (unopenedGiftsManager) unopenedGiftsManager->SwitchToMoveMode();
        GardenSingleton::Instance()->inventoryManager->HideInventory();
        if (cameraSwitchingButtonsParent) cameraSwitchingButtonsParent->SetActive(false);
        ShowAllHiddenObjects();
        for (auto& control : movementModeControls) control->SetActive(true);
        _isAway = false;
        // Reads the remembered choice and clears it in one go; KeepForLater may have changed it
        // during building.
        if (std::exchange(_wasFirstPerson, false)) Controller()->EnableFirstPersonMode(false);
        if (togglePerspectiveButton && ThirdPersonAvailable()) togglePerspectiveButton->SetActive(true);
    }, instant);
}

bool GardenCameraRig::KeepForLater(bool firstPerson) {
    if (_isAway) _wasFirstPerson = firstPerson;
    return _isAway;
}

// Judged by the active side camera and not by _isInBuildMode, so during the covering fade it still
// gives the side being left.
const CameraViewData* GardenCameraRig::CurrentView() const {
    for (auto* view : Views())
        if (view->camera->Object().IsActiveInScene()) return view;
    return nullptr;
}

void GardenCameraRig::RefreshHiddenObjects() {
    if (auto* view = CurrentView()) HideObjectsForView(*view);
    else ShowAllHiddenObjects();
}

void GardenCameraRig::Step(int by) {
    auto* now = CurrentView();
    if (!now) return;
    auto views = Views();
    int count = int(views.size()), at = int(std::ranges::find(views, now) - views.begin());
    // Adding count keeps the sum from going negative: Previous from left gives (0 - 1 + 4) % 4 =
    // 3, behind, and Next from there gives (3 + 1 + 4) % 4 = 0.
    auto* next = views[std::size_t((at + by + count) % count)];
    SwitchToCamera(next->camera, [this, next] { HideObjectsForView(*next); }, false);
}

void GardenCameraRig::ShowAllHiddenObjects() {
    for (auto* view : Views())
        for (auto& object : view->objectsToHide)
            if (object) object->SetActive(true);
}

void GardenCameraRig::HideObjectsForView(const CameraViewData& view) {
    // What the former side hid may not be on this side's list, so it has to be shown again first.
    ShowAllHiddenObjects();
    for (auto& object : view.objectsToHide)
        if (object) object->SetActive(false);
}

void GardenCameraRig::SetAngle(SceneObject& object) const {
    Vec3 euler = object.LocalEuler();
    object.SetLocalEuler({angle, euler.y, euler.z});
}

void GardenCameraRig::SetAngleOnAllCameras() {
    for (auto* view : Views()) SetAngle(view->camera->Object());
}

REGISTER_TYPE(CameraViewData)
REGISTER_TYPE(GardenCameraRig)

}
