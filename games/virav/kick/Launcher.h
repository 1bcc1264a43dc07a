#pragma once
#include "engine/physics/Body.h"
#include "engine/ui/Image.h"
#include "framework/game/Kit.h"
#include "framework/kit/input/Aimer.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

class ViravGame;

enum class LaunchMode { Forward, Lob };

/// Kicks a ball where the child points. The power swings up and down for as long as the scene is held.
class Launcher : public Component {
public:
    /// From the avatar's first step to the ball, in seconds.
    static constexpr float KICK_ANIMATION_DURATION = 0.85f;

    /// The next ball, ready to be kicked.
    void LoadLauncher(RigidBody& projectile, Callback<> startedCharging, Callback<> launched);
    void Enable();
    void Disable();
    void SetLaunchMode(LaunchMode mode) { _launchMode = mode; }

    bool Enabled() const { return _enabled; }
    bool Charging() const { return _charging; }
    LaunchMode Mode() const { return _launchMode; }
    /// From 0 to 1.
    float PowerRatio() const;

    void OnCreated() override { Enable(); }
    void OnFrame() override;

private:
    void ReadInput();
    Vec3 LaunchForce() const;
    void KickAndLaunch();
    void Launch(Vec3 force, Vec3 direction);

    Ref<ViravGame> _game;
    float _minimumPower = 1, _maximumPower = 10;
    /// A shorter press kicks nothing, in seconds.
    float _minimumChargeTime = 0.1f;
    float _powerBarFillSpeed = 1;
    Ref<Image> _powerBar;
    Ref<Common::Aimer> _aimer;
    Ref<Camera> _inputCamera;
    /// In the lower part of the screen, so high, no kick begins or goes on.
    float _bottomBuffer = 0;
    /// By how many degrees each kind of kick is raised.
    float _forwardAngleOffset = 5, _lobAngleOffset = 35;
    float _lobForceFactor = 0.5f;
    /// There was a kick.
    Event<> onKick;

    bool _enabled = false, _charging = false;
    double _timeStartedCharging = 0;
    Ref<RigidBody> _projectile;
    Callback<> _startedChargingCallback, _launchedCallback;
    LaunchMode _launchMode = LaunchMode::Forward;
    DESCRIBE(Launcher, (Component), _game, _minimumPower, _maximumPower, _minimumChargeTime, _powerBarFillSpeed, _powerBar, _aimer,
             _inputCamera, _bottomBuffer, _forwardAngleOffset, _lobAngleOffset, _lobForceFactor, onKick)
};

}
