/*
 * Answers leaderboard requests from a process-wide map when it can, and otherwise asks the web
 * service and keeps the successful answer. Failures go straight to the caller and are not kept, so
 * a retry asks again.
 */
#include "hub/contests/ContestLeaderboardRetriever.h"

#include <tuple>

#include "engine/base/ProcessWide.h"
#include "online/api/WebAPI.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

namespace {

using Key = std::tuple<ContestLeaderboardType, ContestScope, std::optional<int>>;
using Answers = std::map<Key, ContestLeaderboardResponse>;
/// Another one after each clearing.
Engine::ProcessWide<std::shared_ptr<Answers>> cache;

std::shared_ptr<Answers> Cache() {
    if (!*cache) *cache = std::make_shared<Answers>();
    return *cache;
}

}

void ContestLeaderboardRetriever::GetContestLeaderboard(ContestLeaderboardType type, ContestScope scope,
                                                        Engine::Callback<const ContestLeaderboardResponse&> onSuccess,
                                                        Engine::Callback<int, const std::string&> onError,
                                                        std::optional<int> contestId) {
    // A missing contest id is a key of its own, apart from every numbered contest.
    Key key(type, scope, contestId);
    auto answers = Cache();
    if (auto known = answers->find(key); known != answers->end()) {
        // The callback gets a copy, which stays intact even if the cached entry is replaced
        // meanwhile.
        auto board = known->second;
        return onSuccess(board);
    }
    // The weak pointer expires once ClearCache has released the map, so a late answer still
    // reaches the caller but does not enter the new cache.
    auto keep = [key, onSuccess, keptIn = std::weak_ptr(answers)](const ContestLeaderboardResponse& board) {
        if (auto answers = keptIn.lock()) (*answers)[key] = board;
        onSuccess(board);
    };
    ::Synchronisation::WebAPI::GetContestLeaderboard(type, scope, keep, onError, contestId);
}

void ContestLeaderboardRetriever::ClearCache() { cache->reset(); }

}
