/*
 * Writes the four results as plain decimal numbers into their text elements, pairing each with its
 * value so that one loop serves them all.
 */
#include "games/cannonball/score/CastleHealthMeter.h"

namespace Kelvex::Games::Cannonball {

void CannonballScoreboard::SetContent(int score, int chickensFreed, int castlesDestroyed, int shotsFired) {
    for (auto& [element, number] : {std::pair(_scoreElement, score), std::pair(_chickensFreedElement, chickensFreed),
                                    std::pair(_castlesDestroyedElement, castlesDestroyed), std::pair(_shotsFiredElement, shotsFired)})
        element->SetText(std::to_string(number));
}

REGISTER_TYPE(CastleHealthMeter)
REGISTER_TYPE(CannonballScoreboard)

}
