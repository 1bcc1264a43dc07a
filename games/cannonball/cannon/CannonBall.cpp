/*
 * Bursts a ball at its first contact and deals out the damage. While the ball flies, its explosion
 * keeps a list of the castle parts inside the trigger; the contact marks the ball dead, hides it
 * and explodes over that list. The summed damage then sets how hard the camera shakes.
 */
#include "games/cannonball/cannon/CannonBall.h"

#include "engine/physics/Collider.h"
#include "games/cannonball/castles/CastleManager.h"

namespace Kelvex::Games::CannonBall {

void Explosion::OnTriggerBegin(Contact& contact) {
    auto part = contact.other ? contact.other->Object().FindInParents<CastlePart>() : nullptr;
    // One entry for each part, or a part that enters twice would be hurt twice.
    if (part && std::find(_collidingParts.begin(), _collidingParts.end(), part) == _collidingParts.end()) _collidingParts.push_back(part);
}

void Explosion::OnTriggerEnd(Contact& contact) {
    if (contact.other) std::erase(_collidingParts, contact.other->Object().FindInParents<CastlePart>());
}

float Explosion::Explode() {
    Vec3 centre = Object().Position();
    float sum = 0;
    for (auto& part : _collidingParts) {
        if (!part || !part->Object().IsActiveInScene() || !part->IsAlive()) continue;
        // Pushed first, since the damage may kill the part and send it back to the pool.
        part->AddExplosionForce(_force, centre, _range);
        // With a damage of 1, a part 0.5 metres away takes 1, as 2 is capped, and one at 4 metres
        // takes 0.25. Only the push ends at _range.
        float damage = std::min(_damage, _damage / glm::distance(centre, part->Object().Position()));
        part->TakeDamage(damage);
        sum += damage;
    }
    if (_effectTemplate) _effectTemplate->PlayAt(centre, CastleManager::Pool());
    return sum;
}

void ImpactEffectHandler::ActivateImpactEffects(float damage) {
    float hit = std::clamp(damage / _highDamageAmount, 0.0f, 1.0f);
    _cameraShaker->SetAmplitude(_cameraShakeMaximumAmplitude * _damageShakeAmplitude.At(hit));
    _cameraShaker->StartShaking();
}

void CannonBall::OnContactBegin(Contact&) {
    // Later contacts do nothing. The same flag tells the cannon, through IsDead, that the shot is
    // over.
    if (std::exchange(_dead, true)) return;
    Object().Find<Collider>()->SetOn(false);
    Object().Find<MeshRenderer>()->SetOn(false);
    Object().Find<RigidBody>()->kind = BodyKind::Standing;
    float damage = _explosion->Explode();
    if (_impactEffect) _impactEffect->ActivateImpactEffects(damage);
    if (auto sound = Object().Find<AudioSource>()) sound->Play();
    Animate::Call(*this, _destructionDelay, {this, [this] { Destroy(Object()); }});
}

REGISTER_TYPE(Explosion)
REGISTER_TYPE(ImpactEffectHandler)
REGISTER_TYPE(CannonBall)

}
