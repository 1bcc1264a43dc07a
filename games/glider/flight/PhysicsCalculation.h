#pragma once
#include "engine/physics/Collider.h"

namespace Kelvex::Games::Glider {
using namespace Engine;

/// What turns a glider by itself: away from walls, and towards a place.
class PhysicsCalculation {
public:
    explicit PhysicsCalculation(const SceneObject& me) : _me(me) {}
    void EnableCollision(bool enabled) { _collisionsEnabled = enabled; }
    float CalculateCollisionTorque(const std::vector<Ref<Collider>>& colliders);
    /// The last one.
    float CollisionTorque() const { return _collisionTorque; }
    float CalculateAutopilotTorque(std::optional<Vec3> destination) const;
    /// Leaves the nearest point of each face of a box.
    static std::vector<Vec3> StripSimilarPoints(std::vector<Vec3> offsets);

private:
    static constexpr float COLLISION_SENSITIVITY = 600, NAV_SENSITIVITY = 3000, NAV_DEADZONE = 3.75f, DEADZONE = 3.75f;
    const SceneObject& _me;
    bool _collisionsEnabled = false;
    float _collisionTorque = 0;
};

}
