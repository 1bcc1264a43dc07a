#pragma once
#include "framework/kit/objects/VerticalParallax.h"

namespace Kelvex::Games::DaveZuro {

/// Clouds and islands sink away, over the whole height of each stalk.
class DaveZuroBackground : public VerticalParallaxBackgroundManager {
public:
    void OnStarted() override;
    DESCRIBE(DaveZuroBackground, (VerticalParallaxBackgroundManager))
};

}
