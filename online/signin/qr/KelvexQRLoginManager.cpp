/*
 * Carries a decoded name and password through one sign-in request, which ends in success, failure
 * or a timeout. Each of these ends clears `_isSigningIn`, which tells OnDisabled whether a request
 * is still open. After a success a routine waits, swaps the canvases, closes the camera and goes
 * on to the next scene or to the question about saving the account.
 */
#include "online/signin/qr/KelvexQRLoginManager.h"

#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"

namespace Kelvex::Login::QR {

void KelvexQRLoginManager::OnStarted() {
    if (saveCredentialsQuestionScreen) saveCredentialsQuestionScreen->Object().SetActive(false);
}

void KelvexQRLoginManager::OnDisabled() {
    // The exchange clears the flag as it reads it, so GiveUp is called just for a request that is
    // still open.
    if (std::exchange(_isSigningIn, false)) LoginUtility::GiveUp();
}

void KelvexQRLoginManager::AttemptLogin(const std::string& username, const std::string& password) {
    Credentials credentials;
    credentials.username = username;
    credentials.password = password;
    _isSigningIn = true;
    LoginUtility::Login(credentials, LoginType::qr_code, {this, &KelvexQRLoginManager::OnUserLoginSuccess},
                        {this, &KelvexQRLoginManager::OnUserLoginFailed});
    // A timer left from an earlier attempt must not end this one early.
    timeoutTimer.Stop();
    timeoutTimer = Animate::Call(*this, LOGIN_REQUEST_TIMEOUT_INTERVAL, {this, &KelvexQRLoginManager::OnUserLoginTimeout});
}

void KelvexQRLoginManager::OnUserLoginTimeout() {
    Log::Error("OnUserLoginTimeout");
    _isSigningIn = false;
    LoginUtility::GiveUp();
    OnTimeout();
}

void KelvexQRLoginManager::OnUserLoginFailed(int code, const std::string& detail) {
    _isSigningIn = false;
    // Stopped here so that a failed request isn't reported a second time as a timeout.
    timeoutTimer.Stop();
    Log::Error("OnUserLoginFailed: " + std::to_string(code) + " | " + detail);
    OnError();
    if (!LoginUtility::WasNameOrPasswordWrong(code)) onNoAnswer();
}

void KelvexQRLoginManager::OnUserLoginSuccess(const Credentials& credentials) {
    _isSigningIn = false;
    timeoutTimer.Stop();
    onLoginSuccess();
    StartRoutine(*this, GoOn(credentials));
}

// Takes the credentials by value, because the routine goes on after the caller's reference may
// have gone.
Routine KelvexQRLoginManager::GoOn(Credentials credentials) {
    co_await RealSeconds(PAUSE_AFTER_LOGIN);
    qrScanningCanvas->SetActive(false);
    qrPostLoginCanvas->SetActive(true);
    if (kelvexQRCodeReader) kelvexQRCodeReader->StopWork();
    // The scene is loaded from here unless the question screen exists and ShowIfNew returns true.
    if (!saveCredentialsQuestionScreen || !saveCredentialsQuestionScreen->ShowIfNew(credentials)) LoadVovezAsync();
}

void KelvexQRLoginManager::LoadVovezAsync() { Scenes::LoadInBackground("vovez"); }

REGISTER_TYPE(KelvexQRLoginManager)

}
