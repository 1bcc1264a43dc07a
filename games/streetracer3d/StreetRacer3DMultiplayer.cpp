/*
 * Passes the comings and goings of players on to the cars. When the match starts, the free cars go
 * to the computer and a countdown leads to the game's StartRace. Before that a leaving player's
 * car is freed for others; afterwards it is only stopped.
 */
#include "games/streetracer3d/StreetRacer3DMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/streetracer3d/PlayerController.h"
#include "games/streetracer3d/StreetRacer3DGame.h"
#include "games/streetracer3d/start/Countdown.h"

namespace Kelvex::Games::StreetRacer3D {

void StreetRacer3DMultiplayer::AddPlayer(const Participant& who) { _playerController->AddPlayer(who.place, who.userId, who.player); }

void StreetRacer3DMultiplayer::RemovePlayer(const Participant& who) {
    if (_started) _playerController->StopCar(who.place);
    else _playerController->RemovePlayer(who.place);
}

void StreetRacer3DMultiplayer::StartMatch() {
    StartRoutine(*this, AddComputerDrivers());
    _countdown->StartCountdown({_game.Get(), &StreetRacer3DGame::StartRace});
    _started = true;
    for (auto& sound : _startingLineSounds) sound->Play();
}

Routine StreetRacer3DMultiplayer::AddComputerDrivers() {
    for (int slot = 0; slot < int(_playerController->PlayerCars.size()); ++slot) {
        _playerController->AddComputerDriver(slot);
        // One car a frame: whether it is free is decided when its turn comes.
        co_await NextFrame();
    }
}

REGISTER_TYPE(StreetRacer3DMultiplayer)

}
