/*
 * Registers StatPanel by its type; its methods are inline.
 */
#include "framework/results/StatPanel.h"

namespace Kelvex::Games::Common {

REGISTER_TYPE(StatPanel)

}
