#pragma once
#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "world/garden/places/CameraStand.h"
#include "world/garden/players/ThirdPersonPlayerController.h"

namespace Kelvex::Games::Garden {

/// How wide one sees; the second value is for a screen that stands upright.
struct GardenPlayerControllerConfig {
    float cameraFOV = 55, portraitCameraFOV = 75;
    DESCRIBE(GardenPlayerControllerConfig, (), cameraFOV, portraitCameraFOV)
};

/// Puts the learner into the scene, and changes between the avatar's eyes and the view from behind. The device remembers
/// which of the two was liked last.
class GardenController : public Component {
public:
    bool UseOnScreenControls = false;
    /// Also before there is an avatar to be seen.
    bool IsFirstPerson() const { return _isFirstPerson; }
    bool InitialiseInvoked() const { return _initialiseInvoked; }
    /// Whether the learner has an avatar.
    bool ThirdPersonAvailable() const { return _thirdPersonAvailable; }

    /// Makes the avatar, once.
    void Initialise(Callback<> onInitialised);
    void CreatePlayer(Callback<> onComplete);
    /// What the device remembers, counted once nobody builds.
    void ApplyStoredPerspective();

    void EnableFirstPersonMode(bool save);
    void DisableFirstPersonMode(bool save);
    void TogglePerspective();

    void OnCreated() override;

private:
    Routine WaitUntilSafeToLoadAvatar(Avatar3D::AvatarModel model, Callback<> onComplete);
    void MakePlayer(const Avatar3D::AvatarModel& model, Callback<> onComplete);

    Ref<SceneObject> onScreenControls, firstPersonPlayer;
    Ref<Camera> mainSceneCamera;
    Ref<LookJoystick> rightJoystick;
    Ref<SceneObject> togglePerspectiveButtonObj;
    Ref<ThirdPersonPlayerController> avatarParentTemplate;
    /// The camera that follows the avatar.
    Ref<CameraStand> virtualCamera;
    AssetRef<StateMachine> animatorController;
    /// As large as the learner's body.
    Ref<Walker> referenceController;
    GardenPlayerControllerConfig firstPersonConfig, thirdPersonConfig{40, 64};

    bool _isFirstPerson = true, _initialiseInvoked = false, _thirdPersonAvailable = false;
    Ref<ThirdPersonPlayerController> _avatarParentInstance;
    DESCRIBE(GardenController, (Component), onScreenControls, firstPersonPlayer, mainSceneCamera, rightJoystick,
             togglePerspectiveButtonObj, avatarParentTemplate, virtualCamera, animatorController, referenceController,
             firstPersonConfig, thirdPersonConfig, TogglePerspective)
};

}
