/*
 * Alternates between questions and runs. Correct answers fill the bank; a full one starts the run
 * at once, but its time counts only from the end of the answer's lockout. OnFrame then counts down
 * and leads back to questions, or to the results once the game clock has run out. That clock is
 * paused during questions.
 */
#include "games/zazarudeda/ZazaruDedaGame.h"

#include "games/zazarudeda/ScoreController.h"
#include "games/zazarudeda/runner/AvatarDisplacementController.h"
#include "games/zazarudeda/runner/CollisionController.h"
#include "games/zazarudeda/runner/InputController.h"
#include "games/zazarudeda/runner/ObstaclesController.h"
#include "games/zazarudeda/stage/AvatarCameraController.h"
#include "games/zazarudeda/stage/ZazaruDedaAudioController.h"
#include "online/records/GameMetadata.h"

namespace Kelvex::Games::ZazaruDeda {

void ZazaruDedaGame::OnCreated() {
    Game::OnCreated();
    _playTimeBar->SetProgress(0);
    StartRoutine(*this, ReportWhenReady());
}

Routine ZazaruDedaGame::ReportWhenReady() {
    // StartMoving uses the runner's parent and the street straight away, so the game is reported
    // as ready only when both are there.
    co_await Until([this] { return _avatarDisplacementController->IsReady(); });
    _gameLifecycle->GameInitialisationComplete();
}

void ZazaruDedaGame::StartGame() {
    _countdownClock->StartClock(float(_gameLength), {this, &ZazaruDedaGame::GameTimeOut});
    _avatarDisplacementController->StartMoving();
    _gameLifecycle->AskQuestion();
    // Paused as soon as it is started, so the first questions take nothing from the game's length.
    _countdownClock->Pause();
}

// Questions

void ZazaruDedaGame::QuestionAnsweredCorrectly(const Answer& answer) {
    _turnBank += answer.Value;
    ShowBank();
    if (_turnBank >= _turnsPerBatch) EnterPlayTime();
}

void ZazaruDedaGame::CorrectAnswerLockoutEnded(const Answer&) {
    // Without a full bank there is no run to begin, and the next question follows.
    if (!_isInRun) return _gameLifecycle->AskQuestion();
    // Subtracts the price instead of clearing the bank, so a surplus is kept: 6 with a batch of 5
    // leaves 1 for the next run.
    _turnBank -= _turnsPerBatch;
    _gameLifecycle->HideQuestions();
    _playTime = true;
}

void ZazaruDedaGame::ShowBank() { _playTimeBar->SetProgress(float(_turnBank) / float(_turnsPerBatch)); }

void ZazaruDedaGame::EnterQuestionTime() {
    _playTime = false;
    // The bar showed the run's remaining time until now; this turns it back to the bank.
    ShowBank();
    ExitPlayTime();
    _gameLifecycle->AskQuestion();
    _countdownClock->Pause();
    _isInRun = false;
}

// Runs

void ZazaruDedaGame::EnterPlayTime() {
    _isInRun = true;
    // By default 5 turns of 4 seconds, so 20 seconds.
    _playTimeRemaining = PlayTimeLength();
    _cameraController->ApplyPlayTimeCamera();
    _avatarDisplacementController->ResetSpeedToPlayTimeSpeed();
    _inputController->EnterPlayTime();
    _obstaclesController->EnterPlayTime();
    _musicController->EnterPlayTime();
    _scoreController->StartRecordingScore();
    _countdownClock->Resume();
}

void ZazaruDedaGame::OnFrame() {
    if (!_playTime) return;
    _playTimeRemaining -= Time::Step();
    if (_playTimeRemaining > 0) _playTimeBar->SetProgress(_playTimeRemaining / PlayTimeLength());
    else if (_gameFinished) EndPlayTime();
    else EnterQuestionTime();
}

void ZazaruDedaGame::ExitPlayTime() {
    _cameraController->ApplyQuestionTimeCamera();
    _avatarDisplacementController->ResetSpeedAndPosition();
    _inputController->ExitPlayTime();
    _obstaclesController->ExitPlayTime();
    _musicController->EnterQuestionTime();
    _scoreController->StopRecordingScore();
}

void ZazaruDedaGame::EndPlayTime() {
    // Once play is finished, no results are handed in a second time.
    if (_gameLifecycle->FinishedPlaying()) return;
    _playTime = _isInRun = false;
    ExitPlayTime();
    // Not before, or the child would stop steering.
    TimeLimit::OfScene()->SayTimeIsUp();
    // ExitPlayTime has stopped the recording, but the total is still there to be read.
    int score = _scoreController->CurrentScore();
    _gameLifecycle->ShowLocalGameResults({{_gameLifecycle->Metadata()->FormatToWebScore(float(score)), ResultType::MainScore},
                                          {_collisionController->BoostsCollected(), ResultType::ObjectsCollected},
                                          {_collisionController->ObstaclesHit(), ResultType::TimesDamaged}});
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(ZazaruDedaGame)

}
