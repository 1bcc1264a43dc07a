#pragma once
#include "engine/drawing/Sky.h"
#include "engine/maths/Curve.h"
#include "framework/kit/objects/VerticalParallax.h"

namespace Kelvex::Games::BalloonRide {
using namespace Engine;

/// The land sinks away below the balloon, and dusk turns into a night full of stars.
class BR_Background : public VerticalParallaxBackgroundManager {
public:
    void OnFrame() override;

private:
    Ref<Sky> sky;
    /// From the foot of the climb to its top.
    Gradient upperColours, lowerColours;
    DESCRIBE(BR_Background, (VerticalParallaxBackgroundManager), sky, upperColours, lowerColours)
};

}
