/*
 * Registers a component that adds nothing but two sprite renderer references.
 */
#include "games/zezovadavevoza/view/MudTexture.h"

namespace Kelvex::Games::ZezovadaVevoza {
REGISTER_TYPE(MudTexture)
}
