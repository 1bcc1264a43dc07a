/*
 * Writes the stalk numbers and switches the right end between its own look and the celebration.
 */
#include "games/davezuro/display/BounceGameProgressIndicator.h"

namespace Kelvex::Games::DaveZuro {

void BounceGameProgressIndicator::SetLevelTexts(int level) {
    // Level 0 reads 0 and 1.
    leftText->SetText(std::to_string(level));
    rightText->SetText(std::to_string(level + 1));
}

void BounceGameProgressIndicator::SetCelebration(bool on) {
    rightCircle->SetColour(on ? leftCircle->GetColour() : _originalRightCircleColour);
    rightBackground->SetActive(on);
}

REGISTER_TYPE(BounceGameProgressIndicator)

}
