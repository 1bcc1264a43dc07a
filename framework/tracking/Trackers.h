/*
 * Names the stages that a game passes through and holds the figures that go out with its end. The
 * loading, lobby and end trackers turn each call into one message through the posting method of
 * their shared base. Two more trackers keep time and score in public fields, where other code can
 * read them. The payloads build on each other in the same way, from the time a stage took to the
 * full result of a game.
 */
#pragma once
#include <optional>

#include "engine/object/Component.h"
#include "online/metrics/MetricsRecords.h"

/// They follow a game from its download to its end and tell the learning server how far it has come.
namespace Kelvex::GamesFramework::Tracking {
using namespace Engine;

struct GameLoadingStageMetricPayload : ::Common::MetricsPayload {
    std::string stage;
    /// In milliseconds: since the app started, and since the report before.
    float total_duration = 0, stage_duration = 0;
    DESCRIBE(GameLoadingStageMetricPayload, (MetricsPayload), stage, total_duration, stage_duration)
};

struct GameEndMetricPayload : GameLoadingStageMetricPayload {
    int answers_correct = 0, answers_incorrect = 0, coins_gained = 0, coins_missed = 0;
    /// In milliseconds.
    float time_ready = 0, time_question = 0, time_play = 0, time_other = 0;
    float score = 0;
    std::string error_message;
    DESCRIBE(GameEndMetricPayload, (GameLoadingStageMetricPayload), answers_correct, answers_incorrect, coins_gained, coins_missed,
             time_ready, time_question, time_play, time_other, score, error_message)
};

class Tracker : public Component {
protected:
    // Takes the payload by its base type, so a GameEndMetricPayload can be passed as well. It
    // stays null for a stage that has nothing to tell but its name.
    static void PostTrackingMessage(const std::string& stage, std::shared_ptr<GameLoadingStageMetricPayload> payload = nullptr);

private:
    DESCRIBE(Tracker, (Component))
};

// Holds no state and checks no order: the messages go out just as the methods are called, so the
// caller must call them as things happen.
class GameLoadingTracker : public Tracker {
public:
    void TrackStartedDownloadingBundles() { PostTrackingMessage("asset_bundles_start_download"); }
    void TrackFinishedDownloadingBundles() { PostTrackingMessage("asset_bundles_end_download"); }
    void TrackDownloadingBundlesError() { PostTrackingMessage("asset_bundles_error"); }
    void TrackDownloadingQuit() { PostTrackingMessage("asset_bundles_quit"); }
    DESCRIBE(GameLoadingTracker, (Tracker))
};

class LobbyTracker : public Tracker {
public:
    void LobbyReady() { PostTrackingMessage("lobby_ready"); }
    void LobbyStarted() { PostTrackingMessage("lobby_started"); }
    void LobbyCompleted() { PostTrackingMessage("lobby_completed"); }
    DESCRIBE(LobbyTracker, (Tracker))
};

/// Reports the end with what the scene's other trackers have counted.
class GameEndTracker : public Tracker {
public:
    // Goes out without figures, as a timeout does; quitting or completing the game itself sends
    // them along.
    void GameLobbyQuit() { PostTrackingMessage("lobby_cancelled"); }
    void GameTimeout() { PostTrackingMessage("game_timeout"); }
    // Figures() is evaluated in this call, so whatever should be in the report must have been
    // counted before it.
    void GameQuit() { PostTrackingMessage("game_quit", Figures()); }
    void GameCompleted() { PostTrackingMessage("game_completed", Figures()); }
    void GameErrorQuit(const std::string& message);

private:
    static std::shared_ptr<GameEndMetricPayload> Figures();
    DESCRIBE(GameEndTracker, (Tracker))
};

/// How long the child waited, answered and played.
class GameTimeTracker : public Tracker {
public:
    // One counter for each mode but Error, which has none of its own.
    int ReadyTimeMilliseconds = 0, QuestionTimeMilliseconds = 0, PlayTimeMilliseconds = 0, OtherTimeMilliseconds = 0;

    // These five only switch the mode and add no time themselves. Until the first of them is
    // called the mode is Ready, and none of them leads back to it.
    void LobbyStarted() { _currentTimeMode = TimeMode::Other; }
    void QuestionTimeStarted() { _currentTimeMode = TimeMode::Question; }
    void PlayTimeStarted() { _currentTimeMode = TimeMode::Play; }
    void GameError() { _currentTimeMode = TimeMode::Error; }
    void CrossedFinishLine() { _currentTimeMode = TimeMode::Other; }

    void OnCreated() override;
    void OnFixedStep() override;

private:
    enum class TimeMode { Ready, Other, Question, Play, Error };
    TimeMode _currentTimeMode = TimeMode::Ready;
    double _countedUntil = 0;
    DESCRIBE(GameTimeTracker, (Tracker))
};

class ScoreTracker : public Tracker {
public:
    /// -1 before there is one.
    int Score = -1;
    DESCRIBE(ScoreTracker, (Tracker))
};

}
