/*
 * Ends the lobby when the scene starts, and does nothing if there is none.
 */
#include "games/boatrace/LobbyDestroyer.h"

#include "engine/object/World.h"
#include "framework/game/LobbyObject.h"

namespace Kelvex::Games::BoatRace {

void LobbyDestroyer::OnStarted() {
    if (auto lobby = World::Now().Find<GamesFramework::Manager::LobbyObject>()) lobby->EndLobby();
}

REGISTER_TYPE(LobbyDestroyer)

}
