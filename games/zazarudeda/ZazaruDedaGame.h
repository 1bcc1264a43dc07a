#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZazaruDeda {
using namespace Engine;

class AvatarCameraController;
class AvatarDisplacementController;
class CollisionController;
class InputController;
class ObstaclesController;
class ScoreController;
class ZazaruDedaAudioController;

/// Running through an old town. Right answers fill a bar, and a full one is a run: each metre counts, stars make it faster.
/// While it answers, the child's avatar jogs on.
class ZazaruDedaGame : public Common::Game {
public:
    void OnCreated() override;
    void OnFrame() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

private:
    Routine ReportWhenReady();
    void EnterPlayTime();
    void EnterQuestionTime();
    void ExitPlayTime();
    /// The last run is run to its end.
    void GameTimeOut() { _gameFinished = true; }
    void EndPlayTime();
    void ShowBank();
    float PlayTimeLength() const { return _secondsPerTurn * float(_turnsPerBatch); }

    Ref<AvatarCameraController> _cameraController;
    Ref<InputController> _inputController;
    Ref<AvatarDisplacementController> _avatarDisplacementController;
    Ref<ObstaclesController> _obstaclesController;
    Ref<ZazaruDedaAudioController> _musicController;
    Ref<ScoreController> _scoreController;
    Ref<CollisionController> _collisionController;
    /// In seconds of play.
    int _gameLength = 140;
    /// It runs in a run only.
    Ref<CountdownClock> _countdownClock;
    int _turnsPerBatch = 5;
    float _secondsPerTurn = 4;
    /// What has been earned, and in a run what is left of it.
    Ref<ProgressBar> _playTimeBar;

    int _turnBank = 0;
    /// A run begins with the answer that pays for it; its time counts from when the question is gone.
    bool _isInRun = false, _playTime = false;
    float _playTimeRemaining = 0;
    bool _gameFinished = false;
    DESCRIBE(ZazaruDedaGame, (Game), _cameraController, _inputController, _avatarDisplacementController, _obstaclesController,
             _musicController, _scoreController, _collisionController, _gameLength, _countdownClock, _turnsPerBatch, _secondsPerTurn,
             _playTimeBar)
};

}
