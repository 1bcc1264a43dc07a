#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

/// What the sign-in screen shows of signing in with a card, and the tick after it went well.
namespace Kelvex::Login::QR {
using namespace Engine;

/// "Scan my card": opens the scanning screen, by way of a page that explains why the camera is needed.
class QRLoginButton : public Component {
public:
    void OnQRLoginPressed();
    /// Back to the page that was open before.
    void ClosePanel();
    /// Whether the device has a camera to hold a card before.
    static bool CanRunQRLogin();
    static bool HasGrantedCameraPermissions();

private:
    void OpenPanel(const std::string& message, Callback<> action);
    void LoadScanner();

    Ref<SceneObject> firstScreenParent, secondScreenParent, qrLoginInformationParent;
    Ref<Button> qrLoginInformationButton;
    Ref<Text> qrLoginInformationText;
    /// The panel's own text.
    LocalisedText qrLoginInformationLocalize;
    std::string incompatibleDeviceMessage = "Sorry, this feature is not supported on your device";
    bool secondScreenWasActive = false;
    DESCRIBE(QRLoginButton, (Component), firstScreenParent, secondScreenParent, qrLoginInformationParent,
             qrLoginInformationButton, qrLoginInformationText, qrLoginInformationLocalize, incompatibleDeviceMessage,
             OnQRLoginPressed, ClosePanel)
};

/// Shows its objects only when the device remembers an account.
class MobileLoginQRObjectsManager : public Component {
public:
    void OnStarted() override;

private:
    std::vector<Ref<SceneObject>> qrLoginObjects_UserHasASavedLogin;
    DESCRIBE(MobileLoginQRObjectsManager, (Component), qrLoginObjects_UserHasASavedLogin)
};

/// A box that pops up and gets its tick.
class QRSuccessPopup : public Component {
public:
    void OnEnabled() override;

private:
    void Tick();
    float scaleInDuration = 0.25f;
    Ref<SceneObject> successCheckbox;
    Ref<Animator> tickAnimator;
    DESCRIBE(QRSuccessPopup, (Component), scaleInDuration, successCheckbox, tickAnimator)
};

}
