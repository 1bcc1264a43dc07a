/*
 * Sends one game's events to the service as JSON posts. Start(), CheckForQuestions(), SetAnswer()
 * and End() differ in action and body, while Post() adds the token and the address. What is known
 * of the polls lives in a shared record, so a late reply can still write to it when the session
 * itself is gone.
 */
#include "questions/session/GameApiSession.h"

#include "engine/json/JsonText.h"
#include "online/config/GlobalConfiguration.h"
#include "online/requests/NetworkingUtil.h"

namespace Kelvex::Synchronisation {

using Engine::Callback;
using Networking::OnSuccess;

GameApiSession::GameApiSession(std::string gameToken, int timeout, int maxConsecutiveSyncErrors)
    : _gameToken(std::move(gameToken)), _timeout(timeout), _maxConsecutiveSyncErrors(maxConsecutiveSyncErrors) {}

template <class T>
void GameApiSession::Post(const char* action, Engine::Json body, OnSuccess<T> onSuccess, Callback<> onError) const {
    body["game_token"] = _gameToken;
    auto url = GamesFramework::App::GlobalConfiguration::Now().ProgressionBaseUrl + "/game/" + action;
    Networking::NetworkingUtil::Post(url, Engine::WriteJson(body), std::move(onSuccess),
                                     Networking::OnError([onError](int, const std::string&) { onError(); }), {}, _timeout);
}

void GameApiSession::Start(Callback<> onSuccess, Callback<> onError) const {
    Post("start", Engine::Json::object(), Networking::OnText([onSuccess](const std::string&) { onSuccess(); }), onError);
}

void GameApiSession::CheckForQuestions(OnSuccess<QuestionsResponse> onSuccess, Callback<> onError) const {
    // Set before sending, so that a reply, however soon it comes, is what clears it.
    _polls->isUnderWay = true;
    Post("questions", Engine::Json::object(),
         OnSuccess<QuestionsResponse>([polls = _polls, onSuccess](const QuestionsResponse& response) {
             *polls = {};
             // The record is reset first: a callback that looks at IsChecking() finds the poll
             // over.
             onSuccess(response);
         }),
         [polls = _polls, most = _maxConsecutiveSyncErrors, onError] {
             polls->isUnderWay = false;
             // With a limit of 3, failures one to three are silent; the fourth and each later one
             // call onError until a success sets the count back to 0.
             if (++polls->consecutiveErrors > most) onError();
         });
}

void GameApiSession::SetAnswer(const GamesFramework::Comms::Answer& answer) const {
    Post("answer",
         {{"question_id", answer.QuestionId}, {"given_answer", answer.AnswerText}, {"correct", answer.Correct}, {"time", answer.Elapsed}},
         Networking::OnText(), {});
}

void GameApiSession::End() const { Post("end", Engine::Json::object(), Networking::OnText(), {}); }

REGISTER_TYPE(QuestionsResponse)

}
