#pragma once
#include "engine/animation/Animate.h"
#include "engine/routines/Routine.h"
#include "online/signin/LoginPresetsScreen.h"
#include "online/signin/LoginUtility.h"
#include "online/signin/qr/KelvexQRCodeReader.h"

namespace Kelvex::Login::QR {

/// Signs in with the account of a card, and leads on to the hub.
class KelvexQRLoginManager : public Component {
public:
    static constexpr float LOGIN_REQUEST_TIMEOUT_INTERVAL = 15, PAUSE_AFTER_LOGIN = 2;

    Event<> onLoginSuccess, onLoginFailed, onLoginTimeout;
    /// After `onLoginFailed`, when that was the school's fault and not the card's.
    Event<> onNoAnswer;

    void OnDecodeSuccess(std::string username, std::string password) { AttemptLogin(username, password); }
    void OnDecodeFailed(QRDecodeFailReason) { onLoginFailed(); }
    void OnError() { onLoginFailed(); }
    void OnTimeout() { onLoginTimeout(); }
    void LoadVovezAsync();

    void OnStarted() override;
    /// Whoever leaves the screen half-way is not signed in behind their back.
    void OnDisabled() override;

private:
    void AttemptLogin(const std::string& username, const std::string& password);
    void OnUserLoginTimeout();
    void OnUserLoginFailed(int code, const std::string& detail);
    void OnUserLoginSuccess(const Credentials& credentials);
    Routine GoOn(Credentials credentials);

    Ref<KelvexQRCodeReader> kelvexQRCodeReader;
    Ref<SceneObject> qrScanningCanvas, qrPostLoginCanvas;
    Ref<SaveCredentialsQuestionScreen> saveCredentialsQuestionScreen;
    Animation timeoutTimer;
    bool _isSigningIn = false;
    DESCRIBE(KelvexQRLoginManager, (Component), onLoginSuccess, onLoginFailed, onLoginTimeout, onNoAnswer,
             kelvexQRCodeReader, qrScanningCanvas, qrPostLoginCanvas, saveCredentialsQuestionScreen, OnDecodeSuccess,
             OnDecodeFailed, OnError, OnTimeout, LoadVovezAsync)
};

}
