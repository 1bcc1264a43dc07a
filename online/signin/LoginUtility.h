#pragma once
#include <string>
#include <vector>

#include "engine/events/Callback.h"
#include "online/requests/Callbacks.h"
#include "online/signin/Credentials.h"

namespace Kelvex::Login {

/// How somebody signs in; the server is told the name.
enum class LoginType { standard_login, saved_login, qr_code, parent_login_as_child, guest, qr_code_deep_linking };

/// Signs accounts in with the learning server, as the web site's own form would: the sign-in page gives the
/// anti-forgery cookie, the posted account gives the session, and the user is loaded with it. One attempt at a
/// time: a new one, or `GiveUp`, ends the one before, whose late answers sign nobody in. Callers show a spinner meanwhile.
///
///     LoginUtility::Login(credentials, LoginType::standard_login, {this, &LoginScreen::OnUserLoadSuccess},
///                         {this, &LoginScreen::OnError});
class LoginUtility {
public:
    using OnSignedIn = Engine::Callback<const Credentials&>;
    using OnError = Networking::OnError;

    static void Login(const Credentials& credentials, LoginType type, OnSignedIn onSuccess, OnError onError);
    static void Login(const Credentials& credentials, LoginType type, std::vector<OnSignedIn> onSuccess,
                      OnError onError);
    static void GuestLogin(OnSignedIn onSuccess, OnError onError);
    /// Neither of the attempt's actions runs any more, if it is still going on.
    static void GiveUp();

    /// The user name of the last attempt, or none.
    static std::optional<std::string> GetLastUsername();
    /// Whether the last attempt failed with this status because of what was typed. A guest types nothing, and an account
    /// that was let in was right.
    static bool WasNameOrPasswordWrong(int code);
    /// At the weekend, before 9 and from 17 o'clock.
    static bool OutsideSchoolHours();
    /// Whether to ask if the device shall remember the account: a student, outside school hours, on a device that
    /// can keep secrets.
    static bool ShouldShowSaveCredentialsQuestionScreen();

    /// What the sign-in requests call the app.
    static std::string UserAgent();
};

}
