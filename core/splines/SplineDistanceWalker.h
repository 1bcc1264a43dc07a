#pragma once
#include "core/splines/BezierSpline.h"

namespace Kelvex::Utils::Splines {

/// Moves its object along a spline, so many metres a second, and stops at its end:
///
///     - name: Car
///       SplineDistanceWalker: {Spline: Track, BaseDuration: 20, LookForward: true}
///
///     car->StartWalking();
///     car->ChangeSpline(*otherLane, car->Object().Position(), car->CurrentCurveIndex);
class SplineDistanceWalker : public Component {
public:
    Ref<BezierSpline> Spline;
    /// How long the whole spline takes, in seconds. It gives the speed when the scene starts.
    float BaseDuration = 0;
    /// Whether it faces the way it goes.
    bool LookForward = false;

    float CurrentDistanceAlongSpline = 0;
    int CurrentCurveIndex = 0;

    float SplineLength() const { return Spline->Length; }
    void MoveToSplineStart();
    void StartWalking();
    /// From now on it gets slower until it stands.
    void StopWalkingAfterSlowingDown(float stopDuration);
    void SetSpeed(float speed) { _baseSpeed = speed; }
    /// .5 is half as quick again, 0 no change.
    void SetSpeedModifier(float modifier) { _modifier = modifier; }
    void ResetSpeedModifier() { _modifier = 0; }
    /// Goes over to the waypoint of that curve that is nearest to the point.
    void ChangeSpline(BezierSpline& newSpline, Vec3 targetPoint, int curveIndex);
    void ChangeSpline(BezierSpline& newSpline, float distance);

    void OnStarted() override;
    void OnFrame() override;

private:
    void Place();
    void Place(Vec3 point, float distance);

    float _baseSpeed = 0;
    bool _walking = false, _stopping = false;
    float _stopDuration = 0, _remainingStopTime = 0;
    float _modifier = 0;
    DESCRIBE(SplineDistanceWalker, (Component), Spline, BaseDuration, LookForward, MoveToSplineStart, StartWalking,
             StopWalkingAfterSlowingDown, SetSpeed, SetSpeedModifier, ResetSpeedModifier)
};

}

using Kelvex::Utils::Splines::SplineDistanceWalker;
