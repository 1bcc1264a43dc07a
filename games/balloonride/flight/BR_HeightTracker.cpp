/*
 * Turns the balloon's world height into whole metres, and rewrites the text only when that number
 * changes.
 */
#include "games/balloonride/flight/BR_HeightTracker.h"

namespace Kelvex::Games::BalloonRide {

int BR_HeightTracker::ConvertedHeight() const { return int(Round(balloon->CurrentHeight() * heightMultiplier)); }

void BR_HeightDisplay::OnFrame() {
    if (!heightTracker) return SetOn(false);
    int height = heightTracker->ConvertedHeight();
    // As the remembered height starts at 0, the scene's own text stays until the first other
    // value.
    if (height == previousConvertedHeight) return;
    previousConvertedHeight = height;
    heightDisplayText->SetText(SafeString::Format(heightDisplayFormat, height));
}

REGISTER_TYPE(BR_HeightTracker)
REGISTER_TYPE(BR_HeightDisplay)

}
