/*
 * Converts between Euler angles, directions and quaternions, and measures and limits turns.
 * FromEuler and ToEuler must keep to the same order, y * x * z, or angles would not survive the
 * way there and back. RotateTowards takes its share of the way from Angle.
 */
#include "engine/maths/Rotation.h"

#include <glm/gtx/quaternion.hpp>

#include "engine/maths/Vectors.h"

namespace Engine {

Quat FromEuler(Vec3 degrees) {
    Vec3 r = glm::radians(degrees);
    return glm::angleAxis(r.y, Vec3(0, 1, 0)) * glm::angleAxis(r.x, Vec3(1, 0, 0)) *
           glm::angleAxis(r.z, Vec3(0, 0, 1));
}

Vec3 ToEuler(Quat rotation) {
    glm::mat3 m = glm::mat3_cast(glm::normalize(rotation));
    // In FromEuler's product the third column is (sin y cos x, -sin x, cos y cos x).
    float sine = glm::clamp(-m[2].y, -1.0f, 1.0f);
    Vec3 r;
    r.x = std::asin(sine);
    if (std::abs(sine) < 0.999999f) {
        r.y = std::atan2(m[2].x, m[2].z);
        r.z = std::atan2(m[0].y, m[1].y);
    } else {
        // Straight up or down, y and z turn about the same axis, so y takes both: 90, 30, 10 reads
        // back as 90, 20, 0.
        r.y = std::atan2(-m[0].z, m[0].x);
        r.z = 0;
    }
    Vec3 degrees = glm::degrees(r);
    for (int i = 0; i < 3; ++i) {
        if (degrees[i] < 0) degrees[i] += 360;
        // A tiny negative angle plus 360 rounds to 360 itself, which becomes 0 here.
        if (degrees[i] >= 360) degrees[i] -= 360;
    }
    return degrees;
}

Quat LookRotation(Vec3 forward, Vec3 up) {
    if (glm::length(forward) <= 1e-5f) return Quat(1, 0, 0, 0);
    Vec3 z = glm::normalize(forward), x = glm::cross(up, z);
    if (glm::length(x) <= 1e-5f) x = glm::cross(std::abs(z.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(0, 0, -z.y), z);
    x = glm::normalize(x);
    return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

Quat FromTo(Vec3 from, Vec3 to) {
    from = Normalise(from), to = Normalise(to);
    return from == Vec3(0) || to == Vec3(0) ? Quat(1, 0, 0, 0) : glm::rotation(from, to);
}

float Angle(Quat a, Quat b) {
    // The sine of half the angle is exact where its cosine is not: between rotations that nearly agree.
    Quat turn = glm::conjugate(a) * b;
    return glm::degrees(2 * std::atan2(glm::length(Vec3(turn.x, turn.y, turn.z)), std::abs(turn.w)));
}

Quat RotateTowards(Quat from, Quat to, float most) {
    float angle = Angle(from, to);
    return angle <= most || angle == 0 ? to : glm::slerp(from, to, most / angle);
}

}
