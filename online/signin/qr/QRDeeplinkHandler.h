#pragma once
#include "online/signin/LoginScreen.h"
#include "online/signin/qr/KelvexQRCredentialsDecoder.h"

namespace Kelvex::Login::QR {

/// Signs in with the link that opened the app, and asks whether that is the right child before anything else happens.
class QRDeeplinkHandler : public Component {
public:
    void OnDecodeSucceeded(std::string username, std::string password);
    void OnDecodeFailed(QRDecodeFailReason);
    void ConfirmLogin();
    /// Signs out again, with all that the sign-in left.
    void CancelLogin();
    /// For developers: takes `testUrl` for the link.
    void Test() { decoder->Decode(testUrl); }

    void OnStarted() override;

private:
    void OnSignedIn(const Credentials& credentials);
    void OnError(int code, const std::string& message);

    /// The question.
    Ref<SceneObject> content;
    Ref<LoginScreen> loginScreen;
    Ref<Text> questionText;
    /// With one place, for the name.
    LocalisedText questionFormat;
    std::vector<Ref<SceneObject>> hideTheseOnStartLogin;
    Ref<SceneObject> firstScreen, loadingScreen;
    Ref<KelvexQRCredentialsDecoder> decoder;
    std::string testUrl;
    Credentials cachedCredentials;
    DESCRIBE(QRDeeplinkHandler, (Component), content, loginScreen, questionText, questionFormat, hideTheseOnStartLogin,
             firstScreen, loadingScreen, decoder, testUrl, OnDecodeSucceeded, OnDecodeFailed, ConfirmLogin, CancelLogin,
             Test)
};

}
