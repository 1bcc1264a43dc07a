#pragma once
#include "framework/game/Kit.h"
#include "games/dressup/DressUpReferencer.h"

namespace Multiplayer {
class MultiplayerPlayerManager;
}

namespace Kelvex::Games::DressUp {

class DressUpBot;
class DressUpMultiplayer;
class DressUpThemeChanger;

/// A contest on a stage: each round has a theme to dress for. A right answer brings something to wear, for oneself or for
/// whoever should look silly. After the last round the best dressed one wins.
class DressUpGame : public Common::Game {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisabled() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void IncorrectAnswerLockoutEnded(const Answer& answer) override;

    // From the lobby
    void AddPlayer(int userId, int playerIndex);
    void AddBot(int playerIndex);
    void UpdatePlayer(int playerIndex, const std::string& nickname);
    void RemovePlayer(int playerIndex);
    void LobbyComplete();
    bool MatchInProgress() const { return _matchInProgress; }

    // Turns: each lets the child put on one thing
    void StartNewTurn();
    void NextQuestion();
    /// One has been used.
    void EndTurn();

    /// Open the wardrobe; close it.
    Event<> ShowClothesPickerPanel, NextQuestionChange;
    /// A theme is announced, or all is over; its round begins.
    Event<> ThemeChange, RoundStart;
    Event<> GameEnd;
    /// While a round is running.
    bool CanDressUp() const { return canDressUp; }
    bool GameEnded() const { return _gameEnded; }

    static void ParentWithLocalTransformReset(SceneObject& child, SceneObject& parent);

private:
    DressUpPlayer& Place(int userId, int playerIndex, const std::string& name);
    /// The local player's is the first one.
    SceneObject& FreePlace(bool isLocal) const;
    DressUpSettingsSO& Settings() const { return dressUpReferencer->GetDressUpSettingsSO(); }
    int TotalScoreOf(int playerIndex) const;

    void StartMultiplayerMatch();
    void StartAfterTutorial();
    void ThemePromptActivate();
    void HideQuestionBetweenRounds();
    void RoundActivate();
    void FinishGame();
    void ShowEndScreens() { _gameLifecycle->GoToEndScreen(); }

    Ref<DressUpMultiplayer> multiplayer;
    Ref<DressUpThemeChanger> themeChanger;
    Ref<Multiplayer::MultiplayerPlayerManager> players;
    Ref<DressUpReferencer> dressUpReferencer;
    /// The match's, which can be seen, and that of its phases.
    Ref<CountdownClock> countdownClock, timer;
    /// Seconds to play, without announcements.
    int gameLength = 240;
    Ref<DressUpPlayer> playerTemplate;
    Ref<DressUpBot> dressUpBotController;
    Ref<SceneObject> tutorialCanvas;
    std::vector<Ref<SceneObject>> spawnPositions;

    /// Rounds begun here: what is announced goes by another clock.
    int _rounds = 0;
    int numTurns = 0;
    int localIndex = -1, botIndex = -1;
    bool _matchInProgress = false, canDressUp = false, _gameEnded = false;
    DESCRIBE(DressUpGame, (Game), multiplayer, themeChanger, players, dressUpReferencer, countdownClock, timer, gameLength, playerTemplate,
             dressUpBotController, tutorialCanvas, spawnPositions, EndTurn)
};

}
