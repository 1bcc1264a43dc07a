#pragma once
#include "engine/camera/FollowCamera.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

class ThirdPersonPlayerController;

/// Shows the garden or the house, and puts the learner at its start.
class EnvironmentLoader : public Component {
public:
    struct EnvironmentData {
        /// "garden" or "house"
        std::string name;
        Ref<SceneObject> environment;
        Vec3 playerPosition{0}, playerEulerAngles{0}, cameraFollowOffset{0, 2.7f, -5.4f};
        /// How far the camera looks down on the avatar at first, in degrees.
        float cameraPitch = 0;
        Colour ambientLightColor;
        DESCRIBE(EnvironmentData, (), name, environment, playerPosition, playerEulerAngles, cameraFollowOffset,
                 cameraPitch, ambientLightColor)
    };

    /// For an unknown name it is the first one.
    void LoadEnvironment(const std::string& envName);
    void SetPlayerToOriginalPosition();
    /// The one that follows the avatar.
    const Ref<FollowCamera>& PlayerCamera() const { return virtualCamera; }

    /// The learner's avatar and what carries it, once they are there.
    Ref<SceneObject> ThirdPersonPlayerAvatar, ThirdPersonPlayerParent;
    Ref<Garden::ThirdPersonPlayerController> ThirdPersonPlayerController;

private:
    Ref<FollowCamera> virtualCamera;
    std::vector<EnvironmentData> environments;
    const EnvironmentData* currentEnvironment = nullptr;
    Ref<SceneObject> firstPersonPlayer;
    DESCRIBE(EnvironmentLoader, (Component), virtualCamera, environments, firstPersonPlayer)
};

/// Hides its object in the house.
class HouseShopLocker : public Component {
public:
    void OnStarted() override;
    DESCRIBE(HouseShopLocker, (Component))
};

}
