/*
 * Joins the questions to the race on this device. StartGame only enters the lobby; once the
 * countdown is over, the first question is asked and the cars set off. A right answer boosts the
 * local car, and the next question waits for the lockout to end. The local car's finish reports
 * the time and leads to the end screen.
 */
#include "games/streetracer3d/StreetRacer3DGame.h"

#include "engine/scenes/Scenes.h"
#include "games/streetracer3d/PlayerController.h"
#include "games/streetracer3d/StreetRacer3DMultiplayer.h"

namespace Kelvex::Games::StreetRacer3D {

void StreetRacer3DGame::StartGame() { _multiplayer->JoinGame(); }

void StreetRacer3DGame::StartRace() {
    _gameLifecycle->AskQuestion();
    _playerController->StartRace();
}

void StreetRacer3DGame::QuestionAnsweredCorrectly(const Answer& answer) { _playerController->LocalCar()->Boost(answer.Value); }
void StreetRacer3DGame::CorrectAnswerLockoutEnded(const Answer&) { _gameLifecycle->AskQuestion(); }
void StreetRacer3DGame::QuestionAnsweredIncorrectly(const Answer&) { _playerController->LocalCar()->Slow(); }

void StreetRacer3DGame::FinishPlaying() {
    // 48.37 seconds are reported as 483.
    float seconds = _playerController->MyScore();
    if (Scenes::ActiveName() == "racing3D" && seconds < QUICK_RACE)
        MessageBroker::Instance().PublishMessage(Message("Street Racer completed within 50 seconds"));
    // In tenths of a second
    _gameLifecycle->FinishPlaying(int(std::floor(seconds * 10)), true);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(StreetRacer3DGame)

}
