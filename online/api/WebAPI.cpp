/*
 * Keeps what the calls share: the headers that identify client and user, and the handling of
 * failures. A call wraps its error callback in `ThenCheck`; when the request fails, the caller
 * hears first, then the failure is logged, and a 401 leads to sign-in. The session, made of user
 * id and cookie, is noted when the callback is built and compared when it runs, so a late failure
 * can't sign out whoever came next. The token and the last expired session are held for the whole
 * process.
 */
#include "online/api/WebAPI.h"

#include "core/build/BuildData.h"
#include "core/errors/ErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/scenes/KelvexCore.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/random/Digest.h"
#include "online/api/Calls.h"
#include "online/user/User.h"
#include "online/web/WebTransitioner.h"

namespace Synchronisation {

using namespace Calls;

namespace {

// Read whenever headers with the token are built, so a new one counts for later requests only.
Engine::ProcessWide<std::string> xsrfToken;
/// The session that was sent to sign in again.
Engine::ProcessWide<std::string> expired;

void LeaveWhenSignedOut(int code) {
    if (code == 401) LeaveForSignIn();
}

std::string FailureText(const std::string& context, const std::string& description, int code,
                        const std::string& message) {
    return "[" + context + "]: " + description + ". code = " + std::to_string(code) + ", message = " + message;
}

}

int Calls::CurrentUserId() {
    auto user = Common::User::Current();
    if (!user) throw std::logic_error("nobody is signed in");
    return user->Id;
}

// The cookie is part of it, so the same user signed in anew counts as another session. It is empty
// when nobody is signed in.
std::string Calls::Session() {
    auto user = Common::User::Current();
    return user ? std::to_string(user->Id) + " " + user->CookieValue : "";
}

void Calls::LeaveForSignIn() {
    // The child's other requests fail as well; the next one may be typing by then.
    auto session = Session();
    // Stores this session and compares it with the one stored before: the first 401 goes on, later
    // ones of the same session stop here. With nobody signed in nothing is stored, and each call
    // goes on.
    if (!session.empty() && std::exchange(*expired, session) == session) return;
    Kelvex::GamesFramework::Manager::WebTransitioner::TransitionToWeb(GlobalConfiguration::Now().CityPageUrl(), true);
}

// Build it when the request is made, since that is when the session is noted. The caller is told
// even if the user has changed by then; only the log line and the way to sign-in are skipped.
WebAPI::OnError Calls::ThenCheck(WebAPI::OnError caller) {
    return [caller, session = Session()](int code, const std::string& message) {
        caller(code, message);
        if (session == Session()) WebAPI::CheckErrorCode(code, message);
    };
}

WebAPI::OnErrorDetailed Calls::ThenCheck(WebAPI::OnErrorDetailed caller) {
    return [caller, session = Session()](int code, const std::string& message, const std::string& text) {
        caller(code, message, text);
        if (session == Session()) WebAPI::CheckErrorCodeDetailed(code, message, text);
    };
}

const std::string& WebAPI::XsrfToken() { return *xsrfToken; }
void WebAPI::SetXsrfToken(std::string token) { *xsrfToken = std::move(token); }

WebAPI::Headers WebAPI::GetAuthenticationHeaders() {
    auto& build = Kelvex::BuildData::Current();
    Headers headers = {{"X-KELVEX-API-VERSION", API_VERSION},
                       {"X-KELVEX-CLIENT-VERSION-NAME", build.VersionName},
                       {"X-KELVEX-CLIENT-VERSION-NUMBER", std::to_string(build.VersionNumber)}};
    // The explicit header stands in for whatever the shared cookie jar holds.
    auto user = Common::User::Current();
    // Both halves are needed; with either one empty no Cookie header is added.
    if (user && !user->CookieName.empty() && !user->CookieValue.empty())
        headers.emplace_back("Cookie", user->CookieName + "=" + user->CookieValue);
    return headers;
}

WebAPI::Headers WebAPI::GetAuthenticationHeadersWithXsrf() {
    auto headers = GetAuthenticationHeaders();
    headers.emplace_back("X-XSRF-TOKEN", XsrfToken());
    return headers;
}

void WebAPI::CheckErrorCode(int code, const std::string& message) {
    Engine::Log::Error("[WebAPI] Request failed. (" + std::to_string(code) + ") " + message);
    LeaveWhenSignedOut(code);
}

void WebAPI::CheckErrorCodeDetailed(int code, const std::string& message, const std::string& text) {
    Engine::Log::Error("[WebAPI] Request failed. (" + std::to_string(code) + ") " + message + " text: " + text);
    LeaveWhenSignedOut(code);
}

std::string WebAPI::ComputeSha256Hash(const std::string& rawData) { return Engine::Sha256(rawData); }

// Unlike `ThenCheck`, it drops a failure from an earlier session altogether, without a screen or a
// log line. A 401 leads to sign-in only once the button is pressed.
WebAPI::OnError WebAPI::HandleErrorFatal(std::string description, std::string logContext) {
    return [=, session = Session()](int code, const std::string& message) {
        if (session != Session()) return;
        Common::Components::ErrorScreen::DisplayErrorScreen(FailureText(logContext, description, code, message),
                                                            ScriptLocalization::Buttons::Continue(), [code] {
                                                                if (code == 401)
                                                                    LeaveWhenSignedOut(code);
                                                                else
                                                                    KelvexCore::Scenes::TransitionToVovez();
                                                            });
    };
}

// Compares no session and doesn't act on a 401, so the user stays where they are.
WebAPI::OnError WebAPI::HandleErrorNonFatal(std::string description, std::string logContext) {
    return [=](int code, const std::string& message) {
        Engine::Log::Info(FailureText(logContext, description, code, message));
    };
}

}
