/*
 * Shows its object after a delay; a new wait or a Hide stops the wait before it.
 */
#include "games/dozeved/pods/HintArrow.h"

namespace Kelvex::Games::Dozeved {

void HintArrow::ShowAfter(float seconds) {
    Hide();
    _wait = Animate::Call(*this, seconds, {this, [this] { Object().SetActive(true); }});
}

void HintArrow::Hide() {
    _wait.Stop();
    Object().SetActive(false);
}

REGISTER_TYPE(HintArrow)

}
