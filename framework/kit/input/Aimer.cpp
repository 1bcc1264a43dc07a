/*
 * Each frame of play, sends a ray from the camera through the pointer to the target plane and aims
 * from the object at the point where they meet. The plane is read anew each time, so it may move.
 */
#include "framework/kit/input/Aimer.h"

#include "engine/input/Input.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "framework/exit/MayPlay.h"

namespace Kelvex::Games::Common {

// From 2 above a level plane, looking straight down, slope is -1 and the distance -2 / -1 = 2.
std::optional<float> Aimer::Plane::Meets(const Ray& ray) const {
    float slope = glm::dot(ray.along, normal);
    if (AreNear(slope, 0)) return {};
    float distance = glm::dot(point - ray.from, normal) / slope;
    return distance > 0 ? std::optional(distance) : std::nullopt;
}

void Aimer::TakePlane() { _targetPlane = {TargetPlane->Position(), Normalise(TargetPlane->Forward())}; }

// RotateTowards stops at the full turn to straight up, however many degrees are asked for.
Vec3 Aimer::Raised(float degrees) const {
    return RotateTowards(Quat(1, 0, 0, 0), FromTo(AimDirection, {0, 1, 0}), degrees) * AimDirection;
}

void Aimer::OnCreated() {
    TakePlane();
    AimDirection = Object().Forward();
}

void Aimer::OnFrame() {
    if (!GamesFramework::MayPlay()) return;
    TakePlane();
    Ray ray = AimingCamera->RayThrough(Input::PointerPosition());
    auto distance = _targetPlane.Meets(ray);
    // Without a meeting point the last aim stays.
    if (!distance) return;
    AimWorldTarget = ray.At(*distance);
    if (ClampAimingToGroundLevel) AimWorldTarget.y = std::max(AimWorldTarget.y, _targetPlane.point.y);
    AimDirection = Normalise(AimWorldTarget - AimWorldSource());
}

REGISTER_TYPE(Aimer)

}
