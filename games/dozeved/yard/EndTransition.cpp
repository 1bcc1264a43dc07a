/*
 * Plays all flower emitters at once when BeginEndTransition is called.
 */
#include "games/dozeved/yard/EndTransition.h"

namespace Kelvex::Games::Dozeved {

void EndTransition::BeginEndTransition() {
    for (auto& emitter : _flowerEmitters) emitter->Play();
}

REGISTER_TYPE(EndTransition)

}
