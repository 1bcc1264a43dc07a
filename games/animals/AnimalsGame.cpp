/*
 * Runs the turns of a game and decides when the question is seen. A right answer adds turns, each
 * turn offers a random animal, and the end of a turn leads to the next one through a timer. When
 * no turns are left, the state of the lifecycle controller decides whether a new question comes at
 * once or waits for the next category. The turn count and two flags carry that decision from one
 * call to the next.
 */
#include "games/animals/AnimalsGame.h"

#include "games/animals/AnimalsMultiplayer.h"
#include "games/animals/panels/AnimalsPlayerPanelController.h"
#include "games/animals/players/AnimalsDragController.h"
#include "games/animals/rounds/AnimalsGameLifecycleController.h"

namespace Kelvex::Games::Animals {

using enum AnimalsGameLifecycleState;

void AnimalsGame::StartGame() { _multiplayer->JoinGame(); }

void AnimalsGame::LobbyComplete() {
    _gameLifecycle->AskQuestion();
    _gameLifecycleController->BeginLifecycle(_multiplayer->RoomId());
}

// Turns

void AnimalsGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    if (_tutorialScreen) _tutorialScreen->SetActive(true);
    // Added, not set, so turns that are still open are kept: with 1 left and an answer worth 2,
    // there are 3.
    _numTurns += answer.Value;
    StartNewTurn();
}

void AnimalsGame::StartNewTurn() {
    if (_numTurns > 0) {
        _gameLifecycle->HideQuestions();
        auto& animal = _animals.at(std::size_t(Random::Int(0, int(_animals.size()))));
        _button->sprite = animal._buttonImageNormal;
        _button->Object().SetActive(true);
        _dragController->CurrentAnimal = &animal;
    } else if (_gameLifecycleController->State() == Placement) {
        _gameLifecycle->AskQuestion();
    } else {
        // Not the time for a question, so StartingNewCategory() asks it later.
        _shouldAskNewQuestionOnNewCategory = true;
    }
}

void AnimalsGame::EndTurn() {
    --_numTurns;
    _button->Object().SetActive(false);
    constexpr float pause = 2;
    // The count is already lowered when this fires. After an answer worth 2, the first EndTurn()
    // leaves 1 and another animal comes; the second leaves 0 and a question is due.
    _timer.AddEvent(pause, {this, &AnimalsGame::StartNewTurn});
}

/// The question comes back right after this.
void AnimalsGame::IncorrectAnswerLockoutEnded(const Answer&) { _timer.AddEvent(0, {this, &AnimalsGame::HideQuestionDuringScores}); }
void AnimalsGame::HideQuestionDuringScores() {
    if (_gameLifecycleController->State() == Scores) ShowingScores();
}

// Rounds

void AnimalsGame::ShowingScores() {
    if (_numTurns <= 0) _gameLifecycle->HideQuestions();
}

void AnimalsGame::StartingNewCategory() {
    // Leaves both flags as they are, for a later category that starts without open turns.
    if (_numTurns > 0) return;
    // Each exchange reads its flag and clears it in one step, so it works once. LobbyComplete()
    // has already asked the first question, which is why the first round shows nothing here.
    if (std::exchange(_shouldAskNewQuestionOnNewCategory, false)) _gameLifecycle->AskQuestion();
    else if (!std::exchange(_gameJustStarted, false)) _gameLifecycle->ShowQuestions();
}

void AnimalsGame::CheckForAchievement() {
    // Reaching the limit is enough: 59 points publish nothing, 60 or 75 do.
    if (_playerPanelController->LocalPlayerPanel().Score() >= ACHIEVEMENT_SCORE && World::Now().ActiveScene().Name() == "animals")
        MessageBroker::Instance().PublishMessage(Message("Scored 60 points in Animals"));
}

void AnimalsGame::EndGame() {
    _gameLifecycle->FinishPlaying(_playerPanelController->LocalPlayerPanel().Score(), true);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(AnimalsGame)

}
