#pragma once
#include "engine/camera/Camera.h"
#include "engine/describe/Type.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// Aims from its object at where the pointer meets a plane, all the time:
///
///     - {name: Aim, Aimer: {AimingCamera: Camera, TargetPlane: Goal line}}
///
///     body->Push(_aimer->AimDirection * force);
class Aimer : public Component {
public:
    Ref<Camera> AimingCamera;
    /// It lies on the plane, and its forward axis is upright on it.
    Ref<SceneObject> TargetPlane;
    /// Never aims lower than that.
    bool ClampAimingToGroundLevel = false;

    /// Of length 1.
    Vec3 AimDirection{0, 0, 1};
    Vec3 AimWorldTarget{0};
    Vec3 AimWorldSource() const { return Object().Position(); }
    /// The aim turned upwards, but never past straight up.
    Vec3 Raised(float degrees) const;

    void OnCreated() override;
    void OnFrame() override;

private:
    struct Plane {
        Vec3 point, normal;
        /// How far along the ray; none when it is parallel or the plane lies behind.
        std::optional<float> Meets(const Ray& ray) const;
    };
    void TakePlane();

    Plane _targetPlane{Vec3(0), Vec3(0)};
    DESCRIBE(Aimer, (Component), AimingCamera, TargetPlane, ClampAimingToGroundLevel)
};

}
