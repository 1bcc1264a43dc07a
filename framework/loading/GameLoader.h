/*
 * Declares the loader together with what outlives it and the badges for coin bonuses. GameLoader
 * holds the persistent container and hands it, with the session, to the scene that opens; if
 * loading ends early it calls EndLoading itself once a scene load has begun.
 * CoinMultiplierDisplayManager is independent of the loader: it reads the latest game session and
 * fills its parent with copies of the display template.
 */
#pragma once
#include <optional>

#include "core/content/AssetBundleManager.h"
#include "core/progress/ProgressBar.h"
#include "framework/exit/GameExiter.h"
#include "framework/game/LobbyObject.h"
#include "framework/launch/LaunchScreen.h"
#include "framework/session/GameSession.h"
#include "questions/coins/CoinBonuses.h"
#include "questions/session/IGameLoadingContent.h"

namespace Kelvex::Games::Loading {

/// What the loading scene takes along into the game: launch screen and ready button. It goes when the game begins.
class PersistentLoaderContentContainer : public Component, public Questions::IGameLoadingContent {
public:
    void ShowGameLaunchScreen(const GamesFramework::Common::GameMetadata& game, const std::string& scope,
                              const std::optional<::Synchronisation::GameStatisticsResponse>& statistics);
    void EndLoading() override { Destroy(Object()); }

private:
    /// May be missing.
    Ref<GameLaunchScreen::GLS_Manager> _gameLaunchScreen;
    DESCRIBE(PersistentLoaderContentContainer, (Component), _gameLaunchScreen)
};

/// Fetches a game's content and opens its scene.
class GameLoader : public Component {
public:
    // Keeps the session and starts the fetch; OnFrame does nothing before this. If loading is
    // given up, Leave destroys the session's object.
    void StartLoading(SceneSession& session);
    /// The learner no longer wants to.
    void CancelLoadingAndExit() { Leave(""); }

    void OnCreated() override;
    void OnFrame() override;

private:
    /// Without an error the learner wanted to.
    void Leave(const std::string& error);
    // Needs a session, because the log line names its scene and folder. The reason is passed on to
    // the exiter.
    void ShowError(const std::string& reason);
    // Runs once, when bundles and avatars are both there, and sets _sceneLoad, which keeps OnFrame
    // from coming here again.
    void StartSceneLoad();

    Ref<Text> _gameTitle, _loadingText;
    // Takes the name as {0}, with a leading space already in it.
    LocalisedText _gameTitlePattern{"Loading/GameLoader_GameTitle_Format"};
    LocalisedText _loadingBarLoadingMessage{"Loading/GameLoader_LoadingBar_Loading"}, _loadingBarInitialisingMessage{"Loading/GameLoader_LoadingBar_Initialising"};
    Ref<SceneObject> _menuContainer, _errorCanvas;
    Ref<GamesFramework::Manager::LobbyObject> _lobby;
    Ref<PersistentLoaderContentContainer> _persistentContentContainer;
    Ref<ProgressBar> _loadingBar;
    Ref<GamesFramework::Manager::GameExiter> _gameExiter;
    Ref<GamesFramework::Tracking::GameLoadingTracker> _loadingTracker;

    Ref<SceneSession> _sceneSession;
    // Set from StartLoading until the bundles are done and the avatars have loaded or failed.
    // Leave chooses by it between cancelling this batch and unloading everything.
    std::optional<GamesFramework::Assets::AssetBundleBatch> _assetBundlesLoadOperation;
    Scenes::BackgroundLoadRef _sceneLoad;
    // Set by the first Leave; it also stops OnFrame.
    bool _isOver = false;
    DESCRIBE(GameLoader, (Component), _gameTitle, _loadingText, _gameTitlePattern, _loadingBarLoadingMessage, _loadingBarInitialisingMessage,
             _menuContainer, _errorCanvas, _lobby, _persistentContentContainer, _loadingBar, _gameExiter, _loadingTracker, CancelLoadingAndExit)
};

/// A badge that says that coins count more.
class CoinMultiplierDisplay : public Component {
public:
    void Initialise(const CoinBonuses::CoinBonusModel& model);

private:
    Ref<SceneObject> parentObj;
    DESCRIBE(CoinMultiplierDisplay, (Component), parentObj)
};

class CoinMultiplierDisplayManager : public Component {
public:
    /// Acts once.
    void SetMultipliersElements();

private:
    // The copies are placed under this object.
    Ref<SceneObject> parentTf;
    AssetRef<CoinBonuses::CoinBonusModelContainer> coinBonusModelContainer;
    Ref<CoinMultiplierDisplay> coinMultiplierDisplayTemplate;
    bool _initialised = false;
    DESCRIBE(CoinMultiplierDisplayManager, (Component), parentTf, coinBonusModelContainer, coinMultiplierDisplayTemplate)
};

}
