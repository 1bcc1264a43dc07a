/*
 * Answers each call for a question with a correct answer worth 1 after a short pause, and so keeps
 * the game going until play is finished. Results and the end screen are shown only if their
 * objects are set.
 */
#include "games/minigolf/practice/PracticeRound.h"

#include "engine/animation/Animate.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(PracticeRound)

void PracticeRound::OnStarted() {
    // The game starts here only if GameInitialisationComplete was called earlier.
    if (auto game = World::Now().Find<Common::Game>(); game && _isReady) game->StartGame();
}

void PracticeRound::AskQuestion() {
    _isQuestionTime = true;
    if (!_finishedPlaying) Animate::Call(*this, pause, {this, &PracticeRound::GiveShot});
}

void PracticeRound::GiveShot() {
    // Asked again, since play may have finished during the pause.
    if (auto game = World::Now().Find<Common::Game>(); game && !_finishedPlaying) game->CorrectAnswerLockoutEnded({.Correct = true, .Value = 1});
}

void PracticeRound::GameCrashed(const std::string& message) { Log::Error(message); }

void PracticeRound::ShowLocalGameResults(const std::vector<Common::ResultData>& results) {
    if (resultText && !results.empty()) resultText->SetText(results.front().resultStr);
}

void PracticeRound::GoToEndScreen() {
    if (endScreen) endScreen->SetActive(true);
}

void PracticeRound::PlayAgain() { Scenes::Reload(); }

}
