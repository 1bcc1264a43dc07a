/*
 * Writes the score's label and number into two texts, and marks a combo with a notice and a camera
 * shake.
 */
#include "games/zirizizuri/view/MatchGameUI.h"

namespace Kelvex::Games::ZirizIzuri {

void MatchTowerScoreElement::Initialise(const std::string& label, int value) {
    _label->SetText(label);
    _value->SetText(std::to_string(value));
}

void MatchGameUI::SetCombo(const std::string& message) {
    ComboNotice->Burst(message);
    CameraShaker->StartShaking();
}

REGISTER_TYPE(MatchTowerScoreElement)
REGISTER_TYPE(MatchGameUI)

}
