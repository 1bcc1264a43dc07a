/*
 * Helpers for single numbers and angles; following a target is handed on to the vector version.
 */
#include "engine/maths/Numbers.h"

#include <cmath>
#include <limits>

#include "engine/maths/Vectors.h"

namespace Engine {

bool AreNear(float a, float b) {
    // The tolerance grows with the larger value. Near zero a few of the smallest floats remain, so
    // that 0 equals 0 under the strict comparison.
    return std::abs(a - b) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

float Round(float value) { return std::nearbyint(value); }

float SmoothStep(float from, float to, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    t = t * t * (3 - 2 * t);
    return to * t + from * (1 - t);
}

float MoveTowards(float from, float to, float most) {
    // Lands exactly on the target when it is within reach, so it never overshoots.
    return std::abs(to - from) <= most ? to : from + std::copysign(most, to - from);
}

float PingPong(float t, float length) {
    // Brings t into one round of twice the length, negative t too. For length 3, both 5 and -1
    // become 5, which gives 1.
    float round = t - std::floor(t / (2 * length)) * 2 * length;
    return length - std::abs(round - length);
}

float AngleBetween(float from, float to) {
    // From 350 to 10 the remainder is -340, which becomes a turn of 20.
    float turn = std::fmod(to - from, 360.0f);
    return turn > 180 ? turn - 360 : turn <= -180 ? turn + 360 : turn;
}

float MixAngles(float from, float to, float t) {
    return from + AngleBetween(from, to) * std::clamp(t, 0.0f, 1.0f);
}

float Follow(float from, float to, float& velocity, float smoothTime, float step) {
    // Runs along x alone; the velocity is copied in and back out so that it carries over to the
    // next call.
    Vec3 speed(velocity, 0, 0);
    float now = Follow(Vec3(from, 0, 0), Vec3(to, 0, 0), speed, smoothTime, step).x;
    velocity = speed.x;
    return now;
}

float FollowAngle(float from, float to, float& velocity, float smoothTime, float step) {
    // Moves the target to the nearest equal angle: from 350 to 10 it heads for 370, so results may
    // leave 0 to 360.
    return Follow(from, from + AngleBetween(from, to), velocity, smoothTime, step);
}

}
