/*
 * Registers the hint; its header moves it between two points.
 */
#include "games/animals/players/AnimalsHint.h"

namespace Kelvex::Games::Animals {
REGISTER_TYPE(AnimalsHint)
}
