#pragma once
#include "games/cannonball/castles/CastlePart.h"

namespace Kelvex::Games::CannonBall {
using namespace Engine;

/// The room round a ball: what is in it when the ball hits something feels it.
class Explosion : public Component, public ITriggerBegin, public ITriggerEnd {
public:
    /// How much damage it did.
    float Explode();
    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;

private:
    /// How far it pushes, in metres; its damage holds within one metre and then grows less.
    float _range = 3, _damage = 1, _force = 0;
    Ref<PoolableParticleEffect> _effectTemplate;
    std::vector<Ref<CastlePart>> _collidingParts;
    DESCRIBE(Explosion, (Component), _range, _damage, _force, _effectTemplate)
};

/// Shakes the camera, the more the harder it hit.
class ImpactEffectHandler : public Component {
public:
    void ActivateImpactEffects(float damage);

private:
    /// From here on it shakes as hard as it can.
    float _highDamageAmount = 5;
    Ref<ObjectShaker> _cameraShaker;
    float _cameraShakeMaximumAmplitude = 0;
    Curve _damageShakeAmplitude = Curve::Linear();
    DESCRIBE(ImpactEffectHandler, (Component), _highDamageAmount, _cameraShaker, _cameraShakeMaximumAmplitude, _damageShakeAmplitude)
};

/// What the cannon fires. It explodes at the first touch.
class CannonBall : public Component, public IContactBegin {
public:
    void Launch(ImpactEffectHandler& impactEffect) { _impactEffect = impactEffect; }
    bool IsDead() const { return _dead; }
    void OnContactBegin(Contact& contact) override;

private:
    /// It is heard for a while after it has gone, in seconds.
    float _destructionDelay = 2;
    Ref<Explosion> _explosion;
    Ref<ImpactEffectHandler> _impactEffect;
    bool _dead = false;
    DESCRIBE(CannonBall, (Component), _destructionDelay, _explosion)
};

}
