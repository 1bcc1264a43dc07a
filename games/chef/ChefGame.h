#pragma once
#include <map>

#include "engine/network/NetworkView.h"
#include "framework/game/Kit.h"

namespace Multiplayer {
class MultiplayerPlayerManager;
}

namespace Kelvex::Games::Chef {
using namespace Engine;

class ChefAIController;
class ChefMultiplayer;
class ChefPlayer;
class RecipeManager;

/// The burger stand: who builds most burgers before the time is up? Each right answer brings some orders. Beside it stands a
/// NetworkView.
class ChefGame : public Common::Game {
public:
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    // From the lobby
    void AddPlayer(int userId, int playerIndex);
    void UpdatePlayer(int playerIndex, const std::string& nickname);
    void RemovePlayer(int playerIndex);
    void AddBot(int playerIndex);
    void StartMultiplayerMatch();
    bool MatchInProgress() const { return _matchInProgress; }

    // From the kitchen
    /// A burger is done, well or not.
    void UseTurn();
    void IncrementSuccessfulBurgers();
    void IncrementFailedBurgers();
    void TellLocalPlayerToSmile();
    void TellLocalPlayerToFrown();

    /// The computer has a burger ready.
    void HandleBotResponse(bool success);
    /// From another player's device: how many succeeded there, and whether the last one did.
    void HandleScoreOnCup(int score, bool success, int playerIndex);

private:
    ChefPlayer& Place(int userId, int playerIndex, const std::string& name);
    /// None before that player has a place.
    Ref<ChefPlayer> Find(int playerIndex) const;
    Ref<ChefPlayer> LocalPlayer() const;
    void TellOthers(bool success);
    void CountdownExpired();
    void FinishGame(float endScreenAfter = 0);
    void GoToEndScreen() { _gameLifecycle->GoToEndScreen(); }

    Ref<ChefPlayer> _playerTemplate;
    Ref<ChefMultiplayer> _multiplayer;
    Ref<Multiplayer::MultiplayerPlayerManager> _players;
    /// By player.
    std::vector<Ref<SceneObject>> _playerSpawns;
    Ref<ChefAIController> _ai;
    Ref<RecipeManager> _recipeManager;
    Ref<CountdownClock> _countdownClock;
    /// In seconds.
    int _gameLength = 240;
    /// Who still builds when the time is up may finish that.
    Ref<ComboNotice> _lastBurgerNotice;

    /// Burgers left until the next question.
    int _turns = 0;
    int _successfulBurgers = 0, _failedBurgers = 0;
    std::map<int, Ref<ChefPlayer>> _characters;
    Ref<ChefPlayer> _bot;
    int _botIndex = -1;
    bool _matchInProgress = false;
    DESCRIBE(ChefGame, (Game), _playerTemplate, _multiplayer, _players, _playerSpawns, _ai, _recipeManager, _countdownClock, _gameLength,
             _lastBurgerNotice)
    REMOTE_CALLS(ChefGame, HandleScoreOnCup)
};

}
