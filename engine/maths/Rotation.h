#pragma once
#include "engine/maths/Maths.h"

namespace Engine {

/// Angles in degrees about z, then x, then y.
Quat FromEuler(Vec3 degrees);
/// The same read back, each from 0 to 360.
Vec3 ToEuler(Quat rotation);
/// Turns +z towards `forward` and +y as near to `up` as that allows; no turn for a zero direction.
Quat LookRotation(Vec3 forward, Vec3 up = {0, 1, 0});

}
