/*
 * Works out two turning forces for a glider, both above 0 to the right. Walls at its height push
 * it away from them, more strongly the closer they are and the more it heads for them; a
 * destination draws its nose round until it lies ahead. Both give 0 inside their dead zones, so
 * small errors do not make it tremble.
 */
#include "games/glider/flight/PhysicsCalculation.h"

#include <algorithm>

namespace Kelvex::Games::Glider {

namespace {

/// Above 0 when `to` lies to the left.
float LeftOf(Vec3 ahead, Vec3 to) { return to.z * ahead.x - to.x * ahead.z; }
Vec3 Direction(Vec3 way) {
    float length = glm::length(way);
    return length > 0.00001f ? way / length : Vec3(0);
}

}

// Of (3, 0, 0), (5, 0, 0) and (0, 0, 4), the 5 goes, as it shares z with the nearer 3. The exact
// comparison works because clamping leaves a difference of exactly 0 on an axis where the glider
// is within the box. The first point matches itself, so each round finds a best one and shortens
// the list. A point that is nearest on both axes goes in twice and counts double.
std::vector<Vec3> PhysicsCalculation::StripSimilarPoints(std::vector<Vec3> offsets) {
    std::vector<Vec3> result;
    while (!offsets.empty()) {
        Vec3 first = offsets.front();
        auto shortest = [&](auto member) {
            std::optional<Vec3> best;
            for (Vec3 p : offsets)
                if (p.*member == first.*member && (!best || glm::length(p) < glm::length(*best))) best = p;
            return *best;
        };
        result.push_back(shortest(&Vec3::x));
        result.push_back(shortest(&Vec3::z));
        std::erase_if(offsets, [&](Vec3 p) { return p.x == first.x || p.z == first.z; });
    }
    return result;
}

float PhysicsCalculation::CalculateCollisionTorque(const std::vector<Ref<Collider>>& colliders) {
    _collisionTorque = 0;
    if (!_collisionsEnabled) return 0;
    std::vector<Vec3> offsets;
    Vec3 at = _me.Position();
    for (auto& collider : colliders) {
        if (!collider || collider->Object().Name().find("Glider") != std::string::npos) continue;
        auto box = collider->WorldBounds();
        Vec3 offset = glm::clamp(at, box.centre - box.size * 0.5f, box.centre + box.size * 0.5f) - at;
        if (std::abs(offset.y) < 0.4f) offsets.push_back(offset);
    }
    Vec3 pull{0};
    // Dividing by the cube of the length leaves a pull that falls with the square of the distance:
    // 2 units away gives 2 / 8 = 0.25. The lower bound keeps a glider inside a box from dividing
    // by 0.
    for (Vec3 p : StripSimilarPoints(std::move(offsets))) pull += Vec3(p.x, 0, p.z) / std::max(std::pow(glm::length(p), 3.0f), 0.0001f);
    Vec3 n = Direction(pull), ahead = _me.Forward();
    float torque = glm::length(pull) * COLLISION_SENSITIVITY * (1 + glm::dot(ahead, n));
    if (torque < DEADZONE) return 0;
    return _collisionTorque = LeftOf(ahead, n) < 0 ? -torque : torque;
}

float PhysicsCalculation::CalculateAutopilotTorque(std::optional<Vec3> destination) const {
    if (!destination) return 0;
    Vec3 way = *destination - _me.Position(), ahead = _me.Forward();
    way.y = 0;
    float distance = glm::length(way);
    if (distance <= NAV_DEADZONE) return 0;
    Vec3 n = Direction(way);
    // Dead ahead gives 0, a right angle 3000 and nearly behind almost 6000. Beyond the dead zone 1
    // / distance is below 1, so the first factor is 1.
    float torque = std::max(1 / std::max(distance, 0.001f), 1.0f) * (1 - glm::dot(ahead, n)) * NAV_SENSITIVITY;
    return LeftOf(ahead, n) > 0 ? -torque : torque;
}

}
