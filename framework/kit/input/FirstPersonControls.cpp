/*
 * Carries button presses to first-person movement. Pad buttons report to their pad when a pointer
 * enters or leaves, tank buttons pass holding on to their parent input as turning or moving, and
 * Count keeps a sum for each direction.
 */
#include "framework/kit/input/FirstPersonControls.h"

namespace Games::ShadowMaze::Controllers {

REGISTER_TYPE(FirstPersonControlsBase)
REGISTER_TYPE(FirstPersonTankInput)
REGISTER_TYPE(FirstPersonInputButton)
REGISTER_TYPE(FirstPersonTankButton)

void FirstPersonControlsBase::Count(int horizontal, int vertical, int by) {
    if (vertical != 0) (vertical > 0 ? up : down) += by;
    if (horizontal != 0) (horizontal > 0 ? right : left) += by;
}

void FirstPersonTankInput::ClearInput() {
    FirstPersonControlsBase::ClearInput();
    _movementInputDown = _turnInputDown = false;
}

void FirstPersonPadButton::OnPointerEnter(PointerEvent& event) {
    // The flag pairs each entry with one exit, so a repeated event can't count twice.
    if (!std::exchange(_entered, true)) Pad()->ButtonEntered(_horizontalInput, _verticalInput);
    FirstPersonInputButton::OnPointerEnter(event);
}
void FirstPersonPadButton::OnPointerExit(PointerEvent& event) {
    if (std::exchange(_entered, false)) Pad()->ButtonExited(_horizontalInput, _verticalInput);
    FirstPersonInputButton::OnPointerExit(event);
}
/// A button hidden under a finger is let go, or the child would walk on by itself.
void FirstPersonPadButton::OnDisabled() {
    // The flag is cleared even if the pad is already gone; the pad is told only if it is still
    // there.
    if (std::exchange(_entered, false) && Pad()) {
        Pad()->ButtonExited(_horizontalInput, _verticalInput);
        Hold(false);
    }
    FirstPersonInputButton::OnDisabled();
}

void FirstPersonTankButton::Hold(bool isDown) {
    if (isTurnInput) isDown ? _parentInput->OnTurnInputDown() : _parentInput->OnTurnInputUp();
    else isDown ? _parentInput->OnMoveInputDown() : _parentInput->OnMoveInputUp();
}

}
