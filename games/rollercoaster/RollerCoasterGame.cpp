/*
 * Leads the ride from a warm-up view through question time and play time by turns until the finish
 * line. Right answers add their value to _batch; once it reaches _batchSize, targets are laid out
 * for as long as the batch is worth, and the timer then brings the questions back. OnFrame drives
 * that timer and drains the batch meanwhile. Chair reads PlayTime to know when it may be steered.
 */
#include "games/rollercoaster/RollerCoasterGame.h"

#include "engine/time/Time.h"
#include "games/rollercoaster/ride/CameraFlipper.h"
#include "games/rollercoaster/ride/Chair.h"
#include "games/rollercoaster/targets/Target.h"
#include "games/rollercoaster/track/RoadBuilder.h"

namespace Kelvex::Games::RollerCoaster {

REGISTER_TYPE(RollerCoasterGame)

bool RollerCoasterGame::PlayTime = false;

void RollerCoasterGame::OnCreated() {
    Game::OnCreated();
    // The flag is static and outlives a ride, so one left during play time would pass it on as
    // true.
    PlayTime = false;
    _dollyController->CrossedFinishLine.Add({this, &RollerCoasterGame::CrossedFinishLine});
    // The path below is made from what is built here, so this has to come first.
    _roadBuilder->BuildRoad();
    constexpr float cheering = 1;
    _dollyController->CreatePath({_roadBuilder->GetDollyPos(), _roadBuilder->GetDollyBases(), TIME_PER_SEGMENT, cheering});
}

void RollerCoasterGame::StartGame() {
    Ready = true;
    StartTheGameIfReadyAndAvatarLoaded();
}

void RollerCoasterGame::StartTheGameIfReadyAndAvatarLoaded() {
    // The exchange stands last so that _started is set only once both conditions hold; a further
    // call then stops here.
    if (!Ready || !_chair->AvatarLoaded() || std::exchange(_started, true)) return;
    _timer.AddEvent(_warmupCameraIntro, {this, &RollerCoasterGame::SetOff});
    ShowQuestionView(_warmupCameraIntro);
}

void RollerCoasterGame::SetOff() {
    _dollyController->StartMoving();
    StartQuestionTime();
}

void RollerCoasterGame::StartQuestionTime() {
    PlayTime = false;
    PlayMusic(_questionTimeMusic);
    _gameLifecycle->AskQuestion();
    ShowQuestionView(_transitionDuration);
}

void RollerCoasterGame::CorrectAnswerLockoutEnded(const Common::Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    // A lockout can end after the finish line, and neither a question nor play time may start
    // then.
    if (_gameLifecycle->FinishedPlaying()) return;
    _batch += float(answer.Value);
    // With a batch size of 5, a batch of 4 and an answer worth 2 make 6, which lasts 12 seconds at
    // 2 seconds per coin.
    if (_batch >= float(_batchSize)) StartPlayTime();
    else _gameLifecycle->AskQuestion();
}

void RollerCoasterGame::StartPlayTime() {
    PlayTime = true;
    PlayMusic(_playTimeMusic);
    _gameLifecycle->HideQuestions();
    ShowPlayView();
    float duration = _secondsPerCoin * _batch;
    _riders->ScatterTargetsForPeriod(duration);
    _timer.AddEvent(duration, {this, &RollerCoasterGame::StartQuestionTime});
}

void RollerCoasterGame::OnFrame() {
    _timer.Tick(Time::Step());
    _bar->SetProgress(_batch / float(_batchSize));
    // At 2 seconds per coin this takes 0.5 per second, so the bar nears zero as play time ends.
    // The small rest counts towards the next batch.
    if (PlayTime) _batch -= Time::Step() / _secondsPerCoin;
}

void RollerCoasterGame::CrossedFinishLine() {
    using Common::ResultType;
    // No question comes after the end.
    _timer.ClearAllEvents();
    _gameLifecycle->HideQuestions();
    _gameLifecycle->ShowLocalGameResults({{_chair->Score(), ResultType::MainScore}, {_chair->MaxCombo(), ResultType::BestCombo}});
    _gameLifecycle->FinishPlaying(_chair->Score(), true);
    // The car rides on, out of sight.
    _flipper->Object().SetParent(nullptr);
    ShowPlayView();
    // Has to be added after the events were cleared, or it would go with them.
    _timer.AddEvent(CHEER_TIME, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

void RollerCoasterGame::PlayMusic(const AssetRef<AudioClip>& music) {
    if (!_musicSource) return;
    _musicSource->Stop();
    _musicSource->clip = music;
    _musicSource->Play();
}

void RollerCoasterGame::ShowQuestionView(float duration) {
    _flipper->SetCameraPos(duration, _questionTimeCameraOffset, _questionTimeCameraFocusOffset);
}

void RollerCoasterGame::ShowPlayView() {
    _flipper->SetCameraPos(_transitionDuration, _playTimeCameraOffset, _playTimeCameraFocusOffset);
}

}
