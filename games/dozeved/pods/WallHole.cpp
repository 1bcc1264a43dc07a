/*
 * Gathers the wall's colliders once, without those on its own object, and makes each thing that
 * enters ignore those that still exist.
 */
#include "games/dozeved/pods/WallHole.h"

namespace Kelvex::Games::Dozeved {

void WallHole::OnCreated() {
    if (auto wall = Object().Parent()) _colliders = wall->FindAllBelow<Collider>();
    std::erase_if(_colliders, [this](auto& collider) { return &collider->Object() == &Object(); });
}

void WallHole::OnTriggerBegin(Contact& contact) {
    for (auto& collider : _colliders)
        if (collider) contact.other->Ignore(*collider);
}

REGISTER_TYPE(WallHole)

}
