#pragma once
#include "games/balloonride/flight/BR_HotAirBalloonController.h"

namespace Kelvex::Games::BalloonRide {

/// The balloon's height as the child reads it, which is also the score.
class BR_HeightTracker : public Component {
public:
    /// In metres.
    int ConvertedHeight() const;
    /// Where in the world a height in metres is.
    float WorldHeight(int metres) const { return float(metres) / heightMultiplier; }

private:
    Ref<BR_HotAirBalloonController> balloon;
    /// Metres for each unit of the world.
    float heightMultiplier = 10;
    DESCRIBE(BR_HeightTracker, (Component), balloon, heightMultiplier)
};

/// Shows it.
class BR_HeightDisplay : public Component {
public:
    void OnFrame() override;

private:
    Ref<Text> heightDisplayText;
    std::string heightDisplayFormat = "Height = {0}m";
    Ref<BR_HeightTracker> heightTracker;
    int previousConvertedHeight = 0;
    DESCRIBE(BR_HeightDisplay, (Component), heightDisplayText, heightDisplayFormat, heightTracker)
};

}
