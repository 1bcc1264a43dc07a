/*
 * Switches between questions and flights and ends the game. Right answers add to a bank of turns,
 * and once it reaches the threshold the whole bank goes to the rings and the glider. EndPlayTime
 * brings the questions back. FinishGame and TimeoutGame both report a result, show it and leave
 * for the end screen after a delay.
 */
#include "games/glider/GliderGame.h"

#include "core/language/ScriptLocalization.h"
#include "core/messaging/MessageBroker.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "framework/game/TimeLimit.h"
#include "games/glider/GliderScoreboard.h"
#include "games/glider/flight/GliderController.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(GliderGame)

void GliderGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

void GliderGame::StartGame() {
    _startTime = Time::RealSeconds();
    _gameLifecycle->AskQuestion();
    Common::TimeLimit::Start(_timeoutDuration, {this, &GliderGame::TimeoutGame});
}

// Drives the delay set in ShowResults; without it the end screen would never come.
void GliderGame::OnFrame() { _timer.Tick(Time::Step()); }

void GliderGame::QuestionAnsweredCorrectly(const Common::Answer& answer) {
    _turnBank += answer.Value;
    _gliderController->ProgressBar()->SetProgress(float(_turnBank) / float(_playThreshold));
    // While the avatar is still being fetched, the turns are kept.
    if (_turnBank < _playThreshold || _gliding || !_gliderController->IsReady()) return;
    _gliding = true;
    // The surplus is flown too: a bank of 4 and an answer worth 3 give 7 turns, and the bank is
    // empty again.
    int turns = std::exchange(_turnBank, 0);
    _ringController->EnableCurrentTrack(turns);
    _gliderController->PlayTimeStart(turns);
}

void GliderGame::CorrectAnswerLockoutEnded(const Common::Answer&) {
    // Relies on _gliding as QuestionAnsweredCorrectly left it.
    if (_gliding) _gameLifecycle->HideQuestions();
    else _gameLifecycle->AskQuestion();
}

void GliderGame::EndPlayTime() {
    _gliding = false;
    _ringController->DisableCurrentTrack();
    _gliderController->QuestionTimeStart();
    // After the last landing the game may already be finished, and then no further question may
    // appear.
    if (!_gameLifecycle->FinishedPlaying()) _gameLifecycle->AskQuestion();
}

void GliderGame::FinishGame() {
    // Too late: the game counts as not finished.
    if (_gameLifecycle->FinishedPlaying()) return;
    if (_ringScorer->Score == _ringScorer->MaximumPossibleScore() && Scenes::ActiveName() == "glider")
        Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Get all hoops in Glider"));
    // Cut off, not rounded: 83.47 seconds become 834.
    int tenths = int((Time::RealSeconds() - _startTime) * 10);
    _gameLifecycle->FinishPlaying(tenths, true);
    ShowResults(GliderScoreboard::DurationText(tenths));
}

void GliderGame::TimeoutGame() {
    // There is no time to report, so -1 takes its place.
    _gameLifecycle->FinishPlaying(-1, true);
    ShowResults(ScriptLocalization::Common::DidNotFinish_SinglePlayer());
}

void GliderGame::ShowResults(const std::string& duration) {
    _gameLifecycle->ShowLocalGameResults({{duration, Common::ResultType::MainScore},
                                          {std::to_string(_ringScorer->Score), Common::ResultType::ObjectsCollected}});
    _timer.AddEvent(_scoreScreenDelay, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

}
