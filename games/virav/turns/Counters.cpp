/*
 * Registers the two counters, whose code is all in the header.
 */
#include "games/virav/turns/Counters.h"

namespace Kelvex::Games::Virav {

REGISTER_TYPE(PerfectShotCounter)
REGISTER_TYPE(ScoreHandler)

}
