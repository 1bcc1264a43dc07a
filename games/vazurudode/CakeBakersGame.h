#pragma once
#include "framework/game/Kit.h"
#include "games/vazurudode/GameConfigurationData.h"

namespace Kelvex::Games::VazuRudode {

class CakeBakersMultiplayer;
class CakeBakersShopScoreboard;
class CakeController;
class CakeRotation;
class ToppingController;
class ToppingDragController;

/// One cake for all: each right answer brings a topping, and the table turns more slowly. Wrong answers make it spin. What
/// is earned until the shop closes is everybody's score.
class CakeBakersGame : public Common::Game {
public:
    /// Where this device decides about it.
    AssetRef<CakeData> CurrentCake;

    void OnCreated() override;
    void OnFrame() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    // From the lobby
    void LobbyComplete();
    /// From the end of the lobby on.
    bool IsPlaying() const { return _isPlaying; }

    /// In a moment, so that the topping can be seen.
    void AskForQuestion() { mIsAskingForCake = true; }
    /// Clears the table; the master orders the next one.
    void CreateNewCake();
    void IncreaseInGameScore(int value, int ingredientsAdded);

    const Ref<CakeController>& Cake() const { return _cake; }
    const GameConfigurationData& GameConfiguration() const { return *_gameConfiguration; }

private:
    void SetupNewCake();
    void FinishGame();

    AssetRef<GameConfigurationData> _gameConfiguration;
    Ref<CakeController> _cake;
    Ref<CakeRotation> _cakeRotation;
    Ref<CakeBakersMultiplayer> _cakeShopMultiplayer;
    Ref<ToppingController> _toppingController;
    Ref<ToppingDragController> _toppingDragController;
    /// The table, with all that stands on it.
    Ref<SceneObject> _cakeControlerTransform;
    Ref<CountdownClock> _countdownClock;
    Ref<CakeBakersShopScoreboard> _scoreboard;
    /// Seconds from a topping to the next question.
    float mDelayAsk = 1.5f;

    bool _isPlaying = false;
    int mScore = 0, mIngredientsAdded = 0, mCakesMade = 0;
    bool mIsAskingForCake = false;
    float mTime = 0;
    DESCRIBE(CakeBakersGame, (Game), _gameConfiguration, _cake, _cakeRotation, _cakeShopMultiplayer, _toppingController,
             _toppingDragController, _cakeControlerTransform, _countdownClock, _scoreboard, mDelayAsk, AskForQuestion)
};

}
