/*
 * Keeps an object at its target's position plus an offset.
 */
#include "games/basketball/court/Follow.h"

namespace Kelvex::Games::Basketball {

void Follow::OnLateFrame() {
    if (target) Object().SetPosition(target->Position() + offset);
}

REGISTER_TYPE(Follow)

}
