/*
 * Registers the leaderboard records, tells whether anyone else is on a board, and words a contest
 * position.
 */
#include "online/records/LeaderboardRecords.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "online/user/User.h"

namespace Kelvex::Synchronisation {

bool LeaderboardResponse::IncludesOtherUsers() const {
    // Several scores count as including others without a look at the ids, and an empty list does
    // not. A single score is compared with the current user; without one the answer is false.
    if (scores.size() != 1) return scores.size() > 1;
    auto user = Common::User::Current();
    return user && scores[0].user_id != user->Id;
}

REGISTER_TYPE(LeaderboardEntry)
REGISTER_TYPE(LeaderboardResponse)
REGISTER_TYPE(TeamParticipant)
REGISTER_TYPE(CompetitionLeaderboardEntry)
REGISTER_TYPE(CompetitionLeaderboardResponse)

namespace Contest {

std::string ContestLeaderboardEntry::DisplayPosition() const {
    return GamesFramework::Utils::OrdinalsExtensions::ToDisplayRank(position_numeric);
}

REGISTER_TYPE(ContestLeaderboardEntry)
REGISTER_TYPE(ContestLeaderboardResponse)

}

}
