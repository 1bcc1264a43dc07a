#pragma once
#include "core/progress/ProgressBar.h"
#include "core/timer/Timer.h"
#include "engine/sound/AudioSource.h"
#include "framework/game/Game.h"
#include "framework/kit/path/DollyController.h"

namespace Kelvex::Games::RollerCoaster {
using namespace Engine;

class CameraFlipper;
class Chair;
class RoadBuilder;
class TargetPlacer;

/// A ride down a track that is new every time. Right answers fill the bar; a full one brings targets to steer at.
class RollerCoasterGame : public Common::Game {
public:
    static constexpr float TIME_PER_SEGMENT = 0.003f;
    /// From the finish line to the end screen.
    static constexpr float CHEER_TIME = 2;
    /// While there are targets, the seat follows the child's hand.
    static bool PlayTime;

    void OnCreated() override;
    void OnStarted() override { _gameLifecycle->GameInitialisationComplete(); }
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Common::Answer& answer) override;
    void OnFrame() override;

    /// Called by both that it waits for.
    void StartTheGameIfReadyAndAvatarLoaded();

private:
    void SetOff();
    void StartQuestionTime();
    void StartPlayTime();
    void CrossedFinishLine();
    void PlayMusic(const AssetRef<AudioClip>& music);
    void ShowQuestionView(float duration);
    void ShowPlayView();

    Ref<RoadBuilder> _roadBuilder;
    Ref<GamesFramework::Stage::DollyController> _dollyController;
    int _batchSize = 5;
    float _secondsPerCoin = 2;
    Ref<Loading::ProgressBar> _bar;
    Ref<TargetPlacer> _riders;
    Ref<Chair> _chair;
    Ref<CameraFlipper> _flipper;
    float _transitionDuration = 0.5f;
    Vec3 _playTimeCameraOffset{0}, _questionTimeCameraOffset{0}, _playTimeCameraFocusOffset{0}, _questionTimeCameraFocusOffset{0};
    float _warmupCameraIntro = 3;
    Ref<AudioSource> _musicSource;
    AssetRef<AudioClip> _playTimeMusic, _questionTimeMusic;

    Common::Timer _timer;
    /// What right answers were worth and has not been played for yet.
    float _batch = 0;
    bool Ready = false, _started = false;
    DESCRIBE(RollerCoasterGame, (Game), _roadBuilder, _dollyController, _batchSize, _secondsPerCoin, _bar, _riders, _chair,
             _flipper, _transitionDuration, _playTimeCameraOffset, _questionTimeCameraOffset, _playTimeCameraFocusOffset,
             _questionTimeCameraFocusOffset, _warmupCameraIntro, _musicSource, _playTimeMusic, _questionTimeMusic)
};

}
