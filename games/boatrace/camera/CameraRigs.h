#pragma once
#include "core/splines/BezierSpline.h"
#include "engine/camera/CameraPlace.h"
#include "games/boatrace/course/PlayerTrigger.h"

/// What carries the camera after the boat. It moves in each frame, as the boat is seen to.
namespace Kelvex::Games::BoatRace {

/// Slides along a spline, level with what it follows.
class SplineFollower : public Component {
public:
    void SwitchSpline(BezierSpline& other) { spline = other, currentPosition = 0; }
    void OnFrame() override;

private:
    Ref<BezierSpline> spline;
    Ref<SceneObject> target;
    /// The part of the spline that it goes in a fixed step, for each metre that it is behind.
    float sensitivity = 0.001f;
    float currentPosition = 0;
    DESCRIBE(SplineFollower, (Component), spline, target, sensitivity)
};

/// Where the follower changes over to the start of another spline.
class DollyPathSwopper : public PlayerTrigger {
    void OnPlayerEntered() override { splineFollower->SwitchSpline(*spline); }

    Ref<BezierSpline> spline;
    Ref<SplineFollower> splineFollower;
    DESCRIBE(DollyPathSwopper, (PlayerTrigger), spline, splineFollower)
};

/// Holds a camera behind and above the boat that its parent follows. It goes part of the way when the boat leaves the middle,
/// and looks at a point ahead of it.
class CameraArm : public Component {
public:
    /// After what moves its parent.
    static constexpr int order = 10;
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<SceneObject> target;
    /// How much of the boat's way sideways and up.
    Vec2 offsetMultiplier{0.85f, 0.5f};
    /// From the boat, as the camera sees it.
    Vec3 cameraLookOffset{0, 1, 5};
    Vec3 offset{0};
    DESCRIBE(CameraArm, (Component), target, offsetMultiplier, cameraLookOffset)
};

/// Follows a thing as on a spring: what goes fast gets a little ahead.
class RuvuveDevodCameraFollow : public Component {
public:
    static constexpr int order = 5;
    void OnFrame() override;

private:
    Ref<SceneObject> target;
    /// In seconds.
    float smoothTime = 0.3f, rotationSmoothTime = 0.3f;
    Vec3 velocity{0}, rotationVelocity{0};
    DESCRIBE(RuvuveDevodCameraFollow, (Component), target, smoothTime, rotationSmoothTime)
};

/// Gives a camera place another priority when the boat comes by.
class CameraPriorityTrigger : public PlayerTrigger {
    void OnPlayerEntered() override {
        if (camera) camera->priority = priority;
    }

    Ref<CameraPlace> camera;
    int priority = 0;
    DESCRIBE(CameraPriorityTrigger, (PlayerTrigger), camera, priority)
};

}
