#pragma once
#include "engine/object/SceneObject.h"

namespace Engine {

/// Where something is and how it is turned.
struct Pose {
    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};

    static Pose Of(const SceneObject& object) { return {object.Position(), object.Rotation()}; }
    Vec3 ToWorld(Vec3 point) const { return position + rotation * point; }
    Vec3 ToLocal(Vec3 point) const { return glm::inverse(rotation) * (point - position); }
    /// A pose in the space of this one, seen from outside.
    Pose operator*(const Pose& inner) const { return {ToWorld(inner.position), rotation * inner.rotation}; }
    Pose Inverse() const { return {glm::inverse(rotation) * -position, glm::inverse(rotation)}; }
    bool operator==(const Pose&) const = default;
    /// False for what came out of a division by zero, which no library survives.
    bool IsSound() const {
        return std::isfinite(glm::dot(position, position) + glm::dot(rotation, rotation));
    }
};

}
