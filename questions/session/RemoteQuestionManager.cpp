/*
 * Polls the game service for questions and hands each batch to the listeners, while answers flow
 * back to the service and the learning server. StartSession() has to come first, as it creates the
 * session that polling uses. The state governs the rest: frames poll only while playing, and
 * replies that arrive after an end or an error are ignored. Repeated guessing is watched on the
 * way and brings up a warning.
 */
#include "questions/session/RemoteQuestionManager.h"

#include "core/collections/EnumUtil.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "online/api/WebAPI.h"
#include "online/metrics/Metrics.h"
#include "questions/guesses/AnswerSpamDetector.h"

namespace Kelvex::Synchronisation {

using GamesFramework::Manager::Subject;
namespace AnswerSpamDetector = Questions::AnswerSpamDetector;
using Questions::IQuestionedGame;
using ::Synchronisation::WebAPI;

void RemoteQuestionManager::StartSession(const GamesFramework::IGameSession& session) {
    _gameToken = session.GameToken();
    _gameApiSession.emplace(_gameToken, _requestTimeout, _maxErrorsBeforeFailure);
    _startTime = Time::Seconds();
    // Set before Start(), whose error callback does nothing in any other state.
    _state = LifecycleState::Playing;
    guessWarningCount = 0;
    AnswerSpamDetector::Reset();
    Log::Info("AnswerSpamDetector reset called");
    _gameApiSession->Start({}, {this, [this] {
                                    // After the end it no longer matters.
                                    if (_state == LifecycleState::Playing) Fail("PROGRESSION_SESSION_FAILED_TO_START");
                                }});
}

void RemoteQuestionManager::OnFrame() {
    _timeSinceLastSync += Time::Step();
    // Until the first batch comes, the shorter interval below applies; with the default values
    // that is 1 second instead of 3.
    if (_state != LifecycleState::Playing || (_receivedInitialQuestions && _timeSinceLastSync < _pollTime)) return;
    if (!_receivedInitialQuestions && Time::Seconds() - _startTime > _timeToWaitForQuestions) {
        Log::Error(Format("No questions received in {0}s", {_timeToWaitForQuestions}));
        return Fail("INITIAL_QUESTIONS_MISSING");
    }
    // On a slow line they would queue up, and answers and the next game would wait behind them.
    if (_timeSinceLastSync >= _noQuestionsPollTime && !_gameApiSession->IsChecking()) Poll();
}

void RemoteQuestionManager::Poll() {
    // Time counts from the sending, not from the reply: with 3 seconds between polls, a reply
    // after 2 leaves 1 to wait.
    _timeSinceLastSync = 0;
    // Repeated poll failures are only recorded, and polling goes on. Before the first batch, the
    // waiting limit in OnFrame() ends it.
    _gameApiSession->CheckForQuestions({this, &RemoteQuestionManager::OnQuestions},
                                       [] { ::Common::Metrics::RecordEventNR("RemoteQuestionFailure"); });
}

void RemoteQuestionManager::OnQuestions(const QuestionsResponse& response) {
    // A late batch brings no game back.
    if (response.questions.empty() || _state != LifecycleState::Playing) return;
    // Listeners get the batch before the game hears of it, so they can have the questions ready
    // when the game reacts.
    _onQuestionsAdded(response.questions);
    if (std::exchange(_receivedInitialQuestions, true)) return;
    if (auto game = World::Now().Find<IQuestionedGame>()) game->ReceivedFirstBatchOfQuestions();
}

void RemoteQuestionManager::AnswerQuestion(const Answer& answer) {
    auto game = World::Now().Find<IQuestionedGame>();
    if (game && game->GameSubject() != Subject::SPELLING) WatchForGuessing(answer);
    // Later attempts count for the guess detection above, but are not sent to the servers.
    if (answer.Attempt != 1) return;
    // Comes after the guess detection, so the count includes a warning that this very answer
    // caused. The learning server is told even when the game is no longer playing.
    WebAPI::SetAnswer(answer, _gameToken, guessWarningCount, {}, {});
    if (_state == LifecycleState::Playing) _gameApiSession->SetAnswer(answer);
}

void RemoteQuestionManager::WatchForGuessing(const Answer& answer) {
    AnswerSpamDetector::RecordAnswer(answer, true);
    auto verdict = AnswerSpamDetector::IsSpammer();
    // A right answer goes into the statistics but never triggers the warning itself.
    if (answer.Correct || !verdict.isSpammer) return;
    ++guessWarningCount;
    // Starts afresh, so that the answers behind this warning do not bring the next one too.
    AnswerSpamDetector::Reset();
    if (_spamWarningScreen) _spamWarningScreen->SetActive(true);
    auto payload = std::make_shared<IsSpammerPayload>();
    payload->speed = verdict.meanResponseTime;
    payload->accuracy = verdict.accuracy;
    payload->times_shown_in_game = guessWarningCount;
    ::Common::Metrics::RecordEventAWS({{"guess_detection", 1, "warning", payload}}, true);
}

void RemoteQuestionManager::EndGame(int rank, GamesFramework::Manager::GameExitReason reason) {
    // The exchange makes a second call do nothing. A game that failed is still reported, as its
    // state was Error and not End.
    if (std::exchange(_state, LifecycleState::End) == LifecycleState::End || !_gameApiSession) return;
    _gameApiSession->End();
    WebAPI::EndGameSession(rank, _gameToken, GamesFramework::Utils::EnumUtil::NameOf(reason), {}, {});
}

void RemoteQuestionManager::Fail(const std::string& code) {
    Log::Error("Remote question manager has encountered an error and is shutting down");
    // Changed before the listeners hear of it: if one of them ends the game, its End is not
    // overwritten.
    _state = LifecycleState::Error;
    _onError(code);
}

REGISTER_TYPE(RemoteQuestionManager)
REGISTER_TYPE(IsSpammerPayload)

}
