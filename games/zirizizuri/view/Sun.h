#pragma once
#include "engine/drawing/Sky.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZirizIzuri {
using namespace Engine;

/// Sets at the end of the game.
class Sun : public Component {
public:
    void StartSunset();

private:
    /// Not active until then.
    Ref<Sky> Evening;
    /// In seconds.
    float SunsetDuration = 8;
    DESCRIBE(Sun, (Component), Evening, SunsetDuration, StartSunset)
};

}
