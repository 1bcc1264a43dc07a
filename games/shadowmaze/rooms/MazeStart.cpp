/*
 * Leaving the first room uses up its activation and sets the shadow loose; going out again does
 * nothing until the next Activate.
 */
#include "games/shadowmaze/rooms/MazeStart.h"

#include "games/shadowmaze/shadow/ShadowMonster.h"

namespace Kelvex::Games::ShadowMaze {

void ShadowMazeStart::OnTriggerEnd(Contact& contact) {
    if (!activated || !contact.other || contact.other->Object().Tag() != "Player") return;
    activated = false;
    if (_monster) _monster->Unleash();
}

REGISTER_TYPE(MazeStart)
REGISTER_TYPE(ShadowMazeStart)

}
