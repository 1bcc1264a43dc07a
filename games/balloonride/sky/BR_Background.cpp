/*
 * Runs the parallax, then colours the sky, if there is one, by its progress.
 */
#include "games/balloonride/sky/BR_Background.h"

namespace Kelvex::Games::BalloonRide {

void BR_Background::OnFrame() {
    VerticalParallaxBackgroundManager::OnFrame();
    if (!sky) return;
    sky->top = upperColours.At(Progress());
    sky->horizon = lowerColours.At(Progress());
}

REGISTER_TYPE(BR_Background)

}
