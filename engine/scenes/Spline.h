#pragma once
#include <vector>

#include "engine/describe/Type.h"

namespace Engine {

/// A point of a spline, in the space of the object that bears it.
struct BezierKnot {
    Vec3 position{0};
    DESCRIBE(BezierKnot, (), position)
};

/// A row of points drawn into a scene, such as a track.
class Spline : public Component {
public:
    std::vector<BezierKnot> knots;
    DESCRIBE(Spline, (Component), knots)
};

}
