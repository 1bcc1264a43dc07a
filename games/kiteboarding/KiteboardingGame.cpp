/*
 * Runs a round in which questions earn jumps and jumps earn points, with the clock stopped during
 * questions. StartTrick takes the rider from the water into the air, EndTrick scores, and Fly,
 * called each frame up there, decides the landing from the state it finds. Land and EndWipeout
 * both go back to IdleWater first, then offer the next jump or a question, then run what was
 * queued. A press made during a turn waits in that same queue.
 */
#include "games/kiteboarding/KiteboardingGame.h"

#include "engine/scenes/Scenes.h"

namespace Kelvex::Games::Kiteboarding {

using enum KiteboarderState;

std::string Trick::DisplayName() const {
    auto name = localizedName.Text();
    return name.empty() ? fallbackName : name;
}

void KiteboardingGame::OnCreated() {
    Game::OnCreated();
    _trickButton->SetActive(false);
    _trickNameText->Object().SetActive(false);
    SetScore(0);
    BuildRider();
}

void KiteboardingGame::OnStarted() { _gameLifecycle->GameInitialisationComplete(); }

void KiteboardingGame::OnFrame() {
    Ride();
    if (IsInAir()) Fly();
}

// Questions and play

void KiteboardingGame::StartGame() {
    // The clock is started and then paused at once, so that the first question costs no playing
    // time; CorrectAnswerLockoutEnded lets it run.
    _gameTimer->StartClock(float(_gameDuration), {this, &KiteboardingGame::Outro});
    _gameLifecycle->AskQuestion();
    _gameTimer->Pause();
}

void KiteboardingGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    _turnsRemaining += answer.Value;
    _gameLifecycle->HideQuestions();
    _trickButton->SetActive(true);
    _gameTimer->Resume();
}

void KiteboardingGame::CompletePlayTimeTurn() {
    if (_gameLifecycle->FinishedPlaying()) return;
    if (_turnsRemaining > 0) return _trickButton->SetActive(true);
    _trickNameText->Object().SetActive(false);
    _gameLifecycle->AskQuestion();
    _gameTimer->Pause();
}

void KiteboardingGame::Outro() {
    if (_gameLifecycle->FinishedPlaying()) return;
    _gameLifecycle->FinishPlaying(_score, true);
    _gameLifecycle->ShowLocalGameResults(
        {{_score, ResultType::MainScore}, {_stomps, ResultType::Tricks}, {_wipeouts, ResultType::TimesDamaged}});
    // In the air the end screen waits in the queue, which Land or EndWipeout runs. The results are
    // handed over by then, so points from this last jump don't reach them.
    if (IsInAir()) _actionQueue.push_back(&KiteboardingGame::GoToEndScreen);
    else GoToEndScreen();
}

void KiteboardingGame::SetScore(int score) {
    _score = score;
    auto format = _scoreTextFormatLocalised.Text();
    _scoreText->SetText(SafeString::Format(format.empty() ? _scoreTextFormat : format, score));
}

// Tricks

bool KiteboardingGame::IsInAir() const {
    return _kiteboarderState == PerformingTrick || _kiteboarderState == IdleAir || _kiteboarderState == WillStomp;
}

void KiteboardingGame::StartTrick() {
    if (_gameLifecycle->FinishedPlaying()) return;
    // Several presses in one turn queue a single jump, which EndTurn starts; EndTrick takes it out
    // again if the button is let go first.
    if (_kiteboarderState == Turning && (_actionQueue.empty() || _actionQueue.front() != &KiteboardingGame::StartTrick))
        _actionQueue.push_back(&KiteboardingGame::StartTrick);
    if (_kiteboarderState != IdleWater) return;
    --_turnsRemaining;
    _jumpSpeed = Random::Float(_minJumpImpulse, _maxJumpImpulse);
    _timeOfJump = Time::Seconds();
    // Up and down take the same time, so the flight lasts twice the speed over gravity: 5 * 2 / 5
    // is 2 seconds.
    _landTime = _timeOfJump + _jumpSpeed * 2 / _gravity;
    _kiteboarderState = PerformingTrick;
    auto trick = RandomItem(_tricks);
    Play(trick.AnimationName());
    _waterSpray->SetActive(false);
    _trickNameText->SetText(trick.DisplayName());
    _trickNameText->Object().SetActive(true);
}

void KiteboardingGame::EndTrick() {
    if (_kiteboarderState != PerformingTrick) {
        // Let go before the turn was over: no jump.
        if (!_actionQueue.empty() && _actionQueue.front() == &KiteboardingGame::StartTrick) _actionQueue.pop_front();
        return;
    }
    _armature->FadeIn(_idleAirAnimationName, 0.15f);
    double now = Time::Seconds(), stompsFrom = _landTime - _stompTime;
    _kiteboarderState = now > stompsFrom ? WillStomp : IdleAir;
    // The share of the time before the stomp window. With 2 seconds in the air and a window of
    // 0.35, letting go after 0.8 gives 0.8 / 1.65 * 9 = 4.4, so 5 points; inside the window the
    // share passes 1, the clamp holds the points at 10 and the doubling makes 20.
    double part = (now - _timeOfJump) / (stompsFrom - _timeOfJump);
    int points = std::clamp(int(std::ceil(part * (_maxBasicScore - 1))), _minBasicScore, _maxBasicScore);
    if (_kiteboarderState == WillStomp) points *= _stompMultiplier;
    SetScore(_score + points);
    if (_score >= ACHIEVEMENT_SCORE && Scenes::ActiveName() == "kiteboarding")
        MessageBroker::Instance().PublishMessage(Message("Scored 350 in Kiteboarding"));
    _pointsNotice->CountText(_minBasicScore, points);
    _trickButton->SetActive(false);
}

void KiteboardingGame::Fly() {
    double now = Time::Seconds();
    if (now < _landTime) {
        float t = float(now - _timeOfJump);
        return SetHeight(_seaLevel + t * _jumpSpeed - _gravity * t * t / 2);
    }
    SetHeight(_seaLevel);
    // Still holding at sea level means a fall; EndTrick would have changed the state.
    if (_kiteboarderState == PerformingTrick) return FallIn();
    if (_kiteboarderState == WillStomp) SetStomps(_stomps + 1);
    Land();
}

void KiteboardingGame::Land() {
    _kiteboarderState = IdleWater;
    _soundEffectsAudioSource->PlayOneShot(_normalSplashSound);
    Play(_idleWaterAnimationName);
    _waterSpray->SetActive(true);
    CompletePlayTimeTurn();
    RunQueuedActions();
}

void KiteboardingGame::FallIn() {
    SetWipeouts(_wipeouts + 1);
    Play(_wipeoutAnimationName);
    _kiteboarderState = Wipeout;
    _trickButton->SetActive(false);
}

void KiteboardingGame::EndWipeout() {
    _kiteboarderState = IdleWater;
    Play(_idleWaterAnimationName);
    _waterSpray->SetActive(false);
    CompletePlayTimeTurn();
    RunQueuedActions();
}

void KiteboardingGame::RunQueuedActions() {
    // Goes over a copy, since an action may change the queue itself.
    for (Action action : std::deque(_actionQueue)) {
        (this->*action)();
        if (!_actionQueue.empty()) _actionQueue.pop_front();
    }
}

REGISTER_TYPE(Trick)
REGISTER_TYPE(KiteboardingGame)

}
