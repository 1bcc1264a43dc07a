#include "games/drive/FinishLine.h"

#include "games/drive/DriveGame.h"

namespace Kelvex::Games::Drive {

void FinishLine::OnTriggerBegin(Contact& contact) {
    // What a car notices ahead has not arrived yet.
    if (!contact.other || contact.other->IsTrigger() || contact.other->Object().FindInParents<DriveVehicle>() != _playerCar) return;
    for (auto& confetti : _confetti) confetti->Play();
    if (_cheers) _cheers->Play();
    _game->CrossFinishLine();
}

REGISTER_TYPE(FinishLine)

}
