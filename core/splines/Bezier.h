#pragma once
#include "engine/maths/Maths.h"

namespace Kelvex::Utils::Splines {

/// One cubic Bezier curve: from p0 to p3, drawn towards p1 and p2 on its way. t goes from 0 to 1.
namespace Bezier {

using Engine::Vec3;

inline Vec3 GetPoint(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    t = glm::clamp(t, 0.0f, 1.0f);
    float u = 1 - t;
    return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
}
/// How quickly, and which way, the point moves with t.
inline Vec3 GetFirstDerivative(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    t = glm::clamp(t, 0.0f, 1.0f);
    float u = 1 - t;
    return 3 * u * u * (p1 - p0) + 6 * u * t * (p2 - p1) + 3 * t * t * (p3 - p2);
}

}

}

/// Also without its namespace.
namespace Bezier = Kelvex::Utils::Splines::Bezier;
