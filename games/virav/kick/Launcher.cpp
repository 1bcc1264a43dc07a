/*
 * Turns a press in the scene into a kick. LoadLauncher hands over a ball, OnFrame watches the
 * pointer and the power bar, and a release after a long enough press leads to KickAndLaunch. With
 * an avatar the ball leaves only after the kick animation, otherwise at once. Each launch uses up
 * the ball and its callbacks, so the launcher must be loaded again.
 */
#include "games/virav/kick/Launcher.h"

#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/log/Log.h"
#include "games/virav/ViravGame.h"

namespace Kelvex::Games::Virav {

void Launcher::LoadLauncher(RigidBody& projectile, Callback<> startedCharging, Callback<> launched) {
    _projectile = projectile;
    _startedChargingCallback = std::move(startedCharging);
    _launchedCallback = std::move(launched);
    Enable();
}

void Launcher::Enable() {
    if (!_game) Log::Warning("_game was null in Launcher");
    else if (_game->AvatarDialogueVisible()) return;
    _enabled = true;
}

void Launcher::Disable() { _enabled = _charging = false; }

float Launcher::PowerRatio() const {
    // At a fill speed of 1 the power is full after about 1.57 s, back at 0 after about 3.14 s, and
    // then rises again.
    return _charging ? float(std::abs(std::sin((Time::Seconds() - _timeStartedCharging) * _powerBarFillSpeed))) : 0;
}

void Launcher::OnFrame() {
    if (!_enabled) return;
    Rect seen = _inputCamera->PixelRect();
    float height = (Input::PointerPosition().y - seen.y) / seen.height;
    if (height > _bottomBuffer && _projectile && MayPlay()) ReadInput();
    else _charging = false;
    // Asked again because ReadInput may have kicked. The bar then keeps the power of the frame
    // before.
    if (_enabled) _powerBar->fillAmount = PowerRatio();
}

void Launcher::ReadInput() {
    bool isHeld = Input::ButtonIsDown(0) && Pointers::BeganInScene();
    if (isHeld == _charging) return;
    if (isHeld) {
        _charging = true;
        _timeStartedCharging = Time::Seconds();
        _startedChargingCallback();
    } else if (Time::Seconds() - _timeStartedCharging > _minimumChargeTime) KickAndLaunch();
    else _charging = false;
}

Vec3 Launcher::LaunchForce() const {
    // With powers from 1 to 10, half a bar gives 5.5; a lob with factor 0.5 makes that 2.75.
    float power = _minimumPower + (_maximumPower - _minimumPower) * std::min(PowerRatio(), 1.0f);
    return _launchMode == LaunchMode::Lob ? _aimer->Raised(_lobAngleOffset) * power * _lobForceFactor
                                          : _aimer->Raised(_forwardAngleOffset) * power;
}

void Launcher::KickAndLaunch() {
    // Both are read before Disable, which ends the charging and would drop the force to its
    // minimum.
    Vec3 force = LaunchForce(), direction = _aimer->AimDirection;
    Disable();
    onKick();
    if (!_game || !_game->UseAvatar()) return Launch(force, direction);
    _game->PlayKickAnimation();
    Animate::Call(*this, KICK_ANIMATION_DURATION, {this, [this, force, direction] { Launch(force, direction); }});
}

void Launcher::Launch(Vec3 force, Vec3 direction) {
    // The ball and callback are taken out first, so that launched() can load the next ball without
    // losing it here.
    auto ball = std::exchange(_projectile, nullptr);
    auto launched = std::exchange(_launchedCallback, {});
    _startedChargingCallback = {};
    if (!ball) return;
    // It stood still until now.
    ball->kind = BodyKind::Free;
    ball->Push(force);
    ball->Twist(direction);
    launched();
}

REGISTER_TYPE(Launcher)

}
