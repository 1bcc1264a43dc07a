/*
 * Registers the scoreboard, whose label shows the number it is given.
 */
#include "games/bubblegum3d/view/BubblegumScoreboard.h"

namespace Kelvex::Games::Bubblegum3D {

REGISTER_TYPE(BubblegumScoreboard)

}
