#pragma once
#include "engine/network/Client.h"
#include "framework/game/Kit.h"
#include "framework/kit/input/FirstPersonControls.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

class Player;
class PlayerSetup;
class SnowTreasureMultiplayer;
class SuperBubbleButton;
struct BehaviourSequenceEvent;

/// Bringing home treasure from under a sleeping bear's nose, alone against the computer or with up to three others. Right
/// answers buy time to play, which passes only while the bear sleeps. After four minutes the best heap wins.
class SnowTreasureManager : public Common::Game {
public:
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    // From the lobby
    void AddLocalPlayer(int userId, int index, const std::string& nickname);
    /// `player` is whose device drives it.
    void AddRemotePlayer(int userId, int index, const std::string& nickname, const Network::PlayerRef& player);
    void AddBot(int index, const std::string& nickname);
    void UpdatePlayer(int index, const std::string& nickname);
    /// Who leaves during the match stays where it was last seen.
    void RemovePlayer(int index);
    void StartMatch();

    /// The child may walk.
    bool IsPlayTime() const { return _isPlayTime; }
    float LocalPlayTimeDuration() const { return turnDuration * float(_turnStockpile); }
    /// By place.
    const std::vector<Ref<Player>>& Players() const { return players; }
    const std::vector<Ref<PlayerSetup>>& PlayerSetups() const { return playerSetups; }
    Ref<Player> LocalPlayer() const { return At(_localPlayerIndex); }
    /// Whoever sits where a computer's player would.
    Ref<Player> AIPlayer() const { return At(_aiPlayerIndex); }

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    /// What is left on the screen after the end, in seconds.
    static constexpr float resultsDelay = 6;

    Ref<Player> At(int index) const { return std::size_t(index) < players.size() ? players[std::size_t(index)] : nullptr; }
    PlayerSetup& Open(int index, const std::string& nickname);
    void AskQuestion();
    void StartPlayTime();
    Routine WaitForRest();
    void StartPlayTimer();
    void EndPlayTime();
    void OnRestEnd();
    void OnRestStart();
    void ShowControls(bool shown);
    void OnTimerFinished();
    void Finish();
    void Celebrate();

    Ref<SnowTreasureMultiplayer> multiplayer;
    /// For those who play by touch.
    Ref<SceneObject> onScreenInputParent;
    Ref<::Games::ShadowMaze::Controllers::FirstPersonTankInput> onScreenInput;
    Event<> onStartQuestionTime, onEndQuestionTime;
    Ref<CountdownClock> gameTimer;
    /// In seconds.
    int gameTime = 240;
    /// Fills with right answers, then shows how much time is left to play.
    Ref<ProgressBar> playTimeBar;
    /// Points that it takes to play, and seconds that each is worth.
    int playTimeThreshold = 5;
    float turnDuration = 2;
    Ref<SuperBubbleButton> superBubbleButton;
    /// One for each place.
    std::vector<Ref<Player>> players;
    std::vector<Ref<PlayerSetup>> playerSetups;

    int _localPlayerIndex = 0, _aiPlayerIndex = 1;
    bool _botsAdded = false, _isMatchOn = false;
    bool _isPlayTime = false, _playTimerPaused = false;
    int _turnStockpile = 0;
    /// The next question is the first after play.
    bool _firstQuestionInSet = true;
    Timer _playTimer;
    Animation _playTimeBarTween;
    DESCRIBE(SnowTreasureManager, (Game), multiplayer, onScreenInputParent, onScreenInput, onStartQuestionTime, onEndQuestionTime, gameTimer,
             gameTime, playTimeBar, playTimeThreshold, turnDuration, superBubbleButton, players, playerSetups)
};

}
