/*
 * Spins an object at a steady rate, whatever the frame rate.
 */
#include "games/davezuro/display/Rotate.h"

namespace Kelvex::Games::DaveZuro {

REGISTER_TYPE(Rotate)

}
