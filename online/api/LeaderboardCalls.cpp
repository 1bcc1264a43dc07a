// Best scores of games, competitions and contests.
#include "online/api/Calls.h"
#include "online/records/LeaderboardRecords.h"

namespace Synchronisation {

using namespace Calls;
using namespace Kelvex::Synchronisation::Contest;

namespace {

// Builds the one request behind the world, school and friends tables. `filter` follows the order
// directly, so it must be empty or begin with "&". For game "g1", limit 10, ascending, and the
// school of user 7, the path is
// "/api/games/g1/best_scores?limit=10&order=asc&filter_to_organisation_of=7".
void GetBestScores(const std::string& gameId, int limit, SortOrder order, const std::string& filter,
                   WebAPI::OnLeaderboard onSuccess, WebAPI::OnError onError) {
    NetworkingUtil::Get(Url("/api/games/", gameId, "/best_scores?limit=", limit, "&order=",
                            WebAPI::OrderString(order), filter),
                        onSuccess, onError, WebAPI::GetAuthenticationHeaders());
}

}

// Has no filter and so needs no user id: unlike the school and friends tables, it can be asked for
// with nobody signed in.
void WebAPI::GetWorldLeaderboard(const std::string& gameId, int limit, SortOrder order, OnLeaderboard onSuccess,
                                 OnError onError) {
    GetBestScores(gameId, limit, order, "", onSuccess, onError);
}

// The filter names the user, not the school, so the server has to find the school itself.
// `CurrentUserId` throws before any request when nobody is signed in.
void WebAPI::GetSchoolLeaderboard(const std::string& gameId, int limit, SortOrder order, OnLeaderboard onSuccess,
                                  OnError onError) {
    GetBestScores(gameId, limit, order, "&filter_to_organisation_of=" + std::to_string(CurrentUserId()), onSuccess,
                  onError);
}

// Differs from the school table in the filter's name only, and throws in the same way without a
// user.
void WebAPI::GetFriendsLeaderboard(const std::string& gameId, int limit, SortOrder order, OnLeaderboard onSuccess,
                                   OnError onError) {
    GetBestScores(gameId, limit, order, "&filter_to_friends_of=" + std::to_string(CurrentUserId()), onSuccess,
                  onError);
}

// Any value other than `Ascending` gives "desc".
std::string WebAPI::OrderString(SortOrder order) { return order == SortOrder::Ascending ? "asc" : "desc"; }

// Takes neither limit nor order. Unlike the tables of games it wraps `onError`, so a 401 also
// leads to sign-in.
void WebAPI::GetCompetitionLeaderboard(const std::string& competitionId,
                                       On<Kelvex::Synchronisation::CompetitionLeaderboardResponse> onSuccess,
                                       OnError onError) {
    NetworkingUtil::Get(Url("/api/competitions/", competitionId), onSuccess, ThenCheck(onError),
                        GetAuthenticationHeaders());
}

// Types other than `School` and `Student` ask for the daily table. A student table for contest 12
// in the user's own school gives "/api/student/contest/leaderboard/student?id=12&scope=local".
void WebAPI::GetContestLeaderboard(ContestLeaderboardType type, ContestScope scope,
                                   On<ContestLeaderboardResponse> onSuccess, OnError onError,
                                   std::optional<int> contestId) {
    const char* kind = type == ContestLeaderboardType::School    ? "school"
                       : type == ContestLeaderboardType::Student ? "student"
                                                                 : "daily";
    // The path ends in "?" and the optional id in "&", so the scope can follow directly whether
    // there is an id or not.
    auto url = Url("/api/student/contest/leaderboard/", kind, "?");
    if (contestId) url += "id=" + std::to_string(*contestId) + "&";
    url += scope == ContestScope::MySchool ? "scope=local" : "scope=global";
    NetworkingUtil::Get(url, onSuccess, ThenCheck(onError), GetAuthenticationHeaders());
}

// Hands the text of the answer to the caller, unlike the marks for learner and pet rewards, which
// drop it. A 401 goes to `onError` alone.
void WebAPI::MarkContestRewardAsSeen(int rewardId, OnText onSuccess, OnError onError) {
    NetworkingUtil::PutJson(Url("/api/contest_rewards/", rewardId, "/mark_seen"), "", onSuccess, onError,
                            GetAuthenticationHeadersWithXsrf());
}

}
