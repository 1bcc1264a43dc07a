#pragma once
#include <algorithm>

#include "engine/maths/Numbers.h"

namespace MathHelpers {

/// Where a value stands between two bounds, from 0 to 1. With nearly equal bounds: 1 from the lower one on.
inline float ReturnFloatProgress(float value, float minValue, float maxValue) {
    if (Engine::AreNear(minValue, maxValue)) return value >= minValue ? 1 : 0;
    return (std::clamp(value, minValue, maxValue) - minValue) / (maxValue - minValue);
}

}
