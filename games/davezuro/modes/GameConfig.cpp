/*
 * Registers the two data assets that describe ways of playing.
 */
#include "games/davezuro/modes/GameConfig.h"

namespace Kelvex::Games::DaveZuro {

REGISTER_TYPE(DifficultyConfig)
REGISTER_TYPE(GameConfig)

}
