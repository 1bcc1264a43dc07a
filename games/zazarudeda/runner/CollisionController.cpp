/*
 * Turns contacts of the runner into counts, animation and events. StartGame equips the character,
 * so AvatarController must have set it first; ProcessImpact then tells obstacles from boosts by
 * the view found from the collider upwards.
 */
#include "games/zazarudeda/runner/CollisionController.h"

#include "framework/kit/objects/Harvest.h"
#include "games/zazarudeda/runner/AvatarController.h"

namespace Kelvex::Games::ZazaruDeda {

void CollisionBehaviour::OnTriggerBegin(Contact& contact) {
    if (contact.other) OnImpact(*contact.other);
}

void CollisionController::StartGame() {
    auto& character = *_avatarController->Character();
    character.Add<CollisionBehaviour>().OnImpact.Add({this, &CollisionController::ProcessImpact});
    auto& capsule = character.Add<CapsuleCollider>();
    capsule.SetCentre(_colliderCenter);
    capsule.SetHeight(_colliderHeight);
    capsule.SetRadius(_colliderRadius);
    // A trigger reports overlaps without pushing back, so the runner's movement stays with the
    // code that sets its position.
    capsule.SetTrigger(true);
    _sparkle = Copy(_objects->StarSparkle(), &character);
}

void CollisionController::ProcessImpact(Collider& collider) {
    if (collider.Object().FindInParents<ObstacleView>()) {
        ++_obstaclesHit;
        // Without an animator the stumble is left out, but the hit still counts and slows the
        // runner.
        if (auto& animator = _avatarController->TheAnimator()) animator->SetTrigger(STUMBLE_TRIGGER);
        OnObstacleImpact();
    }
    if (collider.Object().FindInParents<BoostView>()) {
        ++_boostsCollected;
        OnBoostImpact();
        _sparkle->Play();
        collider.Object().Find<Common::HarvestableObject>()->Harvest();
    }
}

REGISTER_TYPE(CollisionBehaviour)
REGISTER_TYPE(CollisionController)

}
