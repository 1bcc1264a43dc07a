#pragma once
#include "engine/animation/Animate.h"
#include "framework/kit/stage/KelvexCamera.h"
#include "games/glider/flight/GliderObject.h"

namespace Kelvex::Games::Glider {

/// Flies behind the glider; on a roof it looks the child in the face.
class GliderCamera : public KelvexCamera {
public:
    using KelvexCamera::Follow;
    void Follow(KelvexGameObject& glider) override;
    void LookAtFace(bool face);
    /// In a high arc to where the glider is.
    void JumpTo(Vec3 place);
    void OnCreated() override;
    void OnLateFrame() override;

private:
    float CameraRotationTime = 1;
    /// How far it looks down on a roof: a question covers the lower half of the picture.
    float _tilt = 24;

    float _tilted = 0, _goalHeight = 3, _goalDistance = -5, _goalAngle = 0, _currentAngle = 0, _rotationVelocity = 0;
    Ref<SceneObject> _glider;
    Animation _jump;
    DESCRIBE(GliderCamera, (KelvexCamera), CameraRotationTime, _tilt)
};

}
