#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"
#include "framework/game/Kit.h"
#include "framework/kit/objects/CastleChicken.h"

namespace Kelvex::Games::CannonBall {
using namespace Engine;

class Castle;

/// An effect that a pool lends out: it plays each time, and goes back when it is over.
class PoolableParticleEffect : public Poolable {
public:
    using Needs = Companions<ParticleSystem>;
    void OnFrame() override;
    /// A copy of this template there, shifted and turned as the template is.
    void PlayAt(Vec3 place, ObjectPool& pool);

private:
    DESCRIBE(PoolableParticleEffect, (Poolable))
};

/// What castles are built from. It cracks, breaks, or is gone when it leaves its castle or falls into the sea.
class CastlePart : public Poolable, public IContactBegin {
public:
    using Needs = Companions<RigidBody>;
    bool IsAlive() const { return !_dead; }
    bool CountTowardsCompletion() const { return !_doNotCountTowardsCompletion; }
    Ref<Castle> ParentCastle() const { return _parentCastle; }

    /// It now belongs to that castle.
    void Initialise(Castle& castle);
    /// Waits for a push.
    void Rest() { _rigidbody->Rest(); }
    void TakeDamage(float damage);
    /// Pushes it away from there, less the farther it is, and not at all beyond the radius.
    void AddExplosionForce(float force, Vec3 centre, float radius);
    virtual void Kill();

    void Instantiate(Poolable& from, ObjectPool& pool) override;
    void OnCreated() override;
    void OnFrame() override;
    void OnContactBegin(Contact& contact) override;

private:
    /// What a bump takes for each metre a second, and which are too slow to hurt.
    static constexpr float COLLISION_DAMAGE_MODIFIER = 0.2f, COLLISION_VELOCITY_THRESHOLD = 0.8f;

    void ShowDamage();
    void PlayDeathEffect();

    Ref<PoolableParticleEffect> _deathEffectTemplate;
    float _startHealth = 1;
    int _pointValue = 1;
    bool _doNotCountTowardsCompletion = false;

    float _currentHealth = 0;
    /// Damage that waits until whatever it met has heard of it, too: a ball bursts although the block breaks.
    float _bumps = 0;
    bool _dead = false;
    Ref<Renderer> _renderer;
    Ref<RigidBody> _rigidbody;
    Ref<Castle> _parentCastle;
    DESCRIBE(CastlePart, (Poolable), _deathEffectTemplate, _startHealth, _pointValue, _doNotCountTowardsCompletion)
};

/// Holds a chicken until it breaks.
class CastleChickenCage : public CastlePart {
public:
    void Instantiate(Poolable& from, ObjectPool& pool) override;
    void Kill() override;

private:
    Ref<Common::CastleChicken> _chickenTemplate;
    Vec3 _chickenOffset{0};
    /// How far up, to either side and ahead it flies, as the castle stands.
    float _flyTargetHeightOffset = 1, _flyTargetRightOffset = 1, _flyTargetForwardOffset = -1;
    Ref<Common::CastleChicken> _myChicken;
    DESCRIBE(CastleChickenCage, (CastlePart), _chickenTemplate, _chickenOffset, _flyTargetHeightOffset, _flyTargetRightOffset,
             _flyTargetForwardOffset)
};

/// Below everything: blocks that touch it are gone, with a splash.
class WorldFloor : public Component, public IContactBegin {
public:
    void OnContactBegin(Contact& contact) override;

private:
    Ref<ObjectPool> _objectPool;
    Ref<PoolableParticleEffect> _splashTemplate;
    DESCRIBE(WorldFloor, (Component), _objectPool, _splashTemplate)
};

}
