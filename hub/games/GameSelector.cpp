/*
 * Gathers what the menu of games needs, builds its tiles and launches the chosen game. The build's
 * own games, the games on offer, the settings and the subject arrive in no fixed order; each
 * arrival calls TryToBuild, which goes on only when all four are there and then loads pictures and
 * categories for Build. ShowMenu sets the locks and lets the bar choose a category, which sorts
 * and filters the tiles. A tapped tile leads to StartGame and from there to Launch, by way of
 * ScopeSelector if the game is for several players.
 */
#include "hub/games/GameSelector.h"

#include "engine/content/Assets.h"
#include "engine/language/Culture.h"
#include "framework/session/GameSession.h"
#include "hub/shell/GamesSettingsResponseChecker.h"
#include "online/api/WebAPI.h"
#include "online/metrics/Metrics.h"
#include "online/records/Activity.h"

namespace Kelvex::Vovez {

using GamesFramework::BuildGameList;
using GamesFramework::Manager::GameSession;
using ::Synchronisation::WebAPI;
using ::Synchronisation::Requests::AvailableGames;

void GameSelectorTracker::TrackGameSelected(const std::string& scope, bool multiplayer) {
    auto payload = std::make_shared<GameChosenMetricPayload>();
    payload->scope = scope;
    payload->multiplayer = multiplayer;
    PostTrackingMessage("game_chosen", payload);
}

void ScopeSelector::DisplayForGame(GameRef game, const std::string& subject) {
    _game = game;
    _subject = subject;
    _popup->Show();
}

// Uses the game and subject that DisplayForGame kept, so that has to come first.
void ScopeSelector::Play(const char* scope) {
    _popup->Close();
    _parentGameSelector->Launch(_game, _subject, scope);
}

void ScopeSelector::PlayVsClass() { Play(GameSession::SCOPE_CLASS); }
void ScopeSelector::PlayVsWorld() { Play(GameSession::SCOPE_WORLD); }
void ScopeSelector::PlayVsBot() { Play(GameSession::SCOPE_ROBOT); }

void ScopeSelector::Cancel() {
    _popup->Close();
    // The tile was highlighted when it was pressed, before this question appeared.
    _parentGameSelector->RemoveGameHighlight();
}

void GameSelector::OnEnabled() {
    _taskDisplay->Initialise();
    // Taken before the branch below, which may get as far as TryToBuild.
    if (auto activity = Activities::Activity::Current()) _userSubject = {activity->subject};
    // Fail clears this flag again, so the opening after a failure also counts as a first one.
    std::exchange(_gameSelectorInitalised, true) ? OnSubsequentEnable() : OnFirstEnable();
    _noTaskHint->SetActive(!_userSubject);
    if (!_userSubject) StartRoutine(*this, WaitForSubject());
}

/// A child may be quicker than the answer that says what there is to do.
Routine GameSelector::WaitForSubject() {
    co_await Until([] { return Activities::Activity::Current() != nullptr; });
    // Done again, because the call in OnEnabled came before there was an activity.
    _taskDisplay->Initialise();
    SetUserCurrentSubject({Activities::Activity::Current()->subject});
}

void GameSelector::SetUserCurrentSubject(const ::Synchronisation::Requests::Subject& subject) {
    _userSubject = subject;
    _noTaskHint->SetActive(false);
    // The subject may be the last thing that was missing.
    TryToBuild();
}

void GameSelector::OnFirstEnable() {
    // From here on, answers that carry an older number are ignored.
    ++_attempt;
    _gameMenuBuilt = _isBuilding = false;
    _errorScreen->SetActive(false);
    _loadingSpinner->SetActive(true);
    _panelParent->SetActive(false);
    _multiplayerLockPopup->Close();
    _localGames.reset();
    _remoteGames.reset();
    for (auto& item : _gameSelectorItems) Destroy(item->Object());
    _gameSelectorItems.clear();

    // Without a checker the answer comes at once, within this call. TryToBuild then just returns,
    // since both lists of games have been emptied above.
    AskForSettings({this, [this](const Settings& settings) {
                        _gamesSettingsResponse = settings;
                        TryToBuild();
                    }});
    // A copy for the callbacks to hold; the member may have moved on by the time they run.
    int attempt = _attempt;
    WebAPI::GetAvailableGames({this, [this, attempt](const AvailableGames& games) {
                                   if (attempt != _attempt) return;
                                   _remoteGames = games;
                                   TryToBuild();
                               }},
                              {this, [this, attempt](int, const std::string& message) {
                                   if (attempt == _attempt) Fail(message);
                               }});
    LoadBuildGameList();
}

void GameSelector::AskForSettings(Callback<const Settings&> onSettings) {
    // Emptied so that TryToBuild waits for the new answer instead of going on with the old one.
    _gamesSettingsResponse.reset();
    auto checker = GamesSettingsResponseChecker::Instance();
    checker ? checker->CheckGamesSettings(onSettings) : onSettings(GamesSettingsResponseChecker::FallbackSettings());
}

void GameSelector::LoadBuildGameList() {
    // Set even if no list is found: an empty map counts as loaded and gives a menu without tiles,
    // while an unset one would keep TryToBuild waiting.
    _localGames.emplace();
    // Keys are lowered by one fixed culture, as are the codes in AddKelvexGames, so "Abc" and
    // "abC" meet whatever language the device uses. Of two ids that differ only in case, the later
    // one stays.
    if (auto list = Assets::Find<BuildGameList>(_buildGameListPath))
        for (auto& game : list->Games)
            if (game) (*_localGames)[Culture::Of("en-GB").Lower(game->GameId)] = game;
    TryToBuild();
}

void GameSelector::TryToBuild() {
    // A menu that nobody sees is built when it is shown again.
    if (!IsLive() || _gameMenuBuilt || _isBuilding || !_localGames || !_remoteGames || !_userSubject || !_gamesSettingsResponse) return;
    // Keeps a further arrival from starting a second build while the loaders work. Build and
    // OnFirstEnable clear it.
    _isBuilding = true;
    Callback<> failed{this, [this, attempt = _attempt] {
        if (attempt == _attempt) Fail("pictures or categories are missing");
    }};
    // One after the other: the categories are asked for once the pictures are there, so Build has
    // both. Either loader ends in the same failure.
    _gameScreenshotsLoader->OnCollectionLoaded({this, [this, failed, attempt = _attempt] {
        _categoryBundleLoader->OnCollectionLoaded({this, [this, attempt](const GameCategoryContainer& container) {
            if (attempt == _attempt) Build(container);
        }}, failed);
    }}, failed);
}

void GameSelector::Build(const GameCategoryContainer& container) {
    _isBuilding = false;
    // Hidden in the meantime: nothing is marked as built, so OnSubsequentEnable tries again at the
    // next opening.
    if (!IsLive()) return;
    AddKelvexGames(container);
    _categorySelector->Setup(container);
    _gameMenuBuilt = true;
    ShowMenu();
}

void GameSelector::AddKelvexGames(const GameCategoryContainer& container) {
    // The pointers lead into _remoteGames, which must not change while this method runs.
    std::vector<std::pair<GameRef, const ::Synchronisation::Requests::Game*>> games;
    for (auto& game : _remoteGames->games)
        if (auto local = _localGames->find(Culture::Of("en-GB").Lower(game.code)); local != _localGames->end())
            games.emplace_back(local->second, &game);
    // By name in the child's language; games of the same name keep the order in which they were
    // offered.
    std::stable_sort(games.begin(), games.end(), [](auto& a, auto& b) {
        return Culture::Current().Compare(a.first->DisplayName(), b.first->DisplayName()) < 0;
    });
    auto& pictures = _gameScreenshotsLoader->Collection->SpriteDictionary();
    for (auto& [local, remote] : games) {
        auto& item = Copy(_menuItemTemplate, _menuContainer.Get());
        auto picture = pictures.find(local->GameId);
        // Without a picture the tile keeps the one from its template.
        item.Initialise(local, *this, picture == pictures.end() ? nullptr : picture->second.Sprite());
        // Belongs and Sort later read the category and the ranks from this record.
        item.SetGame(*remote);
        item.SetCategorySprite(container.GetSprite(remote->Category()));
        // The sign for playing together or alone is borrowed from these two categories.
        item.SetPlayTypeSprite(container.GetSprite(local->Multiplayer ? GameCategory::Multiplayer : GameCategory::NoTimer));
        item.SetColour(container.SetOf(remote->Category()).colour);
        _gameSelectorItems.push_back(item);
    }
}

void GameSelector::OnSubsequentEnable() {
    // An earlier opening ended before everything had arrived, or the menu was hidden during the
    // build.
    if (!_gameMenuBuilt) return TryToBuild();
    if (!GamesSettingsResponseChecker::Instance()) return _panelParent->SetActive(true);
    _loadingSpinner->SetActive(true);
    // Hidden until the settings are back, since the locks may have changed since the last time.
    _panelParent->SetActive(false);
    AskForSettings({this, [this](const Settings& settings) {
                        _gamesSettingsResponse = settings;
                        ShowMenu();
                    }});
}

void GameSelector::ShowMenu() {
    // Has to come before the bar's turn: Select refuses locked buttons, and Sort puts unlocked
    // tiles first.
    SetLockStatuses();
    _panelParent->SetActive(true);
    _loadingSpinner->SetActive(false);
    _categorySelector->OnMenuShown();
}

bool GameSelector::IsMultiplayerAllowed() const {
    auto checker = GamesSettingsResponseChecker::Instance();
    // Reads the checker's settings, not _gamesSettingsResponse, which only tells TryToBuild that
    // an answer has come.
    auto& settings = checker && checker->GamesSettings ? *checker->GamesSettings : GamesSettingsResponseChecker::FallbackSettings();
    return settings.multiplayer_enabled;
}

void GameSelector::SetLockStatuses() {
    bool allowed = IsMultiplayerAllowed();
    _categorySelector->SetLockStatuses(allowed);
    for (auto& item : _gameSelectorItems) item->SetLockStatus(allowed);
}

/// The next opening starts over.
void GameSelector::Fail(const std::string& message) {
    // Makes answers still on their way outdated, so they can't build a menu behind the error.
    ++_attempt;
    ::Common::Metrics::RecordError("[GameSelector]: Error - " + message);
    _errorScreen->SetActive(true);
    _loadingSpinner->SetActive(false);
    _gameSelectorInitalised = false;
}

bool GameSelector::Belongs(const GameSelectorItem& item, GameCategory category) const {
    auto& game = *item.GameMetadata();
    switch (category) {
        case GameCategory::Multiplayer: return game.Multiplayer;
        // A game played alone against a timer belongs neither here nor to Multiplayer.
        case GameCategory::NoTimer: return !game.Multiplayer && !game.HasTimer;
        // Having a rank is enough, whatever its value.
        case GameCategory::SchoolFavourites: return item.Game().school_rank.has_value();
        case GameCategory::MyFavourites: return item.Game().personal_rank.has_value();
        case GameCategory::All:
        case GameCategory::Default: return true;
        default: return item.Game().Category() == category;
    }
}

/// What can be played comes first, then what is liked best.
void GameSelector::Sort(GameCategory category) {
    // Lower ranks come first. With ranks 2, 1 and none the order is none, 1, 2, but in both
    // categories of favourites Belongs hides the tile without a rank. Elsewhere no tile has a rank
    // here, so the name decides.
    auto rank = [&](const GameSelectorItem& item) {
        auto& game = item.Game();
        auto given = category == GameCategory::SchoolFavourites ? game.school_rank : category == GameCategory::MyFavourites ? game.personal_rank : std::nullopt;
        return given.value_or(INT_MIN);
    };
    std::stable_sort(_gameSelectorItems.begin(), _gameSelectorItems.end(), [&](auto& a, auto& b) {
        if (a->Unlocked() != b->Unlocked()) return a->Unlocked();
        if (rank(*a) != rank(*b)) return rank(*a) < rank(*b);
        return Culture::Current().Compare(a->GameMetadata()->DisplayName(), b->GameMetadata()->DisplayName()) < 0;
    });
    // Moving each one to the end in turn gives the children the same order as the list.
    for (auto& item : _gameSelectorItems) item->Object().MoveToLast();
}

void GameSelector::OnCategorySelected(const GameCategoryButton& button) {
    auto category = button.Category();
    Sort(category);
    bool isEmpty = true;
    for (auto& item : _gameSelectorItems) {
        bool belongs = Belongs(*item, category);
        item->Object().SetActive(belongs);
        if (belongs) isEmpty = false;
    }
    _noGamesText->Object().SetActive(isEmpty);
    // The collection is there by now, as the bar gets its buttons only after it has loaded.
    if (isEmpty) _noGamesText->SetText(_categoryBundleLoader->Collection->GetNoGamesMessage(category));
    if (!_gameSelectionScrollRect || !_gameSelectionScrollRect->Content()) return;
    // Stopped first, so that a scroll under way doesn't carry the list off again.
    _gameSelectionScrollRect->Stop();
    _gameSelectionScrollRect->Content()->SetAnchoredPosition({0, 0});
}

void GameSelector::StartGame(const GameRef& game) {
    // The subject is set here, since TryToBuild makes no tiles without one.
    if (game->Multiplayer) return _scopeSelector->DisplayForGame(game, _userSubject->subject);
    Launch(game, _userSubject->subject, GameSession::SCOPE_SINGLEPLAYER);
}

void GameSelector::Launch(const GameRef& game, const std::string& subject, const std::string& scope) {
    // Nothing in this class clears the flag, so each selector launches one game at most.
    if (std::exchange(_isLaunching, true)) return;
    GameSession::LoadGame(game, subject, scope);
    _tracker->TrackGameSelected(scope, game->Multiplayer);
}

void GameSelector::RemoveGameHighlight() {
    // Clears every tile, as nobody keeps note of which one was pressed.
    for (auto& item : _gameSelectorItems) item->HideHighlight();
}

REGISTER_TYPE(GameChosenMetricPayload)
REGISTER_TYPE(GameSelectorTracker)
REGISTER_TYPE(ScopeSelector)
REGISTER_TYPE(GameSelector)

}
