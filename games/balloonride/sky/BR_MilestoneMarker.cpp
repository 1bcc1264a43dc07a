/*
 * Puts a labelled line at a given world height and has its distance from the screen edge set again
 * on every placement and in each late frame.
 */
#include "games/balloonride/sky/BR_MilestoneMarker.h"

namespace Kelvex::Games::BalloonRide {

void BR_MilestoneMarker::Initialise(int height, const std::string& message) {
    Vec3 at = Object().Position();
    Object().SetPosition({at.x, float(height), at.z});
    if (labelText) labelText->SetText(message);
    Regenerate();
}

void BR_MilestoneMarker::Hide() {
    SetOn(false);
    Object().SetActive(false);
}

void BR_MilestoneMarker::Regenerate() {
    if (maintainDistanceFromScreen) maintainDistanceFromScreen->UpdatePosition();
}

REGISTER_TYPE(BR_MilestoneMarker)

}
