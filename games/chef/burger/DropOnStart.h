#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Chef {
using namespace Engine;

/// Something to eat that falls onto its place as soon as it is switched on. Until then it just lies there: on a tray.
class DropOnStart : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;

private:
    /// From how far above, and how long it takes.
    float _height = 5, _duration = 1;

    Vec3 _startPosition{0};
    double _startTime = 0;
    DESCRIBE(DropOnStart, (Component), _height, _duration)
};

}
