/*
 * Switches between questions and play on the farm until the clock runs out, then shows an outro
 * and reports the result. Correct answers add up until a batch is full, which opens a play time; a
 * timer event or an idle farm ends it and leads back to questions. The game clock is paused in
 * question time, whereas _timer runs on in every state and carries the phase changes.
 */
#include "games/zezuradev/ZezuradevGame.h"

#include "engine/log/Log.h"
#include "games/zezuradev/farm/FarmManager.h"

namespace Kelvex::Games::Zezuradev {

void ZezuradevGame::OnCreated() {
    Game::OnCreated();
    _view = _outroCameraPosition;
    PlaceCamera();
    _avatarParent->onPlaced.Add({this, &ZezuradevGame::PlaceAvatar});
}

void ZezuradevGame::OnStarted() { _gameLifecycle->GameInitialisationComplete(); }

void ZezuradevGame::OnFrame() {
    _timer.Tick(Time::Step());
    // A view that has moved is followed at once, which also cuts short a camera move under way.
    if (_view->Position() != _viewPosition) PlaceCamera();
}

void ZezuradevGame::PlaceCamera() {
    _viewPosition = _view->Position();
    _cameraMover->SetOn(false);
    _cameraMover->Object().SetPosition(_viewPosition);
    _cameraMover->Object().SetRotation(_view->Rotation());
}

void ZezuradevGame::MoveCamera(SceneObject& view, float seconds) {
    _view = view;
    // Noted together with the view; otherwise OnFrame() would take the new view for one that has
    // moved, and jump there instead of gliding.
    _viewPosition = view.Position();
    _cameraMover->MoveTo(view.Position(), view.Rotation(), seconds);
}

// Questions and play

void ZezuradevGame::StartGame() {
    MoveCamera(*_questionTimeCameraPosition, _outroDuration);
    // Has to be running before EnterQuestionTime() pauses it, so the game time is first spent in
    // the first play time.
    _clock->StartClock(float(_gameDuration), {this, &ZezuradevGame::StartOutro});
    _farmManager->SpawnFirstField();
    _farmManager->DisableFarming();
    EnterQuestionTime();
}

void ZezuradevGame::EnterQuestionTime() {
    _gameState = State::QuestionTime;
    _gameLifecycle->AskQuestion();
    _clock->Pause();
}

void ZezuradevGame::CorrectAnswerLockoutEnded(const Answer&) {
    // The outro may have begun during the lockout, and no question may follow then.
    if (_gameState == State::Cinematic) return;
    if (_answeredQuestions < _questionBatchSize) return _gameLifecycle->AskQuestion();
    // Only one batch is used up: with a batch of 5, answers worth 7 open the farm and leave 2 for
    // the next time.
    _answeredQuestions -= _questionBatchSize;
    EnterPlayTime();
}

void ZezuradevGame::EnterPlayTime() {
    _gameLifecycle->HideQuestions();
    _gameState = State::PlayTime;
    _clock->Resume();
    // With 20 seconds kept and a limit of 12, this play time gets 12 more and 8 stay in the bank.
    float extra = std::min(_bankedPlayTime, _maximumPlayTimeExtension);
    _bankedPlayTime -= extra;
    _timer.AddEvent(_playTimeDuration + extra, {this, &ZezuradevGame::ExitPlayTime});
    MoveCamera(*_playTimeCameraPosition, _cameraMoveDuration);
    _farmManager->EnableFarming();
}

void ZezuradevGame::ExitPlayTimePrematurely() {
    // Taking the event out gives back the time that was left, and keeps ExitPlayTime() from coming
    // a second time.
    _bankedPlayTime += _timer.ClearEvent({this, &ZezuradevGame::ExitPlayTime});
    ExitPlayTime();
}

/// Nothing can be done on the farm from here on, so it comes once in each play time.
void ZezuradevGame::ExitPlayTime() {
    _farmManager->DisableFarming();
    MoveCamera(*_questionTimeCameraPosition, _cameraMoveDuration);
    // The clock is paused only when this event comes, so the camera's way back still counts as
    // game time.
    _timer.AddEvent(_cameraMoveDuration, {this, &ZezuradevGame::EnterQuestionTime});
}

// The end

void ZezuradevGame::StartOutro() {
    if (_gameLifecycle->FinishedPlaying()) return;
    _gameState = State::Cinematic;
    _farmManager->DisableFarming();
    _farmManager->DisableBuilding();
    MoveCamera(*_outroCameraPosition, _outroDuration);
    // Drops any phase change still waiting, which would otherwise pull the game back to questions
    // during the outro. It has to come before EndOutro is added, or that would be lost too.
    _timer.ClearAllEvents();
    _gameLifecycle->FinishPlaying(_farmManager->TotalHarvest(), true);
    _timer.AddEvent(_outroDuration, {this, &ZezuradevGame::EndOutro});
    TellAvatar(WonGame);
}

void ZezuradevGame::EndOutro() {
    _farmManager->ShowFarmReport(*_gameLifecycle);
    _gameLifecycle->GoToEndScreen();
}

// The avatar

void ZezuradevGame::PlaceAvatar() {
    auto avatar = _avatarParent->Avatar();
    if (!avatar) return Log::Error("[ZezuradevGame] AvatarAssetBundleLoader.Collection is null.");
    avatar->Object().SetLocalScale(_avatarLocalScale);
}

void ZezuradevGame::TellAvatar(const char* move) {
    if (auto avatar = _avatarParent->Avatar()) avatar->SetTrigger(move);
}

REGISTER_TYPE(ZezuradevGame)

}
