#pragma once
#include <algorithm>
#include <cmath>
#include <limits>

namespace MathHelpers {

/// Where a value stands between two bounds, from 0 to 1. With nearly equal bounds: 1 from the lower one on.
inline float ReturnFloatProgress(float value, float minValue, float maxValue) {
    float nearly = std::max(1e-6f * std::max(std::abs(minValue), std::abs(maxValue)),
                            8 * std::numeric_limits<float>::denorm_min());
    if (std::abs(maxValue - minValue) < nearly) return value >= minValue ? 1 : 0;
    return (std::clamp(value, minValue, maxValue) - minValue) / (maxValue - minValue);
}

}
