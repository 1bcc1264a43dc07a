#pragma once
#include "games/cakestack3d/room/ScreenBorders2D.h"

namespace Kelvex::Games::CakeStack3D {

/// Stays on the floor below whoever carries it, however high that jumps.
class FloorShade : public Component {
public:
    void OnLateFrame() override;

private:
    Ref<ScreenBorders2D> _borders;
    DESCRIBE(FloorShade, (Component), _borders)
};

}
