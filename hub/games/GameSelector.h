#pragma once
#include "core/ui/Popup.h"
#include "framework/launch/LaunchScreen.h"
#include "framework/session/BuildGameList.h"
#include "framework/tracking/Trackers.h"
#include "hub/games/GameCategorySelector.h"
#include "hub/games/GameSelectorItem.h"

namespace Kelvex::Vovez {

using GameRef = GameSelectorItem::GameRef;

struct GameChosenMetricPayload : GamesFramework::Tracking::GameLoadingStageMetricPayload {
    std::string scope;
    bool multiplayer = false;
    DESCRIBE(GameChosenMetricPayload, (GameLoadingStageMetricPayload), scope, multiplayer)
};

class GameSelectorTracker : public GamesFramework::Tracking::Tracker {
public:
    void TrackGameSelected(const std::string& scope, bool multiplayer);
    DESCRIBE(GameSelectorTracker, (Tracker))
};

/// Asks with whom a game is played.
class ScopeSelector : public Component {
public:
    void DisplayForGame(GameRef game, const std::string& subject);
    void PlayVsClass();
    void PlayVsWorld();
    void PlayVsBot();
    void Cancel();

private:
    void Play(const char* scope);

    Ref<GameSelector> _parentGameSelector;
    Ref<::Common::Components::Popup> _popup;
    GameRef _game;
    std::string _subject;
    DESCRIBE(ScopeSelector, (Component), _parentGameSelector, _popup, PlayVsClass, PlayVsWorld, PlayVsBot, Cancel)
};

/// The choice of games: those that the school offers and this build has, a tile each, by category.
class GameSelector : public Component {
public:
    /// A category's button was chosen.
    void OnCategorySelected(const GameCategoryButton& button);
    void StartGame(const GameRef& game);
    /// Of two games that are touched at once, the first one counts.
    void Launch(const GameRef& game, const std::string& subject, const std::string& scope);
    void RemoveGameHighlight();
    void OnUnlockedGamePressed(const GameRef& game) { StartGame(game); }
    void OnLockedGamePressed() { _multiplayerLockPopup->Show(); }
    void OnLockedCategoryPressed() { _multiplayerLockPopup->Show(); }
    void SetUserCurrentSubject(const ::Synchronisation::Requests::Subject& subject);
    /// Whether the school lets children play together.
    bool IsMultiplayerAllowed() const;

    void OnEnabled() override;

private:
    using Settings = ::Synchronisation::GamesSettingsResponse;

    void OnFirstEnable();
    void OnSubsequentEnable();
    void AskForSettings(Callback<const Settings&> onSettings);
    void LoadBuildGameList();
    Routine WaitForSubject();
    void TryToBuild();
    void Build(const GameCategoryContainer& container);
    void AddKelvexGames(const GameCategoryContainer& container);
    void ShowMenu();
    void SetLockStatuses();
    void Fail(const std::string& message);
    bool Belongs(const GameSelectorItem& item, GameCategory category) const;
    void Sort(GameCategory category);

    std::string _buildGameListPath = "BuildGameList";
    Ref<SceneObject> _menuContainer;
    Ref<GameSelectorItem> _menuItemTemplate;
    Ref<SceneObject> _panelParent;
    Ref<GameCategorySelector> _categorySelector;
    Ref<GameCategoryBundleLoader> _categoryBundleLoader;
    Ref<ScopeSelector> _scopeSelector;
    Ref<::Common::Components::Popup> _multiplayerLockPopup;
    Ref<SceneObject> _errorScreen, _loadingSpinner;
    /// Says that the games wait for something to practise.
    Ref<SceneObject> _noTaskHint;
    Ref<SpriteCollectionLoader> _gameScreenshotsLoader;
    Ref<ScrollView> _gameSelectionScrollRect;
    Ref<Text> _noGamesText;
    Ref<::Kelvex::GameLaunchScreen::GLS_TaskDisplay> _taskDisplay;
    Ref<GameSelectorTracker> _tracker;

    /// In the order in which they are shown.
    std::vector<Ref<GameSelectorItem>> _gameSelectorItems;
    std::optional<Settings> _gamesSettingsResponse;
    /// By id, in lower case.
    std::optional<std::map<std::string, GameRef>> _localGames;
    std::optional<::Synchronisation::Requests::AvailableGames> _remoteGames;
    std::optional<::Synchronisation::Requests::Subject> _userSubject;
    bool _gameSelectorInitalised = false, _gameMenuBuilt = false, _isBuilding = false, _isLaunching = false;
    /// Which beginning this is: answers to an earlier one don't count.
    int _attempt = 0;
    DESCRIBE(GameSelector, (Component), _buildGameListPath, _menuContainer, _menuItemTemplate, _panelParent, _categorySelector,
             _categoryBundleLoader, _scopeSelector, _multiplayerLockPopup, _errorScreen, _loadingSpinner, _noTaskHint, _gameScreenshotsLoader,
             _gameSelectionScrollRect, _noGamesText, _taskDisplay, _tracker, RemoveGameHighlight, OnLockedGamePressed,
             OnLockedCategoryPressed)
};

}
