/*
 * Clears the finger along with the directions, and registers the pad and its button.
 */
#include "games/shadowmaze/walking/FirstPersonDPad.h"

namespace Games::ShadowMaze::Controllers {

void FirstPersonDPad::ClearInput() {
    FirstPersonControlsBase::ClearInput();
    _pointerDown = false;
}

REGISTER_TYPE(FirstPersonDPad)
REGISTER_TYPE(FirstPersonDPadButton)

}
