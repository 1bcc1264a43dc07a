#pragma once
#include "engine/ui/Image.h"

namespace Kelvex::Core {

/// A picture with round corners: a photo on a round button.
class RoundedImage : public Engine::Image {
public:
    float radius = 20;
    void Paint(Engine::Painter& painter) override;
    DESCRIBE(RoundedImage, (Engine::Image), radius)
};

}
