#pragma once

/// What the app does with single numbers. Angles are in degrees.
namespace Engine {

/// Equal but for the last digits of single precision.
bool AreNear(float a, float b);
/// The nearest whole number; a half goes to the even neighbour.
float Round(float value);
/// From one value to another as t goes from 0 to 1, slow at both ends; beyond them it stays.
float SmoothStep(float from, float to, float t);
float MoveTowards(float from, float to, float most);
/// Up to the length and back again, for ever.
float PingPong(float t, float length);

/// The shortest turn between two angles: above -180, up to 180.
float AngleBetween(float from, float to);
/// Part of the shortest way; t from 0 to 1.
float MixAngles(float from, float to, float t);

/// Follows a target that may move, like a spring that never swings: call it each frame with the same velocity,
/// which it keeps for itself. It is nearly there after about twice `smoothTime`.
///
///     height = Follow(height, wanted, _speed, 0.3f, Time::Step());
float Follow(float from, float to, float& velocity, float smoothTime, float step);
float FollowAngle(float from, float to, float& velocity, float smoothTime, float step);

}
