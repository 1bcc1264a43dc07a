#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/ui/Image.h"
#include "framework/kit/input/Aimer.h"
#include "games/cannonball/cannon/CannonBall.h"

namespace Kelvex::Games::CannonBall {
using namespace Engine;

class CannonBallGame;
class CastleManager;

/// How far it is charged.
class CannonBar : public KelvexGameObject {
public:
    void SetBarFullness(float ratio) { _bar->fillAmount = std::clamp(ratio, 0.0f, 1.0f); }

private:
    Ref<Image> _bar;
    DESCRIBE(CannonBar, (KelvexGameObject), _bar)
};

/// Shows where the cannon points, and by its colour how far it is charged.
class CannonArrow : public KelvexGameObject {
public:
    void SetArrowColor(float ratio) { Object().Find<Renderer>()->OwnMaterial().Set("_Color", arrowColorGradient.At(ratio)); }

private:
    Gradient arrowColorGradient;
    DESCRIBE(CannonArrow, (KelvexGameObject), arrowColorGradient)
};

/// Points where the child points, is charged for as long as it is held, and fires when it is let go.
class Cannon : public Component {
public:
    /// Shots are loaded: it comes forward. Without any it draws back.
    void Enable();
    void Disable();

    void OnCreated() override;
    void OnFrame() override;

private:
    /// Metres a second, and how much it swells.
    static constexpr float DISABLE_MOVEMENT_SPEED_FACTOR = 0.5f, SWELL_MODIFIER = 0.4f;

    void ReadInput();
    /// From 0 to 1.
    float ChargeRatio() const;
    void ShowCharge(float ratio);
    void SetSwell(float strength);
    void Fire(float chargeRatio);
    void InstantiateRandomProjectile();

    Ref<CannonBallGame> _game;
    Ref<CastleManager> _castleManager;
    Vec3 _disabledPositionOffset{0};
    Ref<Common::Aimer> _aimer;
    /// Less than that fires nothing.
    float _minChargeRatio = 0.2f;
    /// In seconds.
    float _chargeTime = 1;
    Ref<CannonBar> _powerBar;
    Ref<CannonArrow> _cannonArrow;
    Ref<ObjectShaker> _cannonShaker;
    /// By charge.
    Curve _shakeAmplitudeCurve;
    /// In degrees, upwards.
    float _launchPitchOffset = 0;
    Ref<ParticleSystem> _muzzleFlashEmitter;
    Ref<AudioSource> _fireSound;
    float _projectileLaunchForce = 1000;
    std::vector<Ref<CannonBall>> _projectiles;
    Ref<ImpactEffectHandler> _impactEffectHandler;
    Event<> onFire;

    Vec3 _enabledPosition{0}, _disabledPosition{0}, _baseScale{1};
    bool _isAboutToFire = false, _enabled = false, _isBallFlying = false;
    double _fireStartTime = 0;
    Ref<CannonBall> _launchedProjectile;
    DESCRIBE(Cannon, (Component), _game, _castleManager, _disabledPositionOffset, _aimer, _minChargeRatio, _chargeTime, _powerBar,
             _cannonArrow, _cannonShaker, _shakeAmplitudeCurve, _launchPitchOffset, _muzzleFlashEmitter, _fireSound,
             _projectileLaunchForce, _projectiles, _impactEffectHandler, onFire)
};

}
