/*
 * Alternates questions with turns at the cake until the monster is full or the clock runs out. An
 * answer sets the number of turns and lets the clock go on; the last turn ends the grabbing and,
 * after a short delay, brings the next question, which stops the clock. Winning and running out of
 * time both check IsOver first, so only the earlier one counts.
 */
#include "games/cakestack3d/CakeStack3DGame.h"

#include "core/messaging/MessageBroker.h"
#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "games/cakestack3d/cake/CakeStack.h"
#include "games/cakestack3d/hand/GrabbingHandCursor.h"
#include "games/cakestack3d/monster/CakeMonster.h"

namespace Kelvex::Games::CakeStack3D {

using Common::ResultType;

void CakeStack3DGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

void CakeStack3DGame::StartGame() {
    // Has to be started before AskQuestion, which pauses it.
    _countdownClock->StartClock(_gameTimeout, {this, &CakeStack3DGame::TimeIsUp});
    _cakeStack->QueueStartingSlices();
    AskQuestion();
}

void CakeStack3DGame::CorrectAnswerLockoutEnded(const Common::Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    if (IsOver()) return;
    _gameLifecycle->HideQuestions();
    _countdownClock->Resume();
    _remainingTurns = answer.Value;
    if (_remainingTurns <= 0) return EndTurns();
    _cakeStack->EnterGrabMode();
    _monster->EnterGrabMode();
    _grabbingHandCursor->Show();
}

void CakeStack3DGame::UseTurn() {
    // Only the step to exactly 0 ends the turns, so a use beyond that doesn't end them twice.
    if (!IsOver() && --_remainingTurns == 0) EndTurns();
}

void CakeStack3DGame::EndTurns() {
    _cakeStack->ExitGrabMode();
    _monster->ExitGrabMode();
    _grabbingHandCursor->Hide();
    // Drops a question that is still waiting, or two would be asked.
    _askQuestionDelayTween.Stop();
    _askQuestionDelayTween = Animate::Call(*this, ASK_QUESTION_DELAY, {this, &CakeStack3DGame::AskQuestion});
}

void CakeStack3DGame::AskQuestion() {
    if (IsOver()) return;
    _gameLifecycle->AskQuestion();
    _countdownClock->Pause();
}

// With 200.05 of 240 seconds left this gives 399, rounded down from 399.5.
int CakeStack3DGame::SecondsSinceStart() const { return int(std::floor((_gameTimeout - _countdownClock->RemainingSeconds()) * 10)); }

void CakeStack3DGame::TimeIsUp() {
    if (IsOver()) return;
    _askQuestionDelayTween.Stop();
    _gameLifecycle->FinishPlaying(0, false);
    // How near it was.
    auto eaten = Utils::SafeString::Format("{0} / {1}", _monster->Score(), _monster->MaximumScore());
    _gameLifecycle->ShowLocalGameResults({{eaten, ResultType::ObjectsCollected}});
    _cakeStack->ExitGrabMode();
    GoToEndScreen();
}

void CakeStack3DGame::WinGame() {
    if (IsOver()) return;
    _countdownClock->Pause();
    _askQuestionDelayTween.Stop();
    // Read after the pause, so that the score stands still. The limit of 700 below is 70 seconds.
    int score = SecondsSinceStart();
    if (World::Now().ActiveScene().Name() == "cakestack" && score <= ACHIEVEMENT_TIME_SINCE_START)
        Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Rari Duzazazu Quick Completion"));
    _grabbingHandCursor->Hide();
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->ShowLocalGameResults({{_metadata->FormatScore(score), ResultType::MainScore}});
    _cakeStack->StartDestroyingSlices();
    Animate::Call(*this, _exitDelay, {this, &CakeStack3DGame::GoToEndScreen});
}

void CakeStack3DGame::GoToEndScreen() {
    _grabbingHandCursor->Hide();
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(CakeStack3DGame)

}
