/*
 * Runs once at the start, and reaches renderers that are still inactive too.
 */
#include "games/dozeved/yard/AlleyLayering.h"

namespace Kelvex::Games::Dozeved {

void AlleyLayering::OnStarted() {
    for (auto& renderer : Object().FindAllBelow<Renderer>(Also::Inactive)) renderer->drawLayer = int(_alleyLayer);
}

REGISTER_TYPE(AlleyLayering)

}
