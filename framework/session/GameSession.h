#pragma once
#include "engine/routines/Routine.h"
#include "engine/scenes/Scenes.h"
#include "online/api/WebAPI.h"
#include "online/records/GameMetadata.h"
#include "online/records/IGameSession.h"

namespace Kelvex::Games::Loading {
using namespace Engine;

/// Takes the learner to a scene by way of the loading scene, which fetches its content. It lives on a kept object until
/// the scene has it.
///
///     SceneSession::LoadScene("My garden", "garden", "garden");
class SceneSession : public Component {
public:
    static void LoadScene(const std::string& displayName, const std::string& scene, const std::string& bundle);

    std::string DisplayName, Scene, SceneBundle;
    /// The run can't go on: loader and game manager watch it.
    bool Failed = false;

    virtual void EnteredLoadingScene();
    virtual void EnteredTargetScene() {}

protected:
    void StartLoading(const std::string& displayName, const std::string& scene, const std::string& bundle);

private:
    DESCRIBE(SceneSession, (Component))
};

}

namespace Kelvex::GamesFramework::Manager {
using GamesFramework::Common::GameMetadata;
using Engine::AssetRef;
using Engine::Routine;

/// One run of a game, from the choice to its end: who plays what with whom, and what the learning server said to it.
///
///     GameSession::LoadGame(metadata, "maths", GameSession::SCOPE_SINGLEPLAYER);
class GameSession : public Games::Loading::SceneSession, public IGameSession {
public:
    static constexpr const char *SCOPE_WORLD = "world", *SCOPE_CLASS = "class", *SCOPE_ROBOT = "computer", *SCOPE_SINGLEPLAYER = "single";
    /// In seconds.
    static constexpr float WAIT_FOR_GAME_STATS_TIMEOUT = 5;

    static void LoadGame(const AssetRef<GameMetadata>& game, const std::string& subject, const std::string& scope);
    /// Begins such a run once more, also when this one is gone by then; none for a game scene that was opened directly.
    Engine::Callback<> Again() const;
    /// For a game scene that was opened directly.
    void JumpStartGame(const std::string& gameId);

    const std::string& GameId() const override { return _gameId; }
    const std::string& GameToken() const override { return _options.game_token; }
    Subject GameSubject() const override { return _subject; }
    const std::string& GameServiceUrl() const override { return _options.game_host; }
    std::string GameScope() const override { return _scope; }
    /// None when it was opened directly.
    const AssetRef<GameMetadata>& Metadata() const { return _metadata; }
    /// The service addresses.
    const ::Synchronisation::GameSessionResponseOptions& Options() const { return _options; }
    /// How the learner did in this game before; none while it is not known.
    const std::optional<::Synchronisation::GameStatisticsResponse>& GameStatsResponse() const { return _gameStatsResponse; }
    bool ReadyToStart() const { return !GameToken().empty(); }

    void EnteredLoadingScene() override;

private:
    void SetSubject(const std::string& subject);
    void RequestSession(const std::optional<std::string>& activity, const std::optional<std::string>& sanctionState,
                        const std::optional<std::string>& category);
    void PopulateGameParameters(const ::Synchronisation::GameSessionResponse& response);
    void FailedToCreateGameSession(int code, const std::string& message);
    void ShowCoinMultipliers() const;
    /// Waits for the statistics, but not for ever.
    Routine OpenLaunchScreen();

    std::string _gameId, _scope = SCOPE_SINGLEPLAYER;
    AssetRef<GameMetadata> _metadata;
    Subject _subject = Subject::MATHS;
    ::Synchronisation::GameSessionResponseOptions _options;
    std::optional<::Synchronisation::GameStatisticsResponse> _gameStatsResponse;
    bool _statisticsAreOver = false, _loadingSceneAvailable = false;
    DESCRIBE(GameSession, (SceneSession))
};

}
