/*
 * A tap on the door swaps the chosen space between garden and house and then reloads the scene,
 * which brings the learner to the other place. Taps count outside build mode, with at least two
 * spaces in storage and the walker close enough to the door.
 */
#include "world/garden/places/GardenDoorController.h"

#include "core/loading/LoadingScreen.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/garden/places/EnvironmentLoader.h"

namespace Kelvex::Games::Garden {

void GardenDoorController::OnPointerClick(PointerEvent&) {
    if (GardenSingleton::Instance()->cameraRig->IsInBuildMode()) return;
    if (!storageService || storageService->SpacesFromWeb.size() < 2 || !PlayerIsWithinRange()) return;
    // A second tap before the reload would swap the choice back again.
    if (std::exchange(_clicked, true)) return;
    if (doorOpenedSound) doorOpenedSound->Play();
    // A reference, so the next line changes the stored choice itself, and it must do so before the
    // reload. Any value other than "garden" becomes "garden".
    auto& space = SpaceStorageService::SpaceToLoad();
    space = space == "garden" ? "house" : "garden";
    LoadingScreen::ReloadCurrentScene();
}

Ref<SceneObject> GardenDoorController::PlayerRef() const {
    auto avatar = GardenSingleton::Instance()->environmentLoader->ThirdPersonPlayerParent;
    bool isSeen = avatar && avatar->IsActiveInScene();
    // The avatar's parent stands in only while the set player is switched off and the avatar is
    // visible; an unset player stays unset, which puts the door out of reach.
    return player && !player->IsActiveInScene() && isSeen ? avatar : player;
}

bool GardenDoorController::PlayerIsWithinRange() const {
    auto walker = PlayerRef();
    return walker && glm::distance(walker->Position(), Object().Position()) <= clickDistance;
}

REGISTER_TYPE(GardenDoorController)

}
