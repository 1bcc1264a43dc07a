/*
 * Fills the left row of pips before the right one and queues their images for PegboardLights to
 * light. hasBeenTweened remembers what was queued, so a pip is not used again until ResetPipCharge
 * clears it.
 */
#include "games/pegboard/pips/PegboardPipUI.h"

namespace Kelvex::Games::Pegboard {

void PegboardPipUI::OnEnter() {
    for (auto* images : {&leftPipPieces, &rightPipPieces, &marbleMarkers})
        for (auto& image : *images) SetImageOpacity(*image, startingOpacity, false);
}

void PegboardPipUI::IncreasePipAmount(int pipScore) {
    // With 1 pip free on the left and 3 to give, 1 completes the left row and 2 go on to the
    // right.
    if (!leftPipCompleted) pipScore = Fill(leftPipPieces, 0, leftPipCompleted, pipScore);
    if (leftPipCompleted && !rightPipCompleted) Fill(rightPipPieces, 1, rightPipCompleted, pipScore);
}

int PegboardPipUI::Fill(const std::vector<Ref<Image>>& row, std::size_t marker, bool& isCompleted, int pips) {
    for (auto& piece : row) {
        if (pips <= 0) break;
        if (std::find(hasBeenTweened.begin(), hasBeenTweened.end(), piece) != hasBeenTweened.end()) continue;
        LightUp(piece);
        --pips;
        if (piece != row.back()) continue;
        isCompleted = true;
        if (marker < marbleMarkers.size()) LightUp(marbleMarkers[marker]);
    }
    return pips;
}

void PegboardPipUI::LightUp(const Ref<Image>& image) {
    hasBeenTweened.push_back(image);
    _lightUpQueue.push_back(image);
}

void PegboardPipUI::ResetPipCharge() {
    // Reversed, so the pips go dim from the last lit back to the first.
    _lightOffQueue.insert(_lightOffQueue.end(), hasBeenTweened.rbegin(), hasBeenTweened.rend());
    hasBeenTweened.clear();
    leftPipCompleted = rightPipCompleted = false;
}

REGISTER_TYPE(PegboardPipUI)

}
