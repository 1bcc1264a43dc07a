#pragma once
#include "core/ui/Popup.h"
#include "engine/device/Cameras.h"
#include "engine/frame/Machine.h"

namespace Kelvex::Login::QR {
using namespace Engine;

/// Asks whether the app may look through the camera, and tells the answer.
class KelvexCameraPermissionsHandler : public Component {
public:
    Event<> onPermissionsGranted, onPermissionsDenied, onPermissionsDeniedPermanently;

    void CheckForPermissions() { CheckForAndroidPermissions(); }
    void CheckForAndroidPermissions();
    void PermissionsGranted() { onPermissionsGranted(); }
    void PermissionsDenied() { onPermissionsDenied(); }
    void PermissionsDeniedPermanently() { onPermissionsDeniedPermanently(); }
    void OnStarted() override;

private:
    void Answered(CameraPermission answer);
    bool checkOnStart = true;
    DESCRIBE(KelvexCameraPermissionsHandler, (Component), checkOnStart, onPermissionsGranted, onPermissionsDenied,
             onPermissionsDeniedPermanently, CheckForPermissions, CheckForAndroidPermissions, PermissionsGranted,
             PermissionsDenied, PermissionsDeniedPermanently)
};

/// Shown when the camera was refused: leads back to signing in, or to the device's settings. It asks again when the learner
/// comes back from there.
class CameraPermissionsDeniedPopup : public ::Common::Components::GenericPopup_TwoButtons, public IAppFocus {
public:
    void OnMobileLoginButtonPressed();
    void OnDeviceSettingsButtonPressed();
    void OpenAndroidSettings();
    void CheckForPermissionsAgain();

    void OnStarted() override;
    void OnAppFocus(bool focused) override;

private:
    Ref<KelvexCameraPermissionsHandler> cameraPermissionsHandler;
    bool userCheckingSettings = false;
    DESCRIBE(CameraPermissionsDeniedPopup, (GenericPopup_TwoButtons))
};

}
