#pragma once
#include "engine/animation/Animate.h"
#include "engine/camera/OrbitCamera.h"
#include "engine/scenes/Spline.h"
#include "games/minigolf/MiniGolfEvents.h"

namespace Kelvex::Games::MiniGolf {

class MiniGolfHole;

/// The way from the tee to the hole: the camera looks along it.
class MiniGolfWaypointsController : public Component {
public:
    using Needs = Companions<Spline>;
    /// The knot nearest to the ball.
    std::optional<int> ReturnClosestPointIndex() const;
    /// The one after it, in the world.
    std::optional<Vec3> ReturnNextWaypointPosition() const;
    DESCRIBE(MiniGolfWaypointsController, (Component))
};

/// Looks at the ball from above. It turns to face the way after each shot, and circles round a ball in the hole.
class MiniGolfCameraController : public OrbitCamera {
public:
    enum class RotationDirection { Clockwise, CounterClockwise };

    /// Those of the hole that is played. There may be none.
    Ref<MiniGolfWaypointsController> WaypointsController() const;
    Ref<MiniGolfHole> CurrentHole() const;

    void LookAtNextWaypoint();
    /// Circles slowly round the ball.
    bool ApplyPersistentRotation() const { return _applyPersistentRotation; }
    void SetApplyPersistentRotation(bool circles);
    /// Turns by so many degrees, instead of wherever it was turning by itself.
    void SetRotationX(float rotationAmount);
    void SetRotationInstant() { pitch = pitches.y; }
    /// From 0, the farthest, to 1.
    void ChangeZoomAmount(float zoomAmount);
    std::optional<Vec3> GetLookAtPos() const;
    /// From 0 to 360.
    float GetAngleToLookAtPos(Vec3 position) const;
    void RotateToFaceTarget(float desiredAngle);
    static RotationDirection GetShortestRotationDirection(float currentAngle, float desiredAngle);

    void OnStarted() override;
    void OnFixedStep() override;
    void OnLateFrame() override;

protected:
    /// `MiniGolfViewControls` does.
    void Steer() override {}

private:
    void OnBallStopped(MiniGolfBallController& ball, bool reachedHole);
    void OnCourseStarted() { SetApplyPersistentRotation(false); }
    void OnCourseCompleted(int courseNumber, bool reachedGoal, bool wasFinalHole);
    /// Seen from the usual height.
    bool IsBehindRim() const;

    /// Degrees a second.
    float faceTargetSpeed = 75;
    /// Degrees a fixed step, while it circles.
    float persistentRotationAmount = 0.4f;
    /// Degrees from above, while it circles: over whatever stands beside the lane.
    float circlingPitch = 48;
    /// The least, while the ball lies behind a rim.
    float pitchOverRims = 40;
    LayerMask rims;
    bool _applyPersistentRotation = false, _looksOverRim = false;
    /// Shows where it turns to.
    Ref<SceneObject> marker;
    Animation _rotateToTargetTween;
    DESCRIBE(MiniGolfCameraController, (OrbitCamera), faceTargetSpeed, circlingPitch, pitchOverRims, rims, marker)
};

}
