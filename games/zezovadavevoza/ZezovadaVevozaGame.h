#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZezovadaVevoza {
using namespace Engine;

class BotStonerController;
class StonersController;
class ZezovadaVevozaCamera;
class ZezovadaVevozaMultiplayer;

/// A race over stepping stones, alone against the computer or with up to three others, on a river or over lava. A right
/// answer is worth so many hops, and each hop a point; a wrong one only makes the child slip. Whoever has hopped furthest
/// when the time is up has won.
class ZezovadaVevozaGame : public Common::Game {
public:
    void OnFrame() override { _timer.Tick(Time::Step()); }
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Answer& answer) override;

    // From the lobby
    void StartMatch();

    /// That player has made all its hops.
    void FinishedMoving(int playerIndex);

private:
    void AskQuestion();
    void TimeUp();

    /// In seconds.
    int _gameLength = 240;
    Ref<CountdownClock> _countdownClock;
    Ref<ZezovadaVevozaCamera> _camera;
    Ref<StonersController> _stoners;
    /// Between the end of the race and the results, in seconds.
    float _outroCheerDuration = 4;
    Ref<ZezovadaVevozaMultiplayer> _multiplayer;
    /// Only the first one plays.
    std::vector<Ref<BotStonerController>> _botControllers;

    bool _finished = false;
    Timer _timer;
    DESCRIBE(ZezovadaVevozaGame, (Game), _gameLength, _countdownClock, _camera, _stoners, _outroCheerDuration, _multiplayer, _botControllers)
};

}
