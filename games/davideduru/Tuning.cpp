/*
 * Registers the two components that hold the game's settings.
 */
#include "games/davideduru/Tuning.h"

namespace Kelvex::Games::DavidEduru {

REGISTER_TYPE(QuizManager)
REGISTER_TYPE(GameplayManager)

}
