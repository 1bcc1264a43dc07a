#include "online/signin/qr/CameraPermissions.h"

#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"

namespace Kelvex::Login::QR {

void KelvexCameraPermissionsHandler::OnStarted() {
    if (checkOnStart) CheckForPermissions();
}

void KelvexCameraPermissionsHandler::CheckForAndroidPermissions() {
    if (Cameras::Now().IsAllowed()) return PermissionsGranted();
    Cameras::Now().Ask({this, &KelvexCameraPermissionsHandler::Answered});
}

void KelvexCameraPermissionsHandler::Answered(CameraPermission answer) {
    switch (answer) {
        case CameraPermission::Granted: return PermissionsGranted();
        case CameraPermission::Refused: return PermissionsDenied();
        case CameraPermission::RefusedForGood: return PermissionsDeniedPermanently();
    }
}

void CameraPermissionsDeniedPopup::OnStarted() {
    onButtonAClicked.Add({this, &CameraPermissionsDeniedPopup::OnMobileLoginButtonPressed});
    onButtonBClicked.Add({this, &CameraPermissionsDeniedPopup::OnDeviceSettingsButtonPressed});
    cameraPermissionsHandler = World::Now().Find<KelvexCameraPermissionsHandler>();
}

void CameraPermissionsDeniedPopup::OnMobileLoginButtonPressed() { Scenes::Load("mobile-login"); }

void CameraPermissionsDeniedPopup::OnDeviceSettingsButtonPressed() {
    userCheckingSettings = true;
    OpenAndroidSettings();
}

void CameraPermissionsDeniedPopup::OpenAndroidSettings() {
    try {
        Device::Now().OpenAppSettings();
    } catch (const std::exception& error) {
        Log::Error(std::string("The device's settings can't be opened: ") + error.what());
    }
}

void CameraPermissionsDeniedPopup::OnAppFocus(bool focused) {
    if (focused && userCheckingSettings) CheckForPermissionsAgain();
}

void CameraPermissionsDeniedPopup::CheckForPermissionsAgain() {
    if (!cameraPermissionsHandler) return;
    userCheckingSettings = false;
    // Still refused, it is shown anew: perhaps at once.
    Object().SetActive(false);
    cameraPermissionsHandler->CheckForAndroidPermissions();
}

REGISTER_TYPE(KelvexCameraPermissionsHandler)
REGISTER_TYPE(CameraPermissionsDeniedPopup)

}
