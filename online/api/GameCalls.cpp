// Game sessions, answers, best scores and the list of games.
#include "core/build/BuildData.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "online/api/Calls.h"
#include "online/records/Answer.h"
#include "online/records/GameRecords.h"
#include "online/records/IGameSession.h"

namespace Synchronisation {

using namespace Calls;

namespace {
std::string SessionUrl(const std::string& token, const char* action) {
    // `action` must start with a slash, as nothing is put between it and the token: "abc" and
    // "/answer" give /api/game_sessions/abc/answer.
    return Url("/api/game_sessions/", token, action);
}
}

void WebAPI::CreateGameSession(const std::string& gameId, const std::optional<std::string>& activityId,
                               const std::optional<std::string>& sanctionState, const std::string& scope,
                               const std::optional<std::string>& selectedCategory,
                               On<GameSessionResponse> onSuccess, OnError onError) {
    // The game id is always there and opens the query, so every later parameter can begin with an
    // ampersand. The activity and the category are left out when absent, while the scope is always
    // added.
    auto url = Url("/api/game_sessions?game_id=", gameId);
    if (activityId) url += "&activity_id=" + *activityId;
    if (selectedCategory) url += "&games_list_category=" + *selectedCategory;
    url += "&scope=" + scope;
    // Unlike the optional query parameters, this key is always sent; without a state it holds an
    // empty JSON value.
    Engine::Json body = {{"sanction_state", sanctionState ? Engine::Json(*sanctionState) : Engine::Json()}};
    // Without a session there is no game: a slow school is waited for, as the launch screen already shows.
    constexpr int timeout = 8;
    NetworkingUtil::Post(url, body.dump(), onSuccess, ThenCheck(onError), GetAuthenticationHeadersWithXsrf(), timeout);
}

void WebAPI::EndGameSession(int rank, const std::string& token, const std::string& endReason, OnText onComplete,
                            OnError onError) {
    Engine::Json body = {{"rank", rank}, {"end_reason", endReason}};
    // onError is passed on without the standard check, and the request gets the short write
    // time-out.
    NetworkingUtil::Post(SessionUrl(token, "/end_session"), body.dump(), onComplete, onError,
                         GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

void WebAPI::PostScore(const std::string& gameId, int score, OnDone onSuccess, OnDone onError) {
    std::string token;
    // The score is tied to a running session: the first one in the world with this game's id
    // supplies the token. Without a match the token stays empty.
    for (auto& session : Engine::World::Now().FindAll<Kelvex::GamesFramework::IGameSession>())
        if (session->GameId() == gameId) {
            token = session->GameToken();
            break;
        }
    // The number is turned into text once and used for both the digest and the body, so the two
    // cannot differ in format.
    auto text = std::to_string(score);
    // The digest covers the secret, the score and the token in this order and without separators:
    // 120 and "abc" are hashed as the secret followed by 120abc. Another order gives another hash.
    // CurrentUserId throws before anything is sent if nobody is signed in.
    Engine::Json body = {{"user", std::to_string(CurrentUserId())},
                         {"score", text},
                         {"digest", ComputeSha256Hash(Kelvex::BuildData::Current().BestScoresSecret + text + token)},
                         {"game_token", token}};
    NetworkingUtil::Post(
        Url("/api/games/", gameId, "/best_scores"), body.dump(), OnText([onSuccess](auto&) { onSuccess(); }),
        OnError([onError](int code, const std::string& message) {
            // The caller's onError takes no arguments, so the code and message would be lost if
            // they were not logged before it is called.
            Engine::Log::Error("Unable to post score: " + std::to_string(code) + " : " + message);
            onError();
        }),
        GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

void WebAPI::SetAnswer(const Kelvex::GamesFramework::Comms::Answer& answer, const std::string& token,
                       int guessWarningCount, OnText onComplete, OnError onError) {
    // The order differs from PostScore: value, elapsed time, question id and token come first and
    // the secret last. The digest is made from the same answer fields as the body, so changing one
    // of them in only one place would make the two disagree.
    auto digest = ComputeSha256Hash(std::to_string(answer.Value) + std::to_string(answer.Elapsed) +
                                    std::to_string(answer.QuestionId) + token +
                                    Kelvex::BuildData::Current().GameSessionSecret);
    Engine::Json body = {{"correct", answer.Correct},          {"duration", answer.Elapsed},
                         {"value", answer.Value},              {"question_id", answer.QuestionId},
                         {"digest", digest},                   {"guess_warning_count", guessWarningCount}};
    NetworkingUtil::Post(SessionUrl(token, "/answer"), body.dump(), onComplete, onError,
                         GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

void WebAPI::GetGameStatistics(const std::string& gameId, On<GameStatisticsResponse> onSuccess,
                               OnErrorDetailed onError) {
    // A failure goes straight to the caller, without the standard check that GetGamesSettings
    // adds.
    NetworkingUtilDetailed::Get(Url("/api/game_statistics/", gameId), onSuccess, onError,
                                GetAuthenticationHeaders());
}

void WebAPI::GetGamesSettings(On<GamesSettingsResponse> onSuccess, OnErrorDetailed onError) {
    NetworkingUtilDetailed::Get(Url("/api/v2/games/settings"), onSuccess, ThenCheck(onError),
                                GetAuthenticationHeaders());
}

void WebAPI::GetAvailableGames(On<Requests::AvailableGames> onSuccess, OnError onError) {
    // Wrapped once and used twice, so that an unreadable list of games is treated like a failed
    // request, standard check included.
    auto failed = ThenCheck(onError);
    NetworkingUtil::Get(Url("/api/v2/games"), ExtractFromResponse(onSuccess, failed), failed, GetAuthenticationHeaders());
}

}
