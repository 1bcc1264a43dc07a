#pragma once
#include "engine/animation/Animate.h"
#include "framework/kit/stage/KelvexCamera.h"
#include "games/glider/flight/GliderObject.h"

namespace Kelvex::Games::Glider {

/// Flies behind the glider, and higher while a house blocks the view; on a roof it looks the child in the face.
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
    bool IsWallAhead() const;
    /// Comes closer when a house is between.
    Vec3 OutsideOfWalls(Vec3 from, Vec3 place) const;

    float CameraRotationTime = 1;
    /// How far it looks down on a roof: a question covers the lower half of the picture.
    float _tilt = 24;
    LayerMask _walls;
    /// A house that is nearer than this fills the picture; then the camera is so much higher and farther behind.
    float _wallDistance = 32, _aboveWalls = 7, _behindWalls = 4;

    float _tilted = 0, _goalHeight = 3, _goalDistance = -5, _goalAngle = 0, _currentAngle = 0, _rotationVelocity = 0;
    Ref<SceneObject> _glider;
    Animation _jump;
    DESCRIBE(GliderCamera, (KelvexCamera), CameraRotationTime, _tilt, _walls, _wallDistance, _aboveWalls, _behindWalls)
};

}
