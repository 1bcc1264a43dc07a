#pragma once
#include "framework/game/Kit.h"
#include "games/davezuro/BounceGameEvents.h"

namespace Kelvex::Games::DaveZuro {

class BounceGameConfigSelector;
class BounceGameInitialiser;

/// Up the beanstalk: a bean jumps from leaf to leaf by itself, and the child turns the stalk so that there is one below it.
/// Right answers buy time to play. When that is over, the bean waits on the next leaf for more.
class BounceGameInstance : public Common::Game {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    /// There is time to play left.
    bool IsPlayTime() const { return _isPlayTime; }
    /// What the answers so far are worth, in seconds.
    float PlayTimeDuration() const { return turnDuration * float(_turnStockpile); }

private:
    void AskQuestion();
    bool TimeIsUp() const;
    void OnTimerFinished();

    void StartPlaying();
    void ContinuePlayer();
    void BeginPlayTimer();
    void PausePlayTimer();
    void ResumePlayTimer();
    void EndPlayTime();
    Routine AskWhenItWaits();

    void OnInitialUIClosed(bool byFall);
    void OnPlayerRespawned();
    void OnGameEnd(const BounceGameResults& results, float delay);
    void ShowResults(const BounceGameResults& results);

    Ref<BounceGameInitialiser> gameInitialiser;
    Ref<BounceGameConfigSelector> configSelector;
    /// A game without one has no end of time.
    Ref<CountdownClock> gameTimer;
    /// In seconds.
    int gameTime = 240;
    /// Fills with right answers, then shows how much time is left to play. It goes and comes with its parent.
    Ref<ProgressBar> playTimeBar;
    /// Points that it takes to play, and seconds that each is worth.
    int playTimeThreshold = 5;
    float turnDuration = 2;

    Timer _playTimer;
    Animation _playTimeBarTween;
    bool _isPlayTime = false, _playTimerStartedOnce = false, _playTimerPaused = false;
    int _turnStockpile = 0;
    DESCRIBE(BounceGameInstance, (Game), gameInitialiser, configSelector, gameTimer, gameTime, playTimeBar, playTimeThreshold,
             turnDuration)
};

}
