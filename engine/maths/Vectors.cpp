/*
 * Normalises, compares, moves and measures vectors. Two templates give Vec2 and Vec3 the same
 * arithmetic, and both return before they would divide by a length of zero.
 */
#include "engine/maths/Vectors.h"

namespace Engine {

namespace {

template <class V>
V NormaliseAny(V v) {
    float length = glm::length(v);
    return length > 1e-5f ? v / length : V(0);
}

template <class V>
V MoveAny(V from, V to, float most) {
    float distance = glm::length(to - from);
    // Returns `to` itself on arrival, without rounding. The test for zero matters when `most` is
    // negative.
    return distance <= most || distance == 0 ? to : from + (to - from) / distance * most;
}

}

Vec2 Normalise(Vec2 v) { return NormaliseAny(v); }
Vec3 Normalise(Vec3 v) { return NormaliseAny(v); }

bool AreNear(Vec3 a, Vec3 b) { return glm::dot(a - b, a - b) < 1e-10f; }

Vec2 MoveTowards(Vec2 from, Vec2 to, float most) { return MoveAny(from, to, most); }
Vec3 MoveTowards(Vec3 from, Vec3 to, float most) { return MoveAny(from, to, most); }

// Stays accurate for nearly parallel vectors, where an arccosine would not, and needs no unit
// lengths.
float Angle(Vec3 a, Vec3 b) { return glm::degrees(std::atan2(glm::length(glm::cross(a, b)), glm::dot(a, b))); }

float SignedAngle(Vec3 from, Vec3 to, Vec3 axis) {
    return glm::dot(axis, glm::cross(from, to)) < 0 ? -Angle(from, to) : Angle(from, to);
}

Vec3 Follow(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float step) {
    float omega = 2 / std::max(smoothTime, 0.0001f), x = omega * step;
    // Approximates exp(-x). With a step of 0 it is 1 and `move` is 0, so velocity stays as it was.
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    Vec3 behind = from - to, move = (velocity + omega * behind) * step;
    velocity = (velocity - omega * move) * decay;
    Vec3 now = to + (behind + move) * decay;
    // Positive once the new place lies beyond the target as seen from `from`; then the movement
    // ends on the target.
    if (glm::dot(to - from, now - to) <= 0) return now;
    velocity = Vec3(0);
    return to;
}

}
