/*
 * Only registers the type; the resetting is written in the class.
 */
#include "framework/kit/objects/TriggerResetter.h"

namespace Kelvex::GamesFramework::Utils {

REGISTER_TYPE(TriggerResetter)

}
