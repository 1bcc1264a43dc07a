/*
 * Blocks pointers for 0.4 seconds after each enabling; disabling stops the timer and lets taps
 * through again.
 */
#include "hub/shell/FreshScreen.h"

namespace Kelvex::Vovez {

void FreshScreen::OnEnabled() {
    constexpr float doubleTap = 0.4f;
    TakeTaps(false);
    _moment = Animate::Call(*this, doubleTap, {this, [this] { TakeTaps(true); }}, true);
}

void FreshScreen::OnDisabled() {
    _moment.Stop();
    TakeTaps(true);
}

REGISTER_TYPE(FreshScreen)

}
