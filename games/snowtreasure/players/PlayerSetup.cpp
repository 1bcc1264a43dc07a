/*
 * Switches the fireworks off until the player wins, and the raycast detector on or off on request;
 * either object may be missing, and the call then does nothing.
 */
#include "games/snowtreasure/players/PlayerSetup.h"

#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure {

void PlayerSetup::OnCreated() {
    if (fireworksParent) fireworksParent->SetActive(false);
}
void PlayerSetup::EnableRaycastDetector() {
    if (raycastDetector) raycastDetector->SetActive(true);
}
void PlayerSetup::DisableRaycastDetector() {
    if (raycastDetector) raycastDetector->SetActive(false);
}
void PlayerSetup::OnPlayerWin() {
    if (fireworksParent) fireworksParent->SetActive(true);
}

REGISTER_TYPE(PlayerSetup)

}
