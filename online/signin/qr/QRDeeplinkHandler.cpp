/*
 * Takes the link kept in AppConfiguration through decoding and signing in to a question with the
 * user's name. The loading screen covers the wait, and the credentials are kept until the question
 * is answered. Confirming hands them to the login screen, while cancelling signs out.
 */
#include "online/signin/qr/QRDeeplinkHandler.h"

#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "online/start/AppConfiguration.h"
#include "online/user/User.h"
#include "online/web/WebTransitioner.h"

namespace Kelvex::Login::QR {

using ::Common::User;
using GamesFramework::App::AppConfiguration;

void QRDeeplinkHandler::OnStarted() {
    try {
        // Decode takes its own copy of the text, so a handler may clear the stored link while the
        // call is still running. An empty link ends in the decoder's failure event.
        decoder->Decode(AppConfiguration::QRDeepLinkUrl());
    } catch (const std::exception& error) {
        Log::Error(std::string("The sign-in link can't be read: ") + error.what());
    }
}

void QRDeeplinkHandler::OnDecodeFailed(QRDecodeFailReason) { AppConfiguration::QRDeepLinkUrl().clear(); }

void QRDeeplinkHandler::OnDecodeSucceeded(std::string username, std::string password) {
    // Cleared before the request, so that a later start of this component doesn't sign in with the
    // same link again.
    AppConfiguration::QRDeepLinkUrl().clear();
    loadingScreen->SetActive(true);
    for (auto& screen : hideTheseOnStartLogin) screen->SetActive(false);
    Credentials credentials;
    credentials.username = username;
    credentials.password = password;
    LoginUtility::Login(credentials, LoginType::qr_code_deep_linking, {this, &QRDeeplinkHandler::OnSignedIn},
                        {this, &QRDeeplinkHandler::OnError});
}

void QRDeeplinkHandler::OnError(int code, const std::string& message) {
    // Undoes what OnDecodeSucceeded did to the screens, so that the login screen can show the
    // error.
    loadingScreen->SetActive(false);
    firstScreen->SetActive(true);
    loginScreen->OnError(code, message);
}

void QRDeeplinkHandler::OnSignedIn(const Credentials& credentials) {
    cachedCredentials = credentials;
    loadingScreen->SetActive(false);
    auto user = User::Current();
    // Without a current user there is no name to ask about, so the sign-in is taken back.
    if (!user) return CancelLogin();
    questionText->SetText(Utils::SafeString::Format(questionFormat, user->DisplayName));
    content->SetActive(true);
}

// Needs OnSignedIn to have run before, as that fills `cachedCredentials`.
void QRDeeplinkHandler::ConfirmLogin() {
    content->SetActive(false);
    loadingScreen->SetActive(true);
    loginScreen->OnUserLoadSuccess(cachedCredentials);
}

void QRDeeplinkHandler::CancelLogin() { GamesFramework::Manager::WebTransitioner::SignOut(); }

REGISTER_TYPE(QRDeeplinkHandler)

}
