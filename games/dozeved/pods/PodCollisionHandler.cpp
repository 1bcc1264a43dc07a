/*
 * Ends a pod on its first contact: tells the placard, lets the pod burst unless it met the
 * "Shredder", reports the hit and destroys the pod.
 */
#include "games/dozeved/pods/PodCollisionHandler.h"

#include "engine/physics/Collider.h"
#include "games/dozeved/pods/HitBurst.h"
#include "games/dozeved/targets/PlacardBehavior.h"

namespace Kelvex::Games::Dozeved {

void PodCollisionHandler::OnContactBegin(Contact& contact) {
    // Several contacts may begin before the pod is gone; only the first one counts.
    if (std::exchange(_collided, true)) return;
    auto& other = contact.other->Object();
    if (other.Name() != "Shredder") {
        if (other.Tag() == "Placard")
            if (auto placard = other.Find<PlacardBehavior>()) placard->OnHitEnter();
        Object().Find<HitBurst>()->OnCollision(contact);
    }
    BallDestroyed(other.Name(), Object().Position());
    Destroy(Object());
}

REGISTER_TYPE(PodCollisionHandler)

}
