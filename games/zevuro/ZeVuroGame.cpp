/*
 * Turns right answers into seconds of driving and keeps the course of a race. Coins gather in
 * _batch; once there are _batchSize of them, StartPlayTime sets _isReady, and OnFrame calls Drive
 * as soon as MayPlay allows it. While one drives, OnFrame uses up the coins, and a timer of the
 * same length brings the next question. The finish line and the clock both end in Finish;
 * whichever comes second finds FinishedPlaying and does nothing.
 */
#include "games/zevuro/ZeVuroGame.h"

#include "games/zevuro/ZeVuroMultiplayer.h"
#include "games/zevuro/shop/CameraMotionController.h"

namespace Kelvex::Games::ZeVuro {

void ZeVuroGame::StartGame() { _multiplayer->JoinGame(); }

void ZeVuroGame::StartRace() {
    _countdown->StartClock(float(GAME_LENGTH), {this, &ZeVuroGame::TimeIsUp});
    _startTime = Time::Seconds();
    StartQuestionTime();
}

void ZeVuroGame::OnFrame() {
    _timer.Tick(Time::Step());
    if (_isReady && MayPlay()) Drive();
    if (_playTime) _batch = std::max(_batch - Time::Step() / _secondsPerCoin, 0.0f);
    _bar->SetProgress(_batch / float(_batchSize));
}

void ZeVuroGame::StartQuestionTime() {
    _playTime = false;
    _steering->SetActive(false);
    _gameLifecycle->AskQuestion();
    _camera->QuestionTimeStart();
    _multiplayer->MyCart->StartQuestionTime();
}

void ZeVuroGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    // The trolley may have rolled through the checkout meanwhile, or time may be up.
    if (_gameLifecycle->FinishedPlaying()) return;
    // What is over a batch is kept and driven, too: 7 coins at 2 seconds each make 14 seconds, not
    // 10.
    _batch += float(answer.Value);
    if (_batch >= float(_batchSize)) StartPlayTime();
    else _gameLifecycle->AskQuestion();
}

void ZeVuroGame::StartPlayTime() {
    _gameLifecycle->HideQuestions();
    _isReady = true;
}

void ZeVuroGame::Drive() {
    _isReady = false;
    _playTime = true;
    _steering->SetActive(true);
    _timer.AddEvent(_batch * _secondsPerCoin, {this, &ZeVuroGame::StartQuestionTime});
    _camera->PlayTimeStart();
    _multiplayer->MyCart->StartPlayTime();
}

void ZeVuroGame::CrossFinishLine() {
    if (_gameLifecycle->FinishedPlaying()) return;
    // Whole seconds, rounded down: 75.8 become 75, and the score is 750.
    int seconds = int(Time::Seconds() - _startTime);
    _playerManager->SetPlayerScore(_playerManager->LocalPlayerIndex(), float(seconds), false);
    Finish(seconds * 10);
}

void ZeVuroGame::TimeIsUp() {
    if (_gameLifecycle->FinishedPlaying()) return;
    _playerManager->SetPlayerDidNotFinish(_playerManager->LocalPlayerIndex(), false);
    // It may still roll over the line.
    _multiplayer->MyCart->StartQuestionTime();
    _multiplayer->MyCart->CanFinish = false;
    Finish(-1);
}

void ZeVuroGame::Finish(int score) {
    _isReady = _playTime = false;
    _steering->SetActive(false);
    // Otherwise the StartQuestionTime that Drive has set would still come after the end.
    _timer.ClearAllEvents();
    _countdown->StopClock();
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(ZeVuroGame)

}
