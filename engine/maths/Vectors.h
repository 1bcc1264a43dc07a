#pragma once
#include "engine/maths/Maths.h"

/// Directions and points. Angles are in degrees.
namespace Engine {

/// The same direction with length 1; zero for a vector that is as good as zero.
Vec2 Normalise(Vec2 v);
Vec3 Normalise(Vec3 v);
/// The same place for anybody who looks: less than a hundred-thousandth apart.
bool AreNear(Vec3 a, Vec3 b);
/// By at most so much.
Vec2 MoveTowards(Vec2 from, Vec2 to, float most);
Vec3 MoveTowards(Vec3 from, Vec3 to, float most);
/// From 0 to 180.
float Angle(Vec3 a, Vec3 b);
/// From -180 to 180, as seen along the axis: from +z to +x is a positive turn about +y.
float SignedAngle(Vec3 from, Vec3 to, Vec3 axis);
/// Follows a target that may move; see Numbers.h.
Vec3 Follow(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float step);

}
