#include "games/drive/cars/Bumper.h"

#include "games/drive/cars/DriveVehicle.h"

namespace Kelvex::Games::Drive {

void Bumper::OnTriggerBegin(Contact& contact) {
    if (!contact.other || contact.other->Object().Tag() != COLLISION_TAG) return;
    // The own body may swing into it.
    bool isOwn = contact.other->Object().FindInParents<DriveVehicle>() == Object().FindInParents<DriveVehicle>();
    if (!isOwn) _inside.push_back(contact.other);
}

void Bumper::OnTriggerEnd(Contact& contact) { std::erase(_inside, contact.other); }

/// Cars may vanish while they are inside.
void Bumper::OnFrame() {
    std::erase_if(_inside, [](auto& collider) { return !collider; });
}

REGISTER_TYPE(Bumper)

}
