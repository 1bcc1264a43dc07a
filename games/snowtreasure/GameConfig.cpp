/*
 * Registers this game's three configuration types and does nothing else.
 */
#include "games/snowtreasure/GameConfig.h"

namespace Kelvex::Games::SnowTreasure {

REGISTER_TYPE(PlayerConfig)
REGISTER_TYPE(WatcherConfig)
REGISTER_TYPE(GameConfig)

}
