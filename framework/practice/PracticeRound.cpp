/*
 * Answers a game's questions by itself after a short pause. Each AskQuestion schedules Answer,
 * which reports a correct answer to the game; the round goes on for as long as the game asks
 * again.
 */
#include "framework/practice/PracticeRound.h"

#include "engine/animation/Animate.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"

namespace Kelvex::Games::Common {

REGISTER_TYPE(PracticeRound)

void PracticeRound::OnStarted() {
    // The game starts only if it has reported its initialisation as complete by now.
    if (auto game = World::Now().Find<Game>(); game && _isReady) game->StartGame();
}

void PracticeRound::AskQuestion() {
    _isQuestionTime = true;
    if (!_finishedPlaying) Animate::Call(*this, pause, {this, &PracticeRound::Answer});
}

void PracticeRound::Answer() {
    // Tested again because the game may have finished during the pause.
    if (auto game = World::Now().Find<Game>(); game && !_finishedPlaying) game->CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
}

void PracticeRound::GameCrashed(const std::string& message) { Log::Error(message); }

void PracticeRound::ShowLocalGameResults(const std::vector<ResultData>& results) {
    // Only the first result is shown; an empty list leaves the text as it was.
    if (resultText && !results.empty()) resultText->SetText(results.front().resultStr);
}

void PracticeRound::GoToEndScreen() {
    if (endScreen) endScreen->SetActive(true);
}

void PracticeRound::PlayAgain() { Scenes::Reload(); }

}
