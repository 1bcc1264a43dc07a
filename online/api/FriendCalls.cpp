// Friends and friend requests.
#include "online/api/Calls.h"
#include "online/records/FriendRecords.h"

namespace Synchronisation {

using namespace Calls;

namespace {

// Has no slash at the end, because the bare address is used for the list and for new requests.
// Anything appended must bring its own slash.
constexpr const char* FRIENDSHIPS_URL = "/api/friendships";

void PostFriendCode(const std::string& url, const std::string& friendCode, WebAPI::OnText onComplete,
                    WebAPI::OnErrorDetailed onError) {
    // Validating and submitting send the same body, {"code": ...}, and differ only in the address.
    // A failure reaches the caller first and is then followed by the standard check.
    NetworkingUtilDetailed::Post(url, Engine::Json{{"code", friendCode}}.dump(), onComplete, ThenCheck(onError),
                                 WebAPI::GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

}

void WebAPI::GetFriendships(OnList<Friendship> onComplete, OnErrorDetailed onError) {
    NetworkingUtilDetailed::Get(Url(FRIENDSHIPS_URL), onComplete, ThenCheck(onError), GetAuthenticationHeaders());
}

void WebAPI::GetPendingFriendships(OnList<Friendship> onComplete, OnErrorDetailed onError) {
    // The same record type as the full list, but from /api/friendships/pending.
    NetworkingUtilDetailed::Get(Url(FRIENDSHIPS_URL, "/pending"), onComplete, ThenCheck(onError),
                                GetAuthenticationHeaders());
}

void WebAPI::GetFriendshipDetails(int friendshipId, On<FriendshipDetails> onComplete, OnErrorDetailed onError) {
    // The number identifies the friendship, not the friend: 15 gives /api/friendships/15.
    // Accepting and declining expect the same kind of id.
    NetworkingUtilDetailed::Get(Url(FRIENDSHIPS_URL, "/", friendshipId), onComplete, ThenCheck(onError),
                                GetAuthenticationHeaders());
}

void WebAPI::ValidateFriendRequest(const std::string& friendCode, OnText onComplete, OnErrorDetailed onError) {
    // Asks about a code at a separate address. Nothing here ties it to SubmitFriendRequest, so a
    // caller that wants the check first has to wait for onComplete before submitting.
    PostFriendCode(Url(FRIENDSHIPS_URL, "/validate"), friendCode, onComplete, onError);
}

void WebAPI::SubmitFriendRequest(const std::string& friendCode, OnText onComplete, OnErrorDetailed onError) {
    // Posts to the bare address, the same one that GetFriendships reads.
    PostFriendCode(Url(FRIENDSHIPS_URL), friendCode, onComplete, onError);
}

void WebAPI::AcceptFriendRequest(int friendshipId, OnText onComplete, OnErrorDetailed onError) {
    // The address carries both the friendship and the action, so the body stays empty.
    NetworkingUtilDetailed::PutJson(Url(FRIENDSHIPS_URL, "/", friendshipId, "/accept"), "", onComplete,
                                    ThenCheck(onError), GetAuthenticationHeadersWithXsrf());
}

void WebAPI::DeclineFriendRequest(int friendshipId, OnText onComplete, OnError onError) {
    // Declining deletes the friendship itself instead of calling an action on it as accepting
    // does. The plain error type here selects NetworkingUtil and the matching overload of
    // ThenCheck.
    NetworkingUtil::Delete(Url(FRIENDSHIPS_URL, "/", friendshipId), onComplete, ThenCheck(onError),
                           GetAuthenticationHeadersWithXsrf());
}

}
