/*
 * Takes castle blocks through their life, from the pool and back to it. Explosions hurt them
 * directly, bumps are gathered on contact and dealt out in OnFrame, and the floor or too great a
 * distance kills outright. Each of these ways ends in Kill, which tells the castle and releases
 * the block, and Instantiate makes it whole for its next use. Cages also let a chicken fly, and
 * effects release themselves when they have played out.
 */
#include "games/cannonball/castles/CastlePart.h"

#include "engine/physics/Collider.h"
#include "games/cannonball/castles/Castle.h"
#include "games/cannonball/castles/CastleManager.h"

namespace Kelvex::Games::CannonBall {

void PoolableParticleEffect::OnFrame() {
    if (!Object().Find<ParticleSystem>()->IsAlive()) Release();
}

void PoolableParticleEffect::PlayAt(Vec3 place, ObjectPool& pool) {
    auto& effect = pool.InstantiateTemplate(Ref<PoolableParticleEffect>(this)).Object();
    // The template's own position serves as an offset: one at 0, 1, 0 played at 2, 0, 0 appears at
    // 2, 1, 0.
    effect.SetPosition(place + Object().Position());
    effect.SetRotation(Object().Rotation());
    // From there.
    effect.Find<ParticleSystem>()->Restart();
}

void CastlePart::OnCreated() {
    _renderer = Object().Find<Renderer>();
    _rigidbody = Object().Find<RigidBody>();
    _currentHealth = _startHealth;
}

void CastlePart::Instantiate(Poolable& from, ObjectPool& pool) {
    Poolable::Instantiate(from, pool);
    // A block from the pool may have died before. Bumps left from then would hurt it in its new
    // castle.
    _dead = false;
    _currentHealth = _startHealth;
    _bumps = 0;
    Rest();
    ShowDamage();
}

void CastlePart::Initialise(Castle& castle) { _parentCastle = castle; }

// 0 when whole, 1 with no health left: 1 of 4 gives 0.75.
void CastlePart::ShowDamage() { _renderer->OwnMaterial().Set("_Threshold", 1 - _currentHealth / _startHealth); }

void CastlePart::TakeDamage(float damage) {
    if (_dead) return;
    _currentHealth -= damage;
    ShowDamage();
    if (_currentHealth > 0) return;
    // Kill is virtual, so a cage frees its chicken here.
    Kill();
    PlayDeathEffect();
}

void CastlePart::PlayDeathEffect() {
    if (_deathEffectTemplate) _deathEffectTemplate->PlayAt(Object().Position(), CastleManager::Pool());
}

void CastlePart::AddExplosionForce(float force, Vec3 centre, float radius) {
    Vec3 away = Object().Find<Collider>()->WorldBounds().centre - centre;
    // With a radius of 3, a block 1.5 metres away gets half the force, and one at 3 or more gets
    // none.
    float part = 1 - glm::length(away) / radius;
    // A force lasts as long as a step.
    if (part > 0) _rigidbody->Push(Normalise(away) * force * part * Time::FixedStep());
}

void CastlePart::Kill() {
    // Several causes may meet, such as a blast and the floor, but the castle must count the block
    // once.
    if (std::exchange(_dead, true)) return;
    if (_parentCastle && CountTowardsCompletion()) _parentCastle->BlockDestroyed(_pointValue);
    Release();
}

void CastlePart::OnFrame() {
    if (_dead || !_parentCastle) return;
    // Emptied as it is read, or the same bumps would hurt again in the next frame.
    if (_bumps > 0) TakeDamage(std::exchange(_bumps, 0.0f));
    // This is reached even if the bumps have just killed it; a second Kill does nothing.
    if (glm::distance(Object().Position(), _parentCastle->Object().Position()) > _parentCastle->MaximumBlockRange()) Kill();
}

void CastlePart::OnContactBegin(Contact& contact) {
    // The floor kills at any speed and past TakeDamage, so no death effect plays.
    if (contact.other && contact.other->Object().Find<WorldFloor>()) return Kill();
    float speed = glm::length(contact.speed);
    // A bump at 2 metres a second adds 0.4, one at 0.8 nothing.
    if (speed > COLLISION_VELOCITY_THRESHOLD) _bumps += speed * COLLISION_DAMAGE_MODIFIER;
}

void CastleChickenCage::Instantiate(Poolable& from, ObjectPool& pool) {
    CastlePart::Instantiate(from, pool);
    // One that was never freed.
    if (_myChicken) _myChicken->Release();
    _myChicken = pool.InstantiateTemplate(_chickenTemplate);
    auto& chicken = _myChicken->Object();
    // Parented first, so that the offset is measured from the cage.
    chicken.SetParent(&Object());
    chicken.SetLocalPosition(_chickenOffset);
    chicken.SetLocalRotation(Quat(1, 0, 0, 0));
}

void CastleChickenCage::Kill() {
    if (!IsAlive()) return;
    // The cage lets go of its reference, or its next Instantiate would release a chicken that has
    // already flown.
    if (auto chicken = std::exchange(_myChicken, nullptr); chicken && ParentCastle()) {
        auto& castle = ParentCastle()->Object();
        chicken->FlyFreeChicken(castle.Forward() * _flyTargetForwardOffset +
                                castle.Right() * Random::Float(-_flyTargetRightOffset, _flyTargetRightOffset) +
                                Vec3(0, _flyTargetHeightOffset, 0));
        ParentCastle()->FreedChicken();
    }
    CastlePart::Kill();
}

void WorldFloor::OnContactBegin(Contact& contact) {
    // Only the splash is made here, for whatever touches the floor; blocks see to their own end in
    // CastlePart::OnContactBegin.
    if (_splashTemplate && contact.other) _splashTemplate->PlayAt(contact.other->Object().Position(), *_objectPool);
}

REGISTER_TYPE(PoolableParticleEffect)
REGISTER_TYPE(CastlePart)
REGISTER_TYPE(CastleChickenCage)
REGISTER_TYPE(WorldFloor)

}
