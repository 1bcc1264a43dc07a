#pragma once
#include "engine/network/NetworkView.h"
#include "framework/game/Kit.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/basketball/players/BasketballPlayer.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class BasketballBot;
class BasketballMultiplayer;

/// A shooting contest, alone against the computer or with up to three others. Each right answer brings a turn, in which a
/// child throws until it scores or misses too often. The clock runs only meanwhile, so everybody ends at a time of their own.
class BasketballGame : public Common::Game {
public:
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    // From the lobby
    void AddPlayer(int userID, int playerIndex, const std::string& nickname);
    void UpdatePlayer(int userID, int playerIndex, const std::string& nickname);
    void RemovePlayer(int playerIndex);
    void AddBot(int playerIndex);
    void StartMultiplayerMatch();
    bool MatchInProgress() const { return matchInProgress; }

    // From the hoop
    /// A basket, with all points so far.
    void OnShot(int currentScore);
    /// So many misses that the turn is over.
    void OnMiss();
    /// Whether a turn is open: only then the child may throw.
    bool IsShooting() const { return isShooting; }

    void HandleBotResponse(bool success);
    void NextQuestion() { _gameLifecycle->AskQuestion(); }

    /// From another player's device: what that one has now.
    void HandleScoreOnCup(int score, bool success, int playerIndex);

    /// Puts a face into the picture below a label.
    static void SetAvatar(const Ref<Text>& label, const AssetRef<Sprite>& sprite);

private:
    BasketballPlayer& MakeEntry(int playerIndex, const std::string& name, int userId);
    Routine CloseAfterBasket();
    /// Closes a turn: the next question, or the end.
    void UseTurn();
    void CountdownExpired() { FinishGame(); }
    void FinishGame();

    Ref<BasketballMultiplayer> multiplayer;
    Ref<CountdownClock> countdownClock;
    /// In seconds of turns.
    int gameLength = 120;
    Ref<Multiplayer::MultiplayerPlayerManager> players;
    Ref<BasketballPlayer> playerTemplate;
    Ref<BasketballBot> basketballBotScript;
    /// By place.
    std::vector<Ref<Text>> scoreTexts;

    /// By place; the computer's entry is none of them.
    std::map<int, Ref<BasketballPlayer>> characters;
    Ref<BasketballPlayer> basketballBot;
    int botIndex = 0;
    /// What the computer's next basket counts.
    int didScore = 1;
    int score = 0;
    bool isShooting = false, matchInProgress = false;
    DESCRIBE(BasketballGame, (Game), multiplayer, countdownClock, gameLength, players, playerTemplate, basketballBotScript, scoreTexts,
             NextQuestion)
    REMOTE_CALLS(BasketballGame, HandleScoreOnCup)
};

}
