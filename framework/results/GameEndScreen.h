#pragma once
#include "framework/leaderboards/LeaderboardPanel.h"
#include "framework/results/LocalGameResults.h"

namespace Kelvex::Games::Common {
class GameManager;
}

namespace EndScreen {
using namespace Engine;
using Kelvex::GamesFramework::Common::GameMetadata;

/// What stands at the end of every game: how it went, the leaderboards, and the way on.
class GameEndScreen : public Component {
public:
    /// Hides it.
    void Initialise(Kelvex::Games::Common::GameManager& manager, AssetRef<GameMetadata> game);
    void Show();
    void InitialiseLeaderboard();
    void ToggleLeaderboard();

    const Ref<Kelvex::GameResultsScreen::LocalGameResultsScreen>& LocalGameResultsScreen() const { return _localGameResultsScreen; }
    const Ref<MultiplayerGameEndScoreboard>& MultiplayerScoreboard() const { return _multiplayerScoreboard; }
    bool IsVisible() const { return _isVisible; }
    /// The scene's; it may be hidden.
    static Ref<GameEndScreen> Instance();

private:
    Ref<Button> _continueButton;
    Ref<SceneObject> _elementContainer, _leaderboardParent;
    /// May be missing.
    Ref<Kelvex::GameResultsScreen::LocalGameResultsScreen> _localGameResultsScreen;
    Ref<MultiplayerGameEndScoreboard> _multiplayerScoreboard;
    std::vector<Ref<SceneObject>> objectsToSetActiveOnEnable;
    Ref<Kelvex::Leaderboard::LeaderboardPanel_V2> _leaderboard;
    /// Shows once there is a leaderboard to open; games without a score to post have none.
    Ref<Button> _leaderboardButton;
    AssetRef<GameMetadata> _gameMetaData;
    bool _isVisible = false;
    DESCRIBE(GameEndScreen, (Component), _continueButton, _elementContainer, _localGameResultsScreen, _multiplayerScoreboard,
             objectsToSetActiveOnEnable, _leaderboardParent, _leaderboard, _leaderboardButton, ToggleLeaderboard)
};

}
