#pragma once
#include "engine/maths/Maths.h"

/// Rotations; angles are in degrees. `glm::slerp` goes part of the shortest way between two.
namespace Engine {

/// Angles in degrees about z, then x, then y.
Quat FromEuler(Vec3 degrees);
/// The same read back, each from 0 to 360.
Vec3 ToEuler(Quat rotation);
/// Turns +z towards `forward` and +y as near to `up` as that allows; no turn for a zero direction.
Quat LookRotation(Vec3 forward, Vec3 up = {0, 1, 0});
/// The shortest turn from one direction to another.
Quat FromTo(Vec3 from, Vec3 to);
/// From 0 to 180.
float Angle(Quat a, Quat b);
/// The shortest way, by at most so many degrees.
Quat RotateTowards(Quat from, Quat to, float most);

}
