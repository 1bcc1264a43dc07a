/*
 * Turns right answers into shots, shots into broken blocks and those into score, against a clock.
 * A question pauses the clock; a right answer loads shots and enables the cannon, and the end of
 * the lockout resumes the clock. When the last loaded shot has hit, a timer brings the next
 * question, and so on until the clock calls FinishPlaying, which stops the scoring and shows the
 * results after the outro.
 */
#include "games/cannonball/CannonBallGame.h"

#include "engine/scenes/Scenes.h"
#include "games/cannonball/cannon/Cannon.h"
#include "games/cannonball/castles/CastleManager.h"

namespace Kelvex::Games::CannonBall {

void CannonBallGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
    ShowScore();
}

void CannonBallGame::ShowScore() { _inGameScoreboardText->SetText(SafeString::Format(_inGameScoreboardTextPattern, _score)); }

void CannonBallGame::OnFrame() { _timer.Tick(Time::Step()); }

void CannonBallGame::StartGame() {
    // Started first because AskQuestion pauses it at once: play time runs only after
    // CorrectAnswerLockoutEnded resumes it.
    _clock->StartClock(float(_gameDuration), {this, &CannonBallGame::FinishPlaying});
    _castleManager->PlayIntro();
    AskQuestion();
}

void CannonBallGame::AskQuestion() {
    _clock->Pause();
    _gameLifecycle->AskQuestion();
}

void CannonBallGame::QuestionAnsweredCorrectly(const Answer& answer) {
    _cannon->Enable();
    _shotsAvailable += answer.Value;
}

void CannonBallGame::CorrectAnswerLockoutEnded(const Answer&) {
    _clock->Resume();
    _gameLifecycle->HideQuestions();
}

void CannonBallGame::ShotFired() {
    ++_shotsFired;
    // With 2 shots loaded, the first leaves 1 and the cannon stays enabled; the second leaves 0.
    if (--_shotsAvailable <= 0) _cannon->Disable();
}

void CannonBallGame::ShotImpacted() {
    // A ball still in flight at the end must not bring up another question.
    if (_shotsAvailable > 0 || _finishedPlaying) return;
    _cannon->Disable();
    _timer.AddEvent(_postCannonQuestionDelay, {this, &CannonBallGame::AskQuestion});
}

void CannonBallGame::DestroyedBlock(int value) {
    if (_finishedPlaying) return;
    _score += value;
    ShowScore();
}

void CannonBallGame::DestroyedCastle() {
    if (++_castlesDestroyed == 20 && Scenes::ActiveName() == "cannon-ball")
        MessageBroker::Instance().PublishMessage(Message("Cannonball 20 Castles in 1 Game"));
}

void CannonBallGame::FinishPlaying() {
    if (_gameLifecycle->FinishedPlaying()) return;
    _finishedPlaying = true;
    _inGameScoreboardContainer->SetActive(false);
    _cannon->Disable();
    _gameLifecycle->FinishPlaying(_score, true);
    _castleManager->PlayOutro();
    // Drops a question that still waits for its delay. It has to come before ShowResults is added,
    // or that would be dropped too.
    _timer.ClearAllEvents();
    _timer.AddEvent(_outroDuration, {this, &CannonBallGame::ShowResults});
}

void CannonBallGame::ShowResults() {
    _gameLifecycle->ShowLocalGameResults({{_score, ResultType::MainScore},
                                          {_chickensFreed, ResultType::ObjectsFreed},
                                          {_castlesDestroyed, ResultType::ObjectsHit},
                                          {_shotsFired, ResultType::ShotsFired}});
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(CannonBallGame)

}
