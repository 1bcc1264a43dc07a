/*
 * Finds the framework objects a shared game works with, passes on its wish to join, and works out
 * the room's number and the computer's place.
 */
#include "framework/together/MultiplayerGame.h"

#include "engine/object/World.h"
#include "engine/random/StringHash.h"
#include "framework/together/MultiplayerLifecycle.h"
#include "framework/together/MultiplayerPlayerManager.h"

namespace Multiplayer {

void MultiplayerGame::OnCreated() {
    _gameLifecycle = World::Now().Find<Kelvex::Games::Common::IGameLifecycle>();
    _multiplayerLifecycle = World::Now().Find<MultiplayerLifecycle>();
    _playerManager = World::Now().Find<MultiplayerPlayerManager>();
}

void MultiplayerGame::JoinGame() { _multiplayerLifecycle->JoinGame(); }

int MultiplayerGame::RoomId() const {
    auto* room = Network::Client::Now().CurrentRoom();
    return room ? StringHash(room->name) : -1;
}

int MultiplayerGame::PlaceForBot() const {
    // With 4 places, a child in place 3 gets the computer in (3 + 1) % 4 = 0; without a maximum
    // the next number is taken as it is.
    int next = _playerManager->LocalPlayerIndex() + 1, places = _multiplayerLifecycle->MaximumPlayers();
    return places > 0 ? next % places : next;
}

}
