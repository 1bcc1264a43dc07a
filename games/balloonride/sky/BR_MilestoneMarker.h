#pragma once
#include "core/ui/Presenters.h"
#include "games/balloonride/flight/BR_HeightTracker.h"

namespace Kelvex::Games::BalloonRide {

/// A line in the sky, at the height that the child reached before.
class BR_MilestoneMarker : public Component {
public:
    /// The height is one of the world.
    void Initialise(int height, const std::string& message);
    void Hide();
    /// Its text goes back to the edge of the screen.
    void Regenerate();
    /// The camera moves back for questions, and the screen may be turned.
    void OnLateFrame() override { Regenerate(); }

private:
    Ref<Text> labelText;
    Ref<::Common::Components::MaintainDistanceFromScreenEdge> maintainDistanceFromScreen;
    DESCRIBE(BR_MilestoneMarker, (Component), labelText, maintainDistanceFromScreen)
};

}
