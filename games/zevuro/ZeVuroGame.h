#pragma once
#include "framework/game/Kit.h"
#include "framework/together/MultiplayerPlayerManager.h"

namespace Kelvex::Games::ZeVuro {
using namespace Engine;

class CameraMotionController;
class ZeVuroMultiplayer;

/// A race through a supermarket, alone or with up to three others. Right answers bring coins, and a handful of coins some
/// seconds of driving. With twenty things in the trolley the checkout opens; who is through it first has won.
class ZeVuroGame : public Common::Game {
public:
    /// In seconds.
    static constexpr int GAME_LENGTH = 480;

    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void OnFrame() override;

    /// All who play are there.
    void StartRace();
    /// The learner's trolley is through the checkout.
    void CrossFinishLine();

private:
    void StartQuestionTime();
    void StartPlayTime();
    void Drive();
    void TimeIsUp();
    void Finish(int score);

    /// So many coins are needed to drive; each brings so many seconds.
    int _batchSize = 5;
    float _secondsPerCoin = 2;
    Ref<CameraMotionController> _camera;
    Ref<ZeVuroMultiplayer> _multiplayer;
    Ref<Multiplayer::MultiplayerPlayerManager> _playerManager;
    /// How much of a batch there is.
    Ref<ProgressBar> _bar;
    Ref<CountdownClock> _countdown;
    /// Shows how to steer while one drives.
    Ref<SceneObject> _steering;

    double _startTime = 0;
    /// The coins that were not driven yet.
    float _batch = 0;
    /// Drives as soon as the child has read how it is done.
    bool _isReady = false;
    bool _playTime = false;
    Timer _timer;
    DESCRIBE(ZeVuroGame, (Game), _batchSize, _secondsPerCoin, _camera, _multiplayer, _playerManager, _bar, _countdown, _steering)
};

}
