/*
 * Registers the configuration types described in the header.
 */
#include "online/config/ClientConfiguration.h"

namespace Synchronisation {

REGISTER_TYPE(GuessDetection)
REGISTER_TYPE(PerPageLimits)
REGISTER_TYPE(ClientConfigurationOptions)
REGISTER_TYPE(ClientConfiguration)

}
