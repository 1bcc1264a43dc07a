/*
 * Registers the spot and the level, whose accessors are all inline in the header.
 */
#include "games/virav/pitch/KickConfiguration.h"

namespace Kelvex::Games::Virav {

REGISTER_TYPE(KickConfiguration)
REGISTER_TYPE(DifficultyLevel)

}
