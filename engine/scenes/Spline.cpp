/*
 * Registers the spline component and the points that it holds.
 */
#include "engine/scenes/Spline.h"

namespace Engine {

REGISTER_TYPE(BezierKnot)
REGISTER_TYPE(Spline)

}
