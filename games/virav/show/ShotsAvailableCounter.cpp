/*
 * Keeps the pictures it has made and hides the surplus, so new ones are copied only when the shots
 * exceed all before.
 */
#include "games/virav/show/ShotsAvailableCounter.h"

namespace Kelvex::Games::Virav {

void ShotsAvailableCounter::DisplayShotsAvailable(int shots) {
    while (int(_displayedShots.size()) < shots) _displayedShots.push_back(Copy(*_shotVisualisation, &Object()));
    // With 5 made and 2 shots left, 0 and 1 are shown and 2 to 4 hidden.
    for (int i = 0; i < int(_displayedShots.size()); ++i) _displayedShots[std::size_t(i)]->SetActive(i < shots);
}

REGISTER_TYPE(ShotsAvailableCounter)

}
