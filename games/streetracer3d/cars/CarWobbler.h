#pragma once
#include "engine/maths/Maths.h"

namespace Kelvex::Games::StreetRacer3D {
using namespace Engine;

/// Swings a car to and fro about its upright axis, less and less.
class CarWobbler {
public:
    void StartWobbling(float magnitude, float rate, float seconds);
    void StopWobbling() { _wobbling = false; }
    /// How it is turned now.
    Quat Tick(float step);

private:
    /// In degrees and seconds.
    float _wobbleMagnitude = 0, _wobbleRate = 0, _wobbleDuration = 0, _remainingWobbleTime = 0;
    bool _wobbling = false;
    float _wobbleCurrent = 0, _wobbleTarget = 0;
};

}
