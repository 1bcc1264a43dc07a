/*
 * Switches the scene to one of the configured environments and moves the player, avatar and follow
 * camera to its start. LoadEnvironment picks the entry and SetPlayerToOriginalPosition reads it,
 * so the latter does nothing before a first load.
 */
#include "world/garden/places/EnvironmentLoader.h"

#include "engine/drawing/Sky.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/garden/players/GardenCamera.h"
#include "world/garden/players/ThirdPersonPlayerController.h"

namespace Kelvex::Games::Garden {

void EnvironmentLoader::LoadEnvironment(const std::string& envName) {
    if (environments.empty()) return;
    auto found = std::ranges::find(environments, envName, &EnvironmentData::name);
    // Points into the environments list, so that list must not grow or shrink afterwards.
    currentEnvironment = found == environments.end() ? &environments.front() : &*found;
    SetPlayerToOriginalPosition();
    for (auto& data : environments) data.environment->SetActive(&data == currentEnvironment);
    if (auto sky = Sky::Now()) sky->ambient = currentEnvironment->ambientLightColor;
}

void EnvironmentLoader::SetPlayerToOriginalPosition() {
    if (!currentEnvironment) return;
    // The names bind by position and must follow the order of the fields in EnvironmentData.
    auto& [name, environment, position, euler, offset, pitch, light] = *currentEnvironment;
    if (firstPersonPlayer) {
        firstPersonPlayer->SetPosition(position);
        GardenSingleton::Instance()->gardenCamera->Object().SetEuler(euler);
    }
    if (ThirdPersonPlayerAvatar) {
        auto& avatar = *ThirdPersonPlayerAvatar;
        avatar.SetPosition(position);
        avatar.SetEuler(euler);
        if (auto carrier = ThirdPersonPlayerParent) {
            bool wasActive = carrier->IsActive();
            // The carrier is switched off and the avatar detached while the carrier moves, so that
            // it doesn't drag the already placed avatar along. Afterwards the avatar is attached
            // again and the former active state restored.
            carrier->SetActive(false);
            avatar.SetParent(nullptr);
            carrier->SetPosition(position);
            carrier->SetEuler(euler);
            avatar.SetParent(carrier.Get());
            ThirdPersonPlayerController->SetUpLookLever();
            ThirdPersonPlayerController->LookAtLever()->Turn({pitch, 0, 0});
            carrier->SetActive(wasActive);
        }
    }
    // The offset is set first, so that Snap already works with the new one.
    if (virtualCamera) virtualCamera->offset = offset, virtualCamera->Snap();
}

void HouseShopLocker::OnStarted() {
    if (SpaceStorageService::SpaceToLoad() == "house") Object().SetActive(false);
}

REGISTER_TYPE(EnvironmentLoader::EnvironmentData)
REGISTER_TYPE(EnvironmentLoader)
REGISTER_TYPE(HouseShopLocker)

}
