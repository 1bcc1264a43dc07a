/*
 * Registers the shared input base and the module for remote players.
 */
#include "games/snowtreasure/input/InputModule.h"

#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure::InputModules {

REGISTER_TYPE(InputModule)
REGISTER_TYPE(RemoteInputModule)

}
