#pragma once
#include <deque>

#include "core/audio/SimpleMixerSource.h"
#include "core/progress/ProgressBar.h"
#include "core/timer/Timer.h"
#include "games/glider/flight/GliderAnimationController.h"
#include "games/glider/flight/GlidersController.h"
#include "games/glider/rings/RingController.h"

namespace Kelvex::Games::Glider {

class GliderGame;

/// Wind that grows in turns, and the sounds of take-off and landing.
class GliderAudioController : public Component {
public:
    void TakeOff() { _audioSource->PlayOneShot(_takeOffSound); }
    void Land() { _audioSource->PlayOneShot(_landingSound); }
    void OnFrame() override;

private:
    static constexpr float SWOOSHINES = 0.3f;
    Ref<GlidersController> _gliders;
    AssetRef<AudioClip> _takeOffSound, _landingSound;
    Ref<AudioSource> _audioSource;
    Ref<Audio::SimpleMixerSource> _swooshSource;
    int _runningAverageSize = 100;
    std::deque<float> _vols;
    DESCRIBE(GliderAudioController, (Component), _gliders, _takeOffSound, _landingSound, _audioSource, _swooshSource, _runningAverageSize)
};

/// A flight from its launch to the landing, or back to the roof where it began.
class GliderController : public Component {
public:
    static constexpr float GLIDING_FORWARD_FORCE = 50, LAUNCH_DURATION = 2;

    const Ref<Loading::ProgressBar>& ProgressBar() const { return _powerBar; }
    /// Whether there is a glider yet.
    bool IsReady() const { return _goalTile != nullptr; }
    /// Where it flies to; null while it doesn't fly.
    const TargetBuildingTile* Goal() const { return _flying ? _goalTile.get() : nullptr; }
    void PlayTimeStart(int numTurns);
    void QuestionTimeStart();
    /// Time is up, or it touched the ground.
    void FailFlight();
    void EnableControls(bool enabled) { _controlsEnabled = enabled; }
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    /// After so many seconds a launch that gets nowhere counts as failed, and a landing as over.
    static constexpr float LAUNCH_PATIENCE = 12, LANDING_PATIENCE = 5;

    void OnPlayerCreated();
    void OnTargetHit(const std::shared_ptr<TargetBuildingTile>& target);
    void StartFlight();
    void Land(const TargetBuildingTile& target);
    void StandStill();
    void MoveBackToPreviousTarget();
    void ShowInstruments(bool shown);
    void HandleInput();
    void ChangeForce(float force, float duration, Easing easing);
    /// The number of the target after this one; the last one stays.
    const TargetBuildingTile& After(const TargetBuildingTile& target) const;
    const TargetBuildingTile& BeforeGoal() const;
    /// Down from the roof where this flight began.
    float HeightToNextBuilding() const { return float(BeforeGoal().Height() - _goalTile->Height()); }

    Ref<SceneObject> _arrowsContainer;
    Ref<Loading::ProgressBar> _powerBar;
    Ref<GliderGame> _game;
    Ref<GliderAnimationController> _animations;
    Ref<GlidersController> _gliders;
    Ref<CityController> _cityController;
    Ref<RingScorer> _ringScorer;
    Ref<GliderCamera> _camera;
    Ref<GliderAudioController> _gliderAudio;
    /// Of sinking from roof to roof, and how much longer one may fly.
    float _secondsPerTurn = 2, _flightPlayTimeMultiplier = 1.2f;
    Ref<Kelvex::Common::Effects::ComboNotice> _tryAgain;
    Localization::LocalizedMessage _tryAgainMessage;

    Common::Timer _timer;
    bool _controlsEnabled = false, _successfulGlide = false, _crossedFinishLine = false, _flying = false, _initialDestinationOverridden = false;
    float _flightDescentDuration = 0, _flightPlayTimeDuration = 0, _flightProgress = 0;
    std::shared_ptr<TargetBuildingTile> _goalTile;
    Route _path;
    Vec3 _pad{0};
    Animation _force, _lowering;
    DESCRIBE(GliderController, (Component), _arrowsContainer, _powerBar, _game, _animations, _gliders, _cityController, _ringScorer, _camera,
             _gliderAudio, _secondsPerTurn, _flightPlayTimeMultiplier, _tryAgain, _tryAgainMessage)
};

/// The ground: who touches it has to try again.
class GliderFloor : public Component, public ITriggerBegin {
public:
    void OnCreated() override;
    void OnTriggerBegin(Contact& contact) override;

private:
    Ref<GliderController> gliderController;
    DESCRIBE(GliderFloor, (Component), gliderController)
};

}
