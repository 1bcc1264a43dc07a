/*
 * Creates the learner's avatar and switches between first person and the view from behind.
 * Initialise waits for the avatar model and, if need be, for the catalogue, then copies the player
 * template and hands the caller's callback on to that copy. The two mode methods swap the bodies,
 * set the field of view and store the choice if asked. ApplyStoredPerspective picks between them
 * by what was stored, unless the camera rig keeps the choice for later.
 */
#include "world/garden/players/GardenController.h"

#include "core/audio/SimpleMixer.h"
#include "engine/log/Log.h"
#include "engine/storage/Preferences.h"
#include "online/user/User.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"

namespace Kelvex::Games::Garden {

using Avatar3D::AvatarAssetBundleLoader;

namespace {

void Remember(GardenSingleton::GardenPerspective perspective) {
    Preferences::Now().SetInt(GardenSingleton::GARDEN_PERSPECTIVE_KEY, int(perspective));
}

// MakePlayer dereferences the catalogue and its body, so both have to be there before it is
// called.
bool IsSafeToLoadAvatar() {
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    return ::Common::User::Current() && catalogue && catalogue->body;
}

}

void GardenController::OnCreated() {
    Audio::SimpleMixer::Instance().EnableAudioForNonSpellingGame();
    UseOnScreenControls = true;
    onScreenControls->SetActive(true);
    // The third-person camera starts switched off, in line with _isFirstPerson starting as true.
    virtualCamera->Object().SetActive(false);
}

void GardenController::Initialise(Callback<> onInitialised) {
    // The flag is set before the work begins, so a second call during the wait makes no second
    // avatar. Later calls return without using their callback.
    if (!std::exchange(_initialiseInvoked, true)) CreatePlayer(onInitialised);
}

void GardenController::CreatePlayer(Callback<> onComplete) {
    StartRoutine(*this, ::Common::User::WaitForAvatarModel({this, [this, onComplete](const Avatar3D::AvatarModel& model) {
        _thirdPersonAvailable = model.features.has_value();
        if (!_thirdPersonAvailable) {
            Log::Warning("Unable to show avatar: model or model.features was null");
            // With no avatar to look at there is nothing to switch to, so the button goes. This
            // path ends without calling onComplete.
            if (togglePerspectiveButtonObj) togglePerspectiveButtonObj->SetActive(false);
            return;
        }
        if (IsSafeToLoadAvatar()) return MakePlayer(model, onComplete);
        Log::Warning("Was unable to load avatar immediately");
        StartRoutine(*this, WaitUntilSafeToLoadAvatar(model, onComplete));
    }}));
}

// Model and callback are taken by value, because the routine can outlast the reference that its
// caller was given.
Routine GardenController::WaitUntilSafeToLoadAvatar(Avatar3D::AvatarModel model, Callback<> onComplete) {
    co_await Until([] { return IsSafeToLoadAvatar(); });
    Log::Info("The avatar can be loaded now");
    MakePlayer(model, onComplete);
}

void GardenController::MakePlayer(const Avatar3D::AvatarModel& model, Callback<> onComplete) {
    _avatarParentInstance = Copy(avatarParentTemplate);
    // _avatarParentInstance is already set here, so a callback run by Initialise can change the
    // perspective.
    _avatarParentInstance->Initialise(*AvatarAssetBundleLoader::Instance()->Collection->body, model, rightJoystick,
                                      animatorController, *referenceController, virtualCamera->Object(), onComplete);
    auto rig = GardenSingleton::Instance()->cameraRig;
    if (togglePerspectiveButtonObj) togglePerspectiveButtonObj->SetActive(!rig->IsInBuildMode());
}

void GardenController::ApplyStoredPerspective() {
    bool firstPerson = Preferences::Now().GetInt(GardenSingleton::GARDEN_PERSPECTIVE_KEY) == 0;
    // When the rig keeps the choice for later, the view from behind is shown meanwhile. Passing
    // false leaves the stored preference untouched.
    if (GardenSingleton::Instance()->cameraRig->KeepForLater(firstPerson)) DisableFirstPersonMode(false);
    else if (firstPerson) EnableFirstPersonMode(true);
    else DisableFirstPersonMode(true);
}

void GardenController::EnableFirstPersonMode(bool save) {
    _isFirstPerson = true;
    // Before there is an avatar only the flag changes; neither the bodies, the field of view nor
    // the stored choice are touched. The mode has to be applied again once the avatar exists.
    if (!_avatarParentInstance) return;
    _avatarParentInstance->ToggleOff(virtualCamera->Object(), *firstPersonPlayer);
    mainSceneCamera->fieldOfView = firstPersonConfig.cameraFOV;
    mainSceneCamera->portraitFieldOfView = firstPersonConfig.portraitCameraFOV;
    if (save) Remember(GardenSingleton::GardenPerspective::FirstPerson);
}

void GardenController::DisableFirstPersonMode(bool save) {
    _isFirstPerson = false;
    if (!_avatarParentInstance) return;
    // Here the field of view belongs to the virtual camera, in first person to the main one. It is
    // set before ToggleOn switches the virtual camera on.
    virtualCamera->fieldOfView = thirdPersonConfig.cameraFOV;
    virtualCamera->portraitFieldOfView = thirdPersonConfig.portraitCameraFOV;
    _avatarParentInstance->ToggleOn(virtualCamera->Object(), *firstPersonPlayer);
    if (save) Remember(GardenSingleton::GardenPerspective::ThirdPerson);
}

void GardenController::TogglePerspective() {
    if (_isFirstPerson) DisableFirstPersonMode(true);
    else EnableFirstPersonMode(true);
}

REGISTER_TYPE(GardenPlayerControllerConfig)
REGISTER_TYPE(GardenController)

}
