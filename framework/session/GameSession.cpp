/*
 * Carries a run from the choice of a game through the loading scene, while the session request to
 * the server runs beside it. LoadGame fills a new session, sends the request and starts loading;
 * SceneSession keeps the object across scenes and hands it to the loader once the loading scene is
 * there. The server's answer and the loading scene may come in either order, so
 * `_loadingSceneAvailable` and LatestGameSession tell each side whether the other has been. A
 * failed request or an empty token sets `Failed`.
 */
#include "framework/session/GameSession.h"

#include "core/audio/SimpleMixer.h"
#include "core/log/EditorDebug.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/loading/GameLoader.h"
#include "online/metrics/Metrics.h"
#include "online/records/Activity.h"
#include "online/records/GameCategories.h"

namespace Kelvex::Games::Loading {

void SceneSession::LoadScene(const std::string& displayName, const std::string& scene, const std::string& bundle) {
    SceneObject::Create("GameSession").Add<SceneSession>().StartLoading(displayName, scene, bundle);
}

void SceneSession::StartLoading(const std::string& displayName, const std::string& scene, const std::string& bundle) {
    // The object has to outlive the scene it was made in, since the callback below is called on it
    // in the next one.
    KeepAcrossScenes(Object());
    DisplayName = displayName;
    Scene = scene;
    SceneBundle = bundle;
    Scenes::LoadInBackground("loading-scene", {this, &SceneSession::EnteredLoadingScene});
}

void SceneSession::EnteredLoadingScene() {
    if (auto loader = World::Now().Find<GameLoader>()) loader->StartLoading(*this);
}

REGISTER_TYPE(SceneSession)

}

namespace Kelvex::GamesFramework::Manager {

using Games::Loading::CoinMultiplierDisplayManager;
using Games::Loading::PersistentLoaderContentContainer;
using ::Synchronisation::WebAPI;

void GameSession::LoadGame(const AssetRef<GameMetadata>& game, const std::string& subject, const std::string& scope) {
    auto& session = Engine::SceneObject::Create("GameSession").Add<GameSession>();
    // The order matters: the mixer choice needs the subject, and RequestSession reads `_gameId`
    // and `_scope`.
    session.SetSubject(subject);
    session._scope = scope;
    session._gameId = game->GameId;
    session._metadata = game;
    auto& mixer = Audio::SimpleMixer::Instance();
    session._subject == Subject::SPELLING ? mixer.DisableAudioForSpellingGame() : mixer.EnableAudioForNonSpellingGame();
    auto activity = Activities::Activity::Current();
    session.RequestSession(activity ? std::optional(activity->id) : std::nullopt, activity ? std::optional(activity->sanction_state) : std::nullopt,
                           Games::ToWebCategory(Games::PreferredCategory()));
    session.StartLoading(game->DisplayName(), game->GameSceneName, game->GameBundleName);
    auto& context = ::Common::Metrics::Context();
    context.scope = scope;
    context.game = game->GameId;
    context.subject = subject;
    context.multiplayer = game->Multiplayer;
}

Engine::Callback<> GameSession::Again() const {
    // JumpStartGame sets no metadata, hence the empty callback. The lambda below holds copies and
    // no `this`, so it may outlive the session.
    if (!_metadata) return {};
    return [game = _metadata, subject = WireText(_subject), scope = _scope] { LoadGame(game, subject, scope); };
}

void GameSession::SetSubject(const std::string& subject) {
    // A text that matches none leaves the subject as it was, which is maths for a new session.
    for (auto known : {Subject::MATHS, Subject::ENGLISH, Subject::SPELLING})
        if (subject == WireText(known)) _subject = known;
}

void GameSession::JumpStartGame(const std::string& gameId) {
    _gameId = gameId;
    _scope = SCOPE_WORLD;
    RequestSession("training:maths", {}, {});
}

void GameSession::RequestSession(const std::optional<std::string>& activity, const std::optional<std::string>& sanctionState,
                                 const std::optional<std::string>& category) {
    // Cleared so that EnteredLoadingScene can't take the answer to an earlier run for this one's.
    LatestGameSession().reset();
    WebAPI::CreateGameSession(_gameId, activity, sanctionState, _scope, category, {this, &GameSession::PopulateGameParameters},
                              {this, &GameSession::FailedToCreateGameSession});
}

void GameSession::PopulateGameParameters(const ::Synchronisation::GameSessionResponse& response) {
    _options = response.options;
    LatestGameSession() = response;
    // A session without a token is none.
    if (GameToken().empty()) Failed = true;
    // When the answer comes before the loading scene, EnteredLoadingScene shows the multipliers
    // for a game with a launch screen.
    if (_loadingSceneAvailable) ShowCoinMultipliers();
}

void GameSession::FailedToCreateGameSession(int, const std::string&) { Failed = true; }

void GameSession::ShowCoinMultipliers() const {
    if (auto display = Engine::World::Now().Find<CoinMultiplierDisplayManager>(Engine::Also::Inactive)) display->SetMultipliersElements();
    else ::Common::EditorDebug::LogWarning("No CoinMultiplierDisplayManager found in scene");
}

void GameSession::EnteredLoadingScene() {
    SceneSession::EnteredLoadingScene();
    if (_metadata->HasGameLaunchScreen) {
        Engine::StartRoutine(*this, OpenLaunchScreen());
        if (LatestGameSession()) ShowCoinMultipliers();
    }
    _loadingSceneAvailable = true;
}

// Opens the launch screen with the statistics or, when they fail or take too long, without them.
// An answer after 2 seconds is used at once; one after 6 finds `_statisticsAreOver` already set by
// the 5 second limit and is dropped.
Routine GameSession::OpenLaunchScreen() {
    WebAPI::GetGameStatistics(_gameId,
        {this, [this](const ::Synchronisation::GameStatisticsResponse& statistics) {
             if (!std::exchange(_statisticsAreOver, true)) _gameStatsResponse = statistics;
         }},
        {this, [this](int, const std::string&, const std::string&) { _statisticsAreOver = true; }});
    double until = Engine::Time::Seconds() + WAIT_FOR_GAME_STATS_TIMEOUT;
    co_await Engine::Until([this, until] { return _statisticsAreOver || Engine::Time::Seconds() > until; });
    _statisticsAreOver = true;
    if (auto content = Engine::World::Now().Find<PersistentLoaderContentContainer>()) content->ShowGameLaunchScreen(*_metadata, _scope, _gameStatsResponse);
}

REGISTER_TYPE(GameSession)

}
