// The account: user, rank, settings, coins, family and sign-up.
#include "engine/http/Url.h"
#include "online/api/Calls.h"
#include "online/records/AccountRecords.h"
#include "online/requests/ResendStrategy.h"
#include "online/user/User.h"

namespace Synchronisation {

using namespace Calls;

namespace {
// Url joins its pieces without adding a separator, so the slash at the end is needed:
// Url(USERS_URL, 42, "/rank") ends in /api/v2/users/42/rank.
constexpr const char* USERS_URL = "/api/v2/users/";
constexpr const char* SETTINGS_URL = "/api/user/setting";
constexpr const char* PROFILE_URL = "/api/student/profile";
}

// CurrentUserId throws when nobody is signed in. The exception then reaches the caller directly,
// before a request is made, and onError does not run.
void WebAPI::GetUser(On<Requests::WebUser> onSuccess, OnError onError) {
    GetUser(CurrentUserId(), onSuccess, onError);
}

void WebAPI::GetUser(int userId, On<Requests::WebUser> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url(USERS_URL, userId), onSuccess, ThenCheck(onError), GetAuthenticationHeaders());
}

void WebAPI::GetUserData(On<Kelvex::Core::UserData> onSuccess, OnError onError) {
    // The address and headers are built once and captured by value, so each try repeats the same
    // request. Only `failed` is new: it is handed in per try, and an unreadable answer goes to it
    // just as a failed request does.
    auto attempt = [onSuccess, url = Url("/game_api/config"), headers = GetAuthenticationHeaders()](OnError failed) {
        NetworkingUtil::Get(url, ExtractFromResponse(onSuccess, failed), failed, headers);
    };
    ResendStrategy::Start(attempt, onError, 4);
}

void WebAPI::GetUserSettings(On<Requests::Settings> onSuccess, OnErrorDetailed onError) {
    NetworkingUtilDetailed::Get(Url(SETTINGS_URL), onSuccess, ThenCheck(onError), GetAuthenticationHeaders());
}

void WebAPI::UpdateUserSettings(OnText onSuccess, OnErrorDetailed onError) {
    // What is sent is the settings object held by the current user, so a change must be made there
    // before this call. Without a user or settings nothing is sent and neither callback runs.
    auto user = Common::User::Current();
    if (!user || !user->Settings) return;
    NetworkingUtilDetailed::PutJson(Url(SETTINGS_URL), ToJson(*user->Settings), onSuccess, ThenCheck(onError),
                                    GetAuthenticationHeadersWithXsrf());
}

// Needs a signed-in user, as the id is part of the address: CurrentUserId throws otherwise.
void WebAPI::GetRank(On<Requests::UserRank> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url(USERS_URL, CurrentUserId(), "/rank"), onSuccess, ThenCheck(onError),
                        GetAuthenticationHeaders());
}

void WebAPI::GetProfileData(On<Requests::ProfileResponse> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url(PROFILE_URL), onSuccess, ThenCheck(onError), GetAuthenticationHeaders());
}

void WebAPI::GetCurrentCoins(On<CoinsResponse> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url(USERS_URL, CurrentUserId(), "/coins"), onSuccess, ThenCheck(onError),
                        GetAuthenticationHeaders());
}

void WebAPI::GetFeatures(On<Requests::Features> onSuccess, OnError onError) {
    // The id closes the query as decimal digits, so user 42 gives ?user_id=42. A further parameter
    // would have to start with an ampersand.
    NetworkingUtil::Get(Url("/api/features?user_id=", CurrentUserId()), onSuccess, ThenCheck(onError),
                        GetAuthenticationHeaders());
}

void WebAPI::GetFamilyCredentials(On<Requests::FamilyCredentials> onSuccess, OnError onError) {
    // onError is passed on as it is, so the standard check that ThenCheck adds does not follow a
    // failure here.
    NetworkingUtil::Get(Url("/api/parent/families/children"), onSuccess, onError, GetAuthenticationHeaders());
}

// The id is text from the caller and may name somebody other than the signed-in user, so
// CurrentUserId is not asked.
void WebAPI::GetPlayerDetails(const std::string& userId, On<PlayerDetailsWrapper> onSuccess,
                              OnErrorDetailed onError) {
    NetworkingUtilDetailed::Get(Url(USERS_URL, userId, "/player_details"), onSuccess, ThenCheck(onError),
                                GetAuthenticationHeaders());
}

WebAPI::Request WebAPI::CheckIfUserExists(const std::string& email, OnText onComplete, OnError onError,
                                          Headers headers) {
    // The e-mail address is escaped because it stands in the query: a bare & would end the value
    // and start another parameter, and a + is commonly read as a space. The headers come from the
    // caller, so this works before anybody signs in.
    return NetworkingUtil::Get(Url("/api/user/emails/exists?email=", Engine::EscapeUrl(email)), onComplete, onError,
                               headers);
}

WebAPI::Request WebAPI::ParentSignUp(const std::string& email, const std::string& password,
                                     const std::string& firstName, const std::string& lastName,
                                     const std::string& passwordConfirmation, bool termsOfUse, bool privacyPolicy,
                                     OnText onComplete, OnError onError, Headers headers) {
    // The personal fields sit in the nested "user" object, while the user type and both consents
    // stand beside it at the top level. The password and its confirmation are sent as given; they
    // are not compared here.
    Engine::Json body = {{"user_type", "parent"},
                         {"user",
                          {{"email", email},
                           {"password", password},
                           {"first_name", firstName},
                           {"last_name", lastName},
                           {"password_confirmation", passwordConfirmation}}},
                         {"terms_of_use", termsOfUse},
                         {"privacy_policy", privacyPolicy},
                         {"captcha_response", ""}};
    // The last argument is the time-out: 10 seconds instead of the 3 of writeTimeout. The request
    // is returned to the caller, who also supplies the headers, as there is no account yet to take
    // them from.
    return NetworkingUtil::Post(Url("/api/user/registrations"), body.dump(), onComplete, onError, headers, 10);
}

}
