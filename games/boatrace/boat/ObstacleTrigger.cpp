/*
 * Turns contact with a tagged collider into a bounce, animations, calls to those registered and a
 * higher count.
 */
#include "games/boatrace/boat/ObstacleTrigger.h"

#include "engine/physics/Collider.h"

namespace Kelvex::Games::BoatRace {

void ObstacleTrigger::OnTriggerBegin(Contact& contact) {
    if (!contact.other || contact.other->Object().Tag() != tag) return;
    // Each is hit once.
    contact.other->SetOn(false);
    // Replaces the old speed: at 10, it goes 10 up and 10 back.
    Object().Find<RigidBody>()->SetVelocity((Vec3(0, 1, 0) - Object().Forward()) * bounce);
    if (triggererAnimator) triggererAnimator->SetTrigger(triggererTriggerName);
    if (auto obstacle = contact.other->Object().Find<Animator>()) obstacle->SetTrigger(triggeredTriggerName);
    for (auto& action : actions) action();
    ++totalCollisions;
}

REGISTER_TYPE(ObstacleTrigger)

}
