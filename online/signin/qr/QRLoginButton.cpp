/*
 * Decides what a press on the card button leads to: a notice on devices that don't qualify, the
 * scanner at once if the camera is allowed, or else an explanation first. Notice and explanation
 * share one panel, whose text and button action are set anew when it opens. Two smaller components
 * show objects for a remembered account and play the animation of a tick.
 */
#include "online/signin/qr/QRLoginButton.h"

#include "core/build/MobilePlatformDetector.h"
#include "engine/animation/Animate.h"
#include "engine/device/Cameras.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "online/signin/Credentials.h"

namespace Kelvex::Login::QR {

bool QRLoginButton::CanRunQRLogin() { return Utils::MobilePlatformDetector::IsMobileOrChromebook(); }
bool QRLoginButton::HasGrantedCameraPermissions() { return Cameras::Now().IsAllowed(); }

void QRLoginButton::OnQRLoginPressed() {
    if (!CanRunQRLogin()) return OpenPanel(incompatibleDeviceMessage, {this, &QRLoginButton::ClosePanel});
    bool granted = HasGrantedCameraPermissions();
    Log::Info(std::string("Permissions already granted: ") + (granted ? "True" : "False"));
    if (granted) return LoadScanner();
    // The text is set by its term here, and the empty message below tells OpenPanel to leave it
    // alone.
    qrLoginInformationText->SetTerm(qrLoginInformationLocalize.term);
    OpenPanel("", {this, &QRLoginButton::LoadScanner});
}

void QRLoginButton::LoadScanner() { Scenes::Load("qr-login"); }

void QRLoginButton::OpenPanel(const std::string& message, Callback<> action) {
    firstScreenParent->SetActive(false);
    // Must be read before the next line switches the screen off, since ClosePanel uses it to
    // choose which screen to bring back.
    secondScreenWasActive = secondScreenParent->IsActive();
    secondScreenParent->SetActive(false);
    qrLoginInformationParent->SetActive(true);
    // The panel's button serves two purposes, so the action of an earlier opening has to go, or
    // one press would run both.
    qrLoginInformationButton->onClick.RemoveAll();
    if (!message.empty()) qrLoginInformationText->SetText(message);
    qrLoginInformationButton->onClick.Add(std::move(action));
}

void QRLoginButton::ClosePanel() {
    qrLoginInformationParent->SetActive(false);
    (secondScreenWasActive ? secondScreenParent : firstScreenParent)->SetActive(true);
}

void MobileLoginQRObjectsManager::OnStarted() {
    bool shown = CredentialsUtility::HasSavedCredentials();
    for (auto& object : qrLoginObjects_UserHasASavedLogin) object->SetActive(shown);
}

void QRSuccessPopup::OnEnabled() {
    // Tick uses the animator without a check of its own, so nothing is started unless both are
    // there.
    if (!successCheckbox || !tickAnimator) return;
    tickAnimator->Play("Off Instant");
    // Hidden while its scale is set to nothing, so that it grows from zero at each enabling
    // instead of showing at its old size first.
    successCheckbox->SetActive(false);
    successCheckbox->SetLocalScale(Vec3(0));
    successCheckbox->SetActive(true);
    // The tick waits until the box has its full size, after a quarter of a second by default.
    Animate::Scale(*successCheckbox, Vec3(1), scaleInDuration, {.onComplete = {this, &QRSuccessPopup::Tick}});
}

void QRSuccessPopup::Tick() { tickAnimator->Play("Toggle On"); }

REGISTER_TYPE(QRLoginButton)
REGISTER_TYPE(MobileLoginQRObjectsManager)
REGISTER_TYPE(QRSuccessPopup)

}
