/*
 * Aims the cannon, charges it while the button is held and launches a ball on release. Each frame
 * it follows the aimer, looks whether the last ball is dead, and then either shows an empty charge
 * or reads the input, so one ball flies at a time. Enable and Disable switch the state and the bar
 * at once, while OnFrame slides the cannon to the place that belongs to that state.
 */
#include "games/cannonball/cannon/Cannon.h"

#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/maths/Rotation.h"
#include "games/cannonball/CannonBallGame.h"
#include "games/cannonball/castles/CastleManager.h"

namespace Kelvex::Games::CannonBall {

void Cannon::OnCreated() {
    // The place and scale it was set up with are the forward place and the base of each swell, so
    // they are read before anything changes them.
    _enabledPosition = Object().LocalPosition();
    _disabledPosition = _enabledPosition + _disabledPositionOffset;
    _baseScale = Object().LocalScale();
    Disable();
}

void Cannon::Enable() {
    _enabled = true;
    _powerBar->SetActive(true);
}

void Cannon::Disable() {
    // The charge is dropped as well: a button still held needs a new press before it can fire.
    _enabled = _isAboutToFire = false;
    _powerBar->SetActive(false);
}

void Cannon::OnFrame() {
    // A finger that is let go over a panel does not fire.
    if (!MayPlay()) {
        _isAboutToFire = false;
        return;
    }
    Object().SetRotation(LookRotation(_aimer->AimDirection));
    // An empty reference counts as a landed ball, too. The flag lets each shot be reported once.
    if (_isBallFlying && (!_launchedProjectile || _launchedProjectile->IsDead())) {
        _isBallFlying = false;
        _game->ShotImpacted();
    }
    if (_isBallFlying) ShowCharge(0);
    else ReadInput();
    _powerBar->SetActive(_enabled);
    Vec3 wanted = _enabled ? _enabledPosition : _disabledPosition;
    // Nothing waits for the slide: an offset of 1 metre takes 2 seconds, and an enabled cannon can
    // be charged meanwhile.
    Object().SetLocalPosition(MoveTowards(Object().LocalPosition(), wanted, DISABLE_MOVEMENT_SPEED_FACTOR * Time::Step()));
}

float Cannon::ChargeRatio() const {
    // With a charge time of 1 second, 0.25 seconds give 0.25, and from 1 second on it stays at 1.
    return _isAboutToFire ? std::min(1.0f, float(Time::Seconds() - _fireStartTime) / _chargeTime) : 0;
}

void Cannon::ReadInput() {
    // Taken before the release clears _isAboutToFire, after which ChargeRatio would give 0.
    float ratio = ChargeRatio();
    ShowCharge(ratio);
    // Who still sees the question does not shoot.
    if (!_enabled || _game->IsQuestionTime()) return;
    if (Input::ButtonWentDown(0) && Pointers::BeganInScene()) {
        _isAboutToFire = true;
        _fireStartTime = Time::Seconds();
    } else if (Input::ButtonWentUp(0) && std::exchange(_isAboutToFire, false) && ratio > _minChargeRatio) {
        Fire(ratio);
    }
}

void Cannon::ShowCharge(float ratio) {
    _powerBar->SetBarFullness(ratio);
    _cannonArrow->SetArrowColor(ratio);
    SetSwell(ratio);
}

void Cannon::SetSwell(float strength) {
    float swell = strength * SWELL_MODIFIER;
    // At full charge the swell is 0.4, so a base scale of 1, 1, 1 becomes 1.4, 1.4, 0.6.
    Object().SetLocalScale(_baseScale + Vec3(swell, swell, -swell));
    _cannonShaker->SetAmplitude(_shakeAmplitudeCurve.At(strength));
}

void Cannon::InstantiateRandomProjectile() {
    _launchedProjectile = Copy(RandomItem(_projectiles), Object().Position(), Object().Rotation());
    _launchedProjectile->Launch(*_impactEffectHandler);
    _isBallFlying = true;
}

void Cannon::Fire(float chargeRatio) {
    _castleManager->ShotTaken();
    InstantiateRandomProjectile();
    auto body = _launchedProjectile->Object().Find<RigidBody>();
    body->Twist(Random::InsideUnitSphere() * 1000.0f);
    // A force lasts as long as a step.
    body->Push(_aimer->Raised(_launchPitchOffset) * _projectileLaunchForce * chargeRatio * Time::FixedStep());
    _fireSound->Play();
    _muzzleFlashEmitter->Restart();
    onFire();
    _game->ShotFired();
}

REGISTER_TYPE(CannonBar)
REGISTER_TYPE(CannonArrow)
REGISTER_TYPE(Cannon)

}
