#include "games/streetracer3d/StreetRacer3DMultiplayer.h"

#include "framework/together/MultiplayerPlayerManager.h"
#include "games/streetracer3d/PlayerController.h"
#include "games/streetracer3d/StreetRacer3DGame.h"
#include "games/streetracer3d/start/Countdown.h"

namespace Kelvex::Games::StreetRacer3D {

void StreetRacer3DMultiplayer::MultiplayerReady() { _game->MultiplayerReady(); }

void StreetRacer3DMultiplayer::AddPlayer(int userId, const Player& player) {
    if (auto slot = _playerManager->GetPlayerIndex(player)) _playerController->AddPlayer(*slot, userId, player);
}

void StreetRacer3DMultiplayer::RemovePlayer(int, const Player& player) {
    auto slot = _playerManager->GetPlayerIndex(player);
    if (!slot) return;
    if (_started) _playerController->StopCar(*slot);
    else _playerController->RemovePlayer(*slot);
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
        co_await NextFrame();
    }
}

REGISTER_TYPE(StreetRacer3DMultiplayer)

}
