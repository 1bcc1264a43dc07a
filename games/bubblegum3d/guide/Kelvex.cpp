/*
 * Keeps the dog's collider where the dog is seen and makes the dog react. A loose sweet that
 * enters the collider sets off a firework and KelvexHit; the controller growls and passes the
 * event on, and it also cheers for ratings.
 */
#include "games/bubblegum3d/guide/Kelvex.h"

#include "engine/physics/Body.h"
#include "games/bubblegum3d/levels/StarRatingController.h"
#include "games/bubblegum3d/sweets/CandyGameObject.h"
#include "games/bubblegum3d/view/StarFirework.h"

namespace Kelvex::Games::Bubblegum3D {

void KelvexObject::OnLateFrame() {
    // Sweets hit it where it is seen, on any screen.
    auto& dog = animator->Object();
    Vec3 middle = dog.Position() + Vec3(0, dog.WorldScale().y / 2, 0);
    // The dog and the sweets are seen by different cameras, so the point goes through view
    // coordinates to reach the same spot on the screen. The collider keeps its own depth.
    Vec3 seen = Camera::Main()->ViewToWorld(_landCamera->WorldToView(middle));
    Object().SetPosition({Vec2(seen), Object().Position().z});
}

void KelvexObject::OnTriggerBegin(Contact& contact) {
    auto& candy = contact.other->Object();
    // A tower's blocks may stand before it.
    if (!candy.Find<CandyGameObject>() || candy.Find<FlatBody>()->kind != BodyKind::Free) return;
    PlayStarFirework(_starFirework, candy.Position());
    KelvexHit(*contact.other);
}

void KelvexController::OnCreated() {
    _ratingEvents->AwardRating.Add({this, &KelvexController::PlayCheer});
    _kelvexObject->KelvexHit.Add({this, &KelvexController::DispatchKelvexHitEvent});
}

void KelvexController::PlayCheer(int stars) {
    // The names run backwards: 1 star takes index 0, "cheer3", and 3 stars take "cheer1".
    if (stars >= MIN_RATING && stars <= MAX_RATING) _kelvexObject->animator->SetTrigger(_cheerAnimations[stars - MIN_RATING]);
}

void KelvexController::PlayGrowl() {
    _kelvexObject->animator->SetTrigger(GROWL_ANIMATION);
    _growlSource->Play();
}

void KelvexController::DispatchKelvexHitEvent(Collider& candy) {
    PlayGrowl();
    KelvexHit(candy);
}

REGISTER_TYPE(KelvexObject)
REGISTER_TYPE(KelvexController)

}
