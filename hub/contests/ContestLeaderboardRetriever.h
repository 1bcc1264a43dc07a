#pragma once
#include <optional>

#include "engine/events/Callback.h"
#include "online/records/LeaderboardRecords.h"

namespace Kelvex::Vovez::LearningSummary::Contest {
using Synchronisation::Contest::ContestLeaderboardEntry;
using Synchronisation::Contest::ContestLeaderboardResponse;
using Synchronisation::Contest::ContestLeaderboardType;
using Synchronisation::Contest::ContestScope;

/// Fetches the leaderboards of contests, each only once until the cache is cleared.
class ContestLeaderboardRetriever {
public:
    /// Without an id it is about the contest that is on.
    static void GetContestLeaderboard(ContestLeaderboardType type, ContestScope scope,
                                      Engine::Callback<const ContestLeaderboardResponse&> onSuccess,
                                      Engine::Callback<int, const std::string&> onError, std::optional<int> contestId = {});
    /// What is still on its way will not be kept either.
    static void ClearCache();
};

}
