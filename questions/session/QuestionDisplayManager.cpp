/*
 * Takes questions from the pool, has the display prepare them and passes the answers on. AskNext()
 * fetches a question and Ask() presents it; the display then reports either OnPrepared() or
 * OnNotToBeAsked(). A question is shown only when it is both wanted and prepared, whichever comes
 * first. After a mistake the next asking follows by itself, but after a right answer somebody has
 * to call AskQuestion(). Delayed steps remember the number of askings and give way if it has grown
 * meanwhile.
 */
#include "questions/session/QuestionDisplayManager.h"

#include "core/messaging/MessageBroker.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "questions/corrections/CorrectionsData.h"
#include "questions/session/IQuestionedGame.h"

namespace Kelvex::Questions {

using Core::Messaging::Message;
using Core::Messaging::MessageBroker;
using Corrections::CorrectionsDataContainer;
using GamesFramework::Manager::Subject;

namespace {
/// From so many failures in a row on, it waits before the next try. A batch has fewer questions: one good one is found before
/// the next batch comes.
constexpr int patientFailures = 12;
constexpr float secondsBetweenTries = 1;

Ref<IQuestionedGame> TheGame() { return World::Now().Find<IQuestionedGame>(); }
}

void QuestionDisplayManager::OnCreated() {
    CorrectionsDataContainer::Instance().CorrectionsData.Reset();
    _questionDisplay = Copy(_questionDisplayTemplate, &Object());
    _questionDisplay->RegisterCorrectAnswer({this, &QuestionDisplayManager::OnRight});
    _questionDisplay->RegisterIncorrectAnswer({this, &QuestionDisplayManager::OnWrongAnswer});
    // This sets a flag and counts nothing: two mistakes at one question still bring a single easy
    // one. A repeat does not use it up, as Ask() takes nothing from the pool.
    _questionDisplay->OnAnswerIncorrect.Add({this, [this](const std::string&) { _questionManager.MakeNextQuestionEasy(); }});
    // Comes last because the game may ask for a question right away, and that needs the display.
    if (auto game = TheGame()) game->QuestionDisplayInitialised();
}

void QuestionDisplayManager::OnFrame() {
    _timer.Tick(Time::Step());
    if (_questionDisplay) _questionDisplay->Await(_isWanted && !_isPrepared);
}

void QuestionDisplayManager::AddQuestions(const std::vector<Question>& batch) {
    _questionManager.AddQuestions(batch);
    _haveQuestions = true;
}

void QuestionDisplayManager::AskQuestion() {
    // A call that comes too early is dropped and not remembered; the caller has to ask again.
    if (!_questionDisplay || !_haveQuestions) return;
    _isWanted = true;
    AskNext();
}

void QuestionDisplayManager::AskNext() {
    _currentQuestionAttempt = 0;
    _questionDisplay->Hide();
    auto question = _questionManager.RetrieveQuestion();
    if (!question) {
        Log::Error("[QuestionDisplayManager] No question to retrieve.");
        return _onError("NO_QUESTIONS");
    }
    _asked.emplace(*question);
    Ask();
}

void QuestionDisplayManager::Ask() {
    ++_currentQuestionAttempt;
    ++_askings;
    _questionDisplay->Hide();
    // Has to be cleared before the preparation starts, or a display that is ready at once would
    // have its OnPrepared() undone.
    _isPrepared = false;
    _questionDisplay->PrepareQuestionForDisplay(_asked->Asked(), _currentQuestionAttempt, {this, &QuestionDisplayManager::OnPrepared},
                                                {this, &QuestionDisplayManager::OnNotToBeAsked});
}

void QuestionDisplayManager::OnPrepared() {
    _failures = 0;
    _isPrepared = true;
    // After a Hide() during the preparation the question stays hidden, and Show() brings it up
    // later.
    if (_isWanted) _questionDisplay->Show();
}

void QuestionDisplayManager::OnNotToBeAsked() {
    _questionManager.LeaveSequence();
    // Failures 1 to 11 go straight to the next question; from the twelfth on each one waits for
    // the timer. Only a prepared question sets the count back.
    if (++_failures < patientFailures) return AskNext();
    _timer.AddEvent(secondsBetweenTries, {this, [this, asking = _askings] {
                                              auto game = TheGame();
                                              // The game may have asked by itself meanwhile.
                                              if (asking == _askings && (!game || !game->FinishedPlaying())) AskNext();
                                          }});
}

void QuestionDisplayManager::Show() {
    _isWanted = true;
    if (_isPrepared) _questionDisplay->Show();
}

void QuestionDisplayManager::Hide() {
    _isWanted = false;
    _questionDisplay->Hide();
}

void QuestionDisplayManager::OnRight(int value, const std::string& text) {
    auto answer = _asked->MarkCorrect(text, _currentQuestionAttempt);
    // Only the first attempt counts for the corrections: a right answer after a mistake is still
    // announced, but not entered here.
    if (answer.Attempt == 1) CorrectionsDataContainer::Instance().CorrectionsData.HandleCorrectAnswer(value);
    _onCorrect(answer);
    MessageBroker::Instance().PublishMessage(Message("Question Correct"));
    // The answer is copied into the callback, as another question may have replaced _asked by the
    // time it runs.
    _timer.AddEvent(_correctLockout, {this, [this, answer] { _postCorrect(answer); }});
}

void QuestionDisplayManager::OnWrongAnswer(const std::string& text) {
    auto answer = _asked->MarkIncorrect(text, _currentQuestionAttempt);
    auto& question = _asked->Asked();
    if (answer.Attempt == 1)
        CorrectionsDataContainer::Instance().CorrectionsData.HandleIncorrectAnswer(
            {question.textNoAnswer, question.answer, text, question.ExtractPresentationType()});
    _onWrong(answer);
    MessageBroker::Instance().PublishMessage(Message("Question Incorrect"));
    _timer.AddEvent(_incorrectLockout, {this, [this, answer, asking = _askings] { GoOnAfterMistake(answer, asking); }});
}

void QuestionDisplayManager::GoOnAfterMistake(const Answer& answer, int asking) {
    // Told even when the game is over. A listener may ask a question here, which raises _askings
    // and so stops the asking below.
    _postWrong(answer);
    auto game = TheGame();
    // The game may have asked by itself meanwhile.
    if (asking != _askings || (game && game->FinishedPlaying())) return;
    auto subject = game ? game->GameSubject() : Subject::MATHS;
    // English questions repeat, maths ones unless they are free text, and other subjects go on to
    // the next. Without a game the rules for maths apply.
    bool repeats = subject == Subject::ENGLISH || (subject == Subject::MATHS && !IsMathsFTEQuestion());
    _isWanted = true;
    // Ask() keeps the attempt count, so a repeat after the first mistake is attempt 2; AskNext()
    // starts again at 1.
    repeats ? Ask() : AskNext();
}

REGISTER_TYPE(QuestionTracker)
REGISTER_TYPE(QuestionDisplayManager)

}
