/*
 * Holds the rows of three kinds of ranking as plain records: a flat list of users, a competition
 * whose rows may carry team participants, and a contest with school, student and daily boards.
 * Each response wraps its rows in one vector, which stays empty until something fills it. The
 * DESCRIBE lines list the fields by name, so a new field has to be added there as well as
 * declared.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/describe/Type.h"

namespace Synchronisation {

/// Whether a higher or a lower score is better.
enum class SortOrder { Descending, Ascending };
DESCRIBE_ENUM(SortOrder, Descending, Ascending)

}

/// Best scores of a game, competitions and contests.
namespace Kelvex::Synchronisation {

struct LeaderboardEntry {
    int user_id = 0;
    std::string user_name;
    int score = 0;
    DESCRIBE(LeaderboardEntry, (), user_id, user_name, score)
};

struct LeaderboardResponse {
    std::vector<LeaderboardEntry> scores;

    /// Whether anybody but the signed-in user is on it.
    bool IncludesOtherUsers() const;
    DESCRIBE(LeaderboardResponse, (), scores)
};

struct TeamParticipant {
    int user_id = 0;
    std::string name;
    int score = 0;
    DESCRIBE(TeamParticipant, (), user_id, name, score)
};

// The row's own score is a float, while those of its participants are whole numbers.
struct CompetitionLeaderboardEntry {
    float score = 0;
    std::string name;
    int rank = 0;
    std::vector<TeamParticipant> participants;
    DESCRIBE(CompetitionLeaderboardEntry, (), score, name, rank, participants)
};

struct CompetitionLeaderboardResponse {
    bool team_based = false;
    std::vector<CompetitionLeaderboardEntry> leaderboard;
    DESCRIBE(CompetitionLeaderboardResponse, (), team_based, leaderboard)
};

namespace Contest {

enum class ContestLeaderboardType { School, Student, Daily };
DESCRIBE_ENUM(ContestLeaderboardType, School, Student, Daily)
enum class ContestScope { All, MySchool };
DESCRIBE_ENUM(ContestScope, All, MySchool)

struct ContestLeaderboardEntry {
    /// -2 marks a gap between places.
    int position_numeric = 0;
    // The score is text here, unlike in the other rows, so comparing two of them goes by
    // characters: "9" comes after "10".
    std::string name, score;
    /// The learner's own row.
    bool me = false;
    std::string team_name;
    bool daily_winner = false;

    std::string DisplayPosition() const;
    DESCRIBE(ContestLeaderboardEntry, (), position_numeric, name, score, me, team_name, daily_winner)
};

struct ContestLeaderboardResponse {
    std::vector<ContestLeaderboardEntry> leaderboard;
    DESCRIBE(ContestLeaderboardResponse, (), leaderboard)
};

}

}
