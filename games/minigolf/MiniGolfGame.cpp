/*
 * Alternates questions and shots until the round ends. Creation subscribes to the events and lays
 * out the first hole; starting sets the time limit and asks the first question. The end of a
 * correct answer's lockout shows the controls, and a ball at rest outside the hole brings the next
 * question or, with no shots left, the end of the hole. Results and timeout both finish through
 * FinishGame.
 */
#include "games/minigolf/MiniGolfGame.h"

#include "core/language/ScriptLocalization.h"
#include "engine/animation/Animate.h"
#include "framework/game/TimeLimit.h"
#include "games/minigolf/ball/MiniGolfBallController.h"
#include "games/minigolf/courses/MiniGolfCourseManager.h"
#include "games/minigolf/score/MiniGolfScorepad.h"
#include "games/minigolf/show/MiniGolfMessageDisplay.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfGame)

void MiniGolfGame::OnCreated() {
    Game::OnCreated();
    auto events = MiniGolfEvents::Instance();
    events->onResultsPropagated.Add({this, &MiniGolfGame::OnResultsPropagated});
    events->onBallStopped.Add({this, &MiniGolfGame::OnBallStopped});
    if (courseManager) courseManager->Initialise(*this, miniGolfBall, numberOfHoles);
    // Needs the holes already drawn, so the manager's setup has to come first.
    if (scorepad && courseManager) scorepad->Initialise(courseManager->Courses());
    if (messageDisplay) messageDisplay->Object().SetActive(true);
    ShowControls(false);
    _gameLifecycle->GameInitialisationComplete();
}

void MiniGolfGame::StartGame() {
    // Must be set before the question below, which is otherwise turned away.
    _initialised = true;
    Common::TimeLimit::Start(float(gameLength), {this, &MiniGolfGame::GameTimeout});
    AskQuestion();
}

void MiniGolfGame::ShowControls(bool shown) {
    // Changes the opacity alone; the object itself stays active.
    if (gameUICanvasGroup) gameUICanvasGroup->SetOpacity(shown ? 1 : 0);
}

void MiniGolfGame::AskQuestion() {
    if (!_initialised) return;
    _gameLifecycle->AskQuestion();
    ShowControls(false);
}

void MiniGolfGame::CorrectAnswerLockoutEnded(const Common::Answer&) {
    _gameLifecycle->HideQuestions();
    MiniGolfEvents::Instance()->onCorrectAnswerLockoutEnded();
    ShowControls(true);
}

void MiniGolfGame::OnBallStopped(MiniGolfBallController& ball, bool reachedHole) {
    // A ball in the hole was already reported by the hole through its course; going on here would
    // ask a question or end the hole a second time.
    if (reachedHole) return;
    if (!ball.OutOfShots()) AskQuestion();
    else if (courseManager) courseManager->OnCourseOver(false, courseManager->IsFinalCourse());
}

void MiniGolfGame::OnResultsPropagated(const MiniGolfCourseResultsContainer& container) {
    FinishGame(container.TotalScore(), &container);
}

void MiniGolfGame::FinishGame(int score, const MiniGolfCourseResultsContainer* container) {
    // The time limit can still run out while the end screen is awaited; the results shown first
    // then stand.
    if (_gameLifecycle->FinishedPlaying()) return;
    _gameLifecycle->ShowLocalGameResults(
        container ? GetResultData(*container)
                  : std::vector<Common::ResultData>{{ScriptLocalization::Common::DidNotFinish_SinglePlayer(), Common::ResultType::MainScore}});
    _gameLifecycle->FinishPlaying(score, true);
    // Whoever ran out of time has nothing more to look at.
    Animate::Call(*this, container ? endScreenDelay : 0, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

std::vector<Common::ResultData> MiniGolfGame::GetResultData(const MiniGolfCourseResultsContainer& container) {
    using Common::ResultType;
    // The first entry is the same total that is passed on as the score when play finishes.
    return {{container.TotalScore(), ResultType::MainScore},
            {container.TotalShotsTaken(), ResultType::ShotsFired},
            {container.HolesUnderPar(), ResultType::Bonus},
            {container.HolesInOne(), ResultType::Tricks}};
}

}
