/*
 * Runs the game's course: a right answer brings pods, used up turns bring the next question, and
 * the last pod or the time limit brings the end. BallManager calls back into StartQuestionTime and
 * EndGame.
 */
#include "games/dozeved/DozevedGame.h"

namespace Kelvex::Games::Dozeved {

void DozevedGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

// Without this the delayed step to the end screen wouldn't come.
void DozevedGame::OnFrame() { _timer.Tick(Time::Step()); }

void DozevedGame::StartGame() {
    TimeLimit::Start(_timeout, {this, &DozevedGame::EndGame});
    _dozevedTargets->GameStart();
    _gameLifecycle->AskQuestion();
}

void DozevedGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    _gameLifecycle->HideQuestions();
    _dozevedTargets->Show();
    // The answer's value is the number of pods that may be flung before the next question.
    _ballManager->StartPlayTime(answer.Value);
}

void DozevedGame::StartQuestionTime() {
    // The question comes after a delay, and the game may have ended meanwhile.
    if (!_ended) _gameLifecycle->AskQuestion();
}

void DozevedGame::EndGame() {
    // Both the time limit and the last pod lead here; only the first to come may report results.
    if (_gameLifecycle->FinishedPlaying() || _ended) return;
    _ended = true;
    _gameLifecycle->HideQuestions();
    int score = _ballManager->Score;
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->ShowLocalGameResults({{score, ResultType::MainScore}, {_dozevedTargets->TargetsHit, ResultType::ObjectsHit}});
    _endTransition->BeginEndTransition();
    _timer.AddEvent(_endScreenDelay, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

REGISTER_TYPE(DozevedGame)

}
