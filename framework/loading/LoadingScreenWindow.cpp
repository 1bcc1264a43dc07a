/*
 * Registers LoadingScreenWindow by its type; the class adds no behaviour.
 */
#include "framework/loading/LoadingScreenWindow.h"

namespace Kelvex::Games::Loading {

REGISTER_TYPE(LoadingScreenWindow)

}
