/*
 * Reports how far a game got and how its time was spent. PostTrackingMessage stamps a payload with
 * the stage and its durations and records it. GameErrorQuit first fills one through Figures, which
 * gathers the counters of whichever trackers the world holds. GameTimeTracker supplies some of
 * them by adding up real time under the current mode at each fixed step.
 */
#include "framework/tracking/Trackers.h"

#include <cmath>

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "online/metrics/Metrics.h"
#include "questions/session/QuestionTracker.h"

namespace Kelvex::GamesFramework::Tracking {

void Tracker::PostTrackingMessage(const std::string& stage, std::shared_ptr<GameLoadingStageMetricPayload> payload) {
    static ProcessWide<std::optional<int>> previous;
    if (!payload) payload = std::make_shared<GameLoadingStageMetricPayload>();
    int total = int(float(Time::RealSeconds()) * 1000);
    payload->stage = stage;
    payload->total_duration = float(total);
    // Milliseconds since the previous message: after 1200, a message at 1500 reports 300. The
    // first has nothing before it and reports 0.
    payload->stage_duration = *previous ? float(total - **previous) : 0;
    *previous = total;
    ::Common::Metrics::RecordEventNR("GameLoadingStage", payload);
}

std::shared_ptr<GameEndMetricPayload> GameEndTracker::Figures() {
    auto payload = std::make_shared<GameEndMetricPayload>();
    auto& world = World::Now();
    // A scene without one of these trackers leaves its fields as the payload was created.
    if (auto questions = world.Find<Kelvex::Questions::QuestionTracker>()) {
        payload->answers_correct = questions->CorrectAnswers;
        payload->answers_incorrect = questions->IncorrectAnswers;
        payload->coins_gained = questions->CoinsGained;
        payload->coins_missed = questions->CoinsMissed;
    }
    if (auto time = world.Find<GameTimeTracker>()) {
        payload->time_ready = float(time->ReadyTimeMilliseconds);
        payload->time_question = float(time->QuestionTimeMilliseconds);
        payload->time_play = float(time->PlayTimeMilliseconds);
        payload->time_other = float(time->OtherTimeMilliseconds);
    }
    if (auto score = world.Find<ScoreTracker>()) payload->score = float(score->Score);
    return payload;
}

void GameEndTracker::GameErrorQuit(const std::string& message) {
    auto payload = Figures();
    payload->error_message = message;
    PostTrackingMessage("game_error", payload);
}

// Without this, the first step would also count the time before the tracker existed.
void GameTimeTracker::OnCreated() { _countedUntil = Time::RealSeconds(); }

/// Real time: a pause counts when play goes on.
void GameTimeTracker::OnFixedStep() {
    double now = Time::RealSeconds();
    int passed = int(std::nearbyint((now - _countedUntil) * 1000));
    // Returns without moving _countedUntil, so steps too short to round to a millisecond add up
    // until they do.
    if (passed <= 0) return;
    _countedUntil = now;
    // The whole interval goes to the mode that is set now, even if it changed since the last step.
    switch (_currentTimeMode) {
        case TimeMode::Ready: ReadyTimeMilliseconds += passed; break;
        case TimeMode::Question: QuestionTimeMilliseconds += passed; break;
        case TimeMode::Play: PlayTimeMilliseconds += passed; break;
        default: OtherTimeMilliseconds += passed;
    }
}

REGISTER_TYPE(GameLoadingStageMetricPayload)
REGISTER_TYPE(GameEndMetricPayload)
REGISTER_TYPE(GameLoadingTracker)
REGISTER_TYPE(LobbyTracker)
REGISTER_TYPE(GameEndTracker)
REGISTER_TYPE(GameTimeTracker)
REGISTER_TYPE(ScoreTracker)

}
