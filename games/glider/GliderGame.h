#pragma once
#include "core/timer/Timer.h"
#include "framework/game/Game.h"

namespace Kelvex::Games::Glider {
using namespace Engine;

class GliderController;
class GliderScoreboard;
class RingController;
class RingScorer;

/// Glider: right answers fill a bar, and a full one is a flight to the next roof. The quickest way down wins.
class GliderGame : public Common::Game {
public:
    bool IsGliding() const { return _gliding; }
    /// A flight is over, whether it landed or failed.
    void EndPlayTime();
    /// It has landed on the last target.
    void FinishGame();

    void OnCreated() override;
    void StartGame() override;
    void OnFrame() override;
    void QuestionAnsweredCorrectly(const Common::Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Common::Answer& answer) override;

private:
    void TimeoutGame();
    void ShowResults(const std::string& duration);

    Ref<RingController> _ringController;
    Ref<RingScorer> _ringScorer;
    Ref<GliderController> _gliderController;
    /// A scene may have one; the results themselves go to the end screen.
    Ref<GliderScoreboard> _scoreboard;
    /// What a flight costs.
    int _playThreshold = 5;
    /// In seconds.
    float _scoreScreenDelay = 4, _timeoutDuration = 600;

    Common::Timer _timer;
    double _startTime = 0;
    int _turnBank = 0;
    bool _gliding = false;
    DESCRIBE(GliderGame, (Game), _ringController, _ringScorer, _gliderController, _scoreboard, _playThreshold, _scoreScreenDelay,
             _timeoutDuration)
};

}
