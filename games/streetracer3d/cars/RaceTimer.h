#pragma once
#include "engine/describe/Type.h"
#include "engine/object/Component.h"

namespace Kelvex::Games::StreetRacer3D {
using namespace Engine;

/// How long a car has been racing, in real seconds: no pause stops it.
class RaceTimer : public Component {
public:
    void StartClock();
    void StopClock();
    float RaceDuration() const;

private:
    bool _running = false;
    double _startTime = 0, _stopTime = 0;
    DESCRIBE(RaceTimer, (Component))
};

}
