#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/time/DateTime.h"

namespace Kelvex::GamesFramework::Manager {

/// What a game's questions are about.
enum class Subject { MATHS, ENGLISH, SPELLING };
DESCRIBE_ENUM(Subject, MATHS, ENGLISH, SPELLING)

/// "maths", "english" or "spelling": as it goes to the server.
std::string WireText(Subject subject);

/// Why a game ended; sent to the server by its name.
enum class GameExitReason { PlayerLeave, Completed, ErrorQuit, LobbyCancelled, ReadyCancelled, Timeout };
DESCRIBE_ENUM(GameExitReason, PlayerLeave, Completed, ErrorQuit, LobbyCancelled, ReadyCancelled, Timeout)

}

namespace Kelvex::Games {

/// The categories of the game selector.
enum class GameCategory {
    Default = 0, All = 5, Multiplayer = 6, NoTimer = 7, SchoolFavourites = 8, MyFavourites = 9,
    Simple = 15, Sport = 16, Life = 17, Puzzle = 18, Action = 19, Race = 20
};

}

namespace Synchronisation {

/// The token and the service addresses of one game session.
struct GameSessionResponseOptions {
    std::string game_token;
    std::string game_host;
    std::string progression_status_url;
    std::string skills_information_url;
    std::string competition_status_url;
    std::string challenge_status_url;
    /// Coins are multiplied when playing at home, and during a contest.
    int home_multiplier = 0;
    int contest_multiplier = 0;

    int CombinedMultiplier() const { return home_multiplier + contest_multiplier - 1; }
    DESCRIBE(GameSessionResponseOptions, (), game_token, game_host, progression_status_url, skills_information_url,
             competition_status_url, challenge_status_url, home_multiplier, contest_multiplier)
};

struct GameSessionResponse {
    GameSessionResponseOptions options;
    DESCRIBE(GameSessionResponse, (), options)
};

struct GameStatisticsResponse {
    int play_count = 0;
    std::string last_played_timestamp;
    int best_score = 0;
    std::string best_score_timestamp;

    /// In local time; the earliest date there is when the game was never played.
    Engine::DateTime LastPlayedTimestamp() const;
    Engine::DateTime BestScoreTimestamp() const;
    DESCRIBE(GameStatisticsResponse, (), play_count, last_played_timestamp, best_score, best_score_timestamp)
};

struct GamesSettingsResponse {
    bool multiplayer_enabled = false;
    DESCRIBE(GamesSettingsResponse, (), multiplayer_enabled)
};

}

namespace Synchronisation::Requests {

/// One game that the learner may play; the ranks say how often it is played, by the learner and at school.
struct Game {
    std::string code;
    std::string category;
    std::optional<int> personal_rank;
    std::optional<int> school_rank;

    Kelvex::Games::GameCategory Category() const { return GetGameCategory(category); }
    static Kelvex::Games::GameCategory GetGameCategory(const std::string& webCategory);
    DESCRIBE(Game, (), code, category, personal_rank, school_rank)
};

struct AvailableGames {
    std::vector<Game> games;
    DESCRIBE(AvailableGames, (), games)
};

/// A subject choice of the game selector.
struct Subject {
    static constexpr const char* MATHS = "maths";
    static constexpr const char* ENGLISH = "english";
    static constexpr const char* SPELLING = "spelling";
    static constexpr const char* LOCALISED_DISPLAY_NAME_KEY_BASE = "Common/SubjectDisplayName_";
    std::string subject;

    static std::string GetLocalisedDisplayName(const std::string& internalSubjectName);
    DESCRIBE(Subject, (), subject)
};

}
