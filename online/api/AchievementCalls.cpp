// Badges, trophies, ledgers and gifts.
#include "online/api/Calls.h"
#include "online/records/AchievementRecords.h"

namespace Synchronisation {

using namespace Calls;
using namespace Kelvex::Achievements;

namespace {

// Ends in a slash because a badge code or "mark_seen" is appended directly.
constexpr const char* BADGES_URL = "/api/v2/badges/";

template <class T>
void GetList(const std::string& url, WebAPI::OnList<T> onSuccess, WebAPI::OnError onError) {
    // onError is used twice: for a request that fails, and through ExtractFromResponse for an
    // answer that arrives but cannot be read. The caller therefore gets either a list or an error.
    NetworkingUtil::Get(url, ExtractFromResponse(onSuccess, onError), onError,
                        WebAPI::GetAuthenticationHeaders());
}

// Takes a body that is already text. It may be empty where the address says everything, as when a
// single trophy is marked as seen. Being a write, it uses the headers with the XSRF token.
void Put(const std::string& url, const std::string& body, WebAPI::OnText onSuccess, WebAPI::OnError onError) {
    NetworkingUtil::PutJson(url, body, onSuccess, onError, WebAPI::GetAuthenticationHeadersWithXsrf());
}

}

void WebAPI::GetBadges(OnList<BadgeData> onSuccess, OnError onError) {
    GetList<BadgeData>(Url(BADGES_URL), onSuccess, onError);
}

void WebAPI::UpdateBadge(OnText onSuccess, OnError onError, const BadgeData& badge) {
    // The code selects the badge in the address, and the whole record is the body, so fields the
    // caller left untouched are sent as well.
    Put(Url(BADGES_URL, badge.code), ToJson(badge), onSuccess, onError);
}

void WebAPI::MarkBadgesAsSeen(const std::vector<std::string>& codes, OnText onSuccess, OnError onError) {
    // The double braces make an object with one key: codes a and b become {"codes":["a","b"]}. One
    // request covers the whole list.
    Put(Url(BADGES_URL, "mark_seen"), Engine::Json{{"codes", codes}}.dump(), onSuccess, onError);
}

void WebAPI::GetTrophies(OnList<TrophyData> onSuccess, OnError onError) {
    GetList<TrophyData>(Url("/api/trophies/"), onSuccess, onError);
}

void WebAPI::MarkTrophyAsSeen(const std::string& id, OnText onSuccess, OnError onError) {
    // The id goes between two fixed parts, so trophy 7 gives /api/trophies/7/mark_seen.
    Put(Url("/api/trophies/", id, "/mark_seen"), "", onSuccess, onError);
}

// Fetches a single page. The index goes into the query unchanged, so 2 asks for page=2; going on
// to the next page and noticing the end are left to the caller.
void WebAPI::GetCoinLedger(OnList<CoinLedgerData> onSuccess, OnError onError, int pageIndex) {
    GetList<CoinLedgerData>(Url("/api/user/transactions?page=", pageIndex), onSuccess, onError);
}

void WebAPI::GetProgressLog(OnList<ProgressLogData> onSuccess, OnError onError, int pageIndex) {
    GetList<ProgressLogData>(Url("/api/user/progress_events?page=", pageIndex), onSuccess, onError);
}

void WebAPI::MarkSkillImprovementAsSeen(std::int64_t id, OnText onSuccess, OnError onError) {
    // The id is 64 bits wide and std::to_string writes it out in full; narrowing it to int on the
    // way could address another record.
    Put(Url("/api/student/skill_improvements/", id, "/mark_seen"), "", onSuccess, onError);
}

void WebAPI::GetGiftAmounts(On<GiftAmountsResponse> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url("/api/user/gifts/notification"), ExtractFromResponse(onSuccess, onError), onError,
                        GetAuthenticationHeaders());
}

void WebAPI::GetGifts(const std::string& shopType, On<GiftsResponse> onSuccess, OnError onError) {
    // The check is wrapped around onError once and the result used for both kinds of failure, so
    // an unreadable answer is followed by the same standard check as a failed request.
    auto failed = ThenCheck(onError);
    // The shop type lands in the middle of a path segment: "garden" would give
    // pending_garden_gifts.
    NetworkingUtil::Get(Url("/api/user/gifts/pending_", shopType, "_gifts"), ExtractFromResponse(onSuccess, failed), failed,
                        GetAuthenticationHeaders());
}

void WebAPI::ReceiveSingleGift(int giftId, On<ReceiveSingleGiftResponse> onSuccess, OnErrorDetailed onError) {
    // The gift is named in the address alone, so the body is just an empty JSON object.
    NetworkingUtilDetailed::PutJson(Url("/api/user/gifts/", giftId, "/receive"), "{}", onSuccess, ThenCheck(onError),
                                    GetAuthenticationHeadersWithXsrf());
}

void WebAPI::ReceiveMultipleGifts(const std::vector<int>& giftIds, On<ReceiveMultipleGiftsResponse> onSuccess,
                                  OnErrorDetailed onError) {
    // Gifts 3 and 7 travel together as {"gift_ids":[3,7]}, with one answer and one possible error
    // for the whole batch.
    NetworkingUtilDetailed::PutJson(Url("/api/user/gifts/receive_bulk"), Engine::Json{{"gift_ids", giftIds}}.dump(),
                                    onSuccess, ThenCheck(onError), GetAuthenticationHeadersWithXsrf());
}

}
