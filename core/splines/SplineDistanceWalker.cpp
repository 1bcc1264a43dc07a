/*
 * Each frame the walker adds speed times frame length to its distance, looks that distance up on
 * the spline and puts its object there. The base speed is reckoned once, in OnStarted, so the
 * spline must be set by then unless SetSpeed is called. Changing splines keeps speed and walking
 * state.
 */
#include "core/splines/SplineDistanceWalker.h"

#include "engine/time/Time.h"

namespace Kelvex::Utils::Splines {

REGISTER_TYPE(SplineDistanceWalker)

void SplineDistanceWalker::OnStarted() {
    if (Spline && BaseDuration > 0) _baseSpeed = Spline->Length / BaseDuration;
}

void SplineDistanceWalker::MoveToSplineStart() {
    if (Spline) Place(Spline->GetPointAtDistance(0), 0);
}

void SplineDistanceWalker::StartWalking() {
    if (Spline) _walking = true;
}

void SplineDistanceWalker::StopWalkingAfterSlowingDown(float stopDuration) {
    _stopDuration = _remainingStopTime = stopDuration;
    _stopping = true;
}

void SplineDistanceWalker::ChangeSpline(BezierSpline& newSpline, Vec3 targetPoint, int curveIndex) {
    ChangeSpline(newSpline, newSpline.GetDistanceAtPoint(targetPoint, curveIndex));
}

void SplineDistanceWalker::ChangeSpline(BezierSpline& newSpline, float distance) {
    // Distance and spline are both set before Place, which reads the two together and also renews
    // CurrentCurveIndex.
    CurrentDistanceAlongSpline = distance;
    Spline = newSpline;
    Place();
}

void SplineDistanceWalker::OnFrame() {
    if (!_walking || !Spline) return;
    float speed = _baseSpeed + _baseSpeed * _modifier;
    if (_stopping) {
        _remainingStopTime -= Time::Step();
        // Time is taken off first: stopping over 1 second in frames of 0.1 runs at 0.9, 0.8 and so
        // on. The zero case also avoids dividing by a stopDuration of 0.
        speed *= _remainingStopTime > 0 ? _remainingStopTime / _stopDuration : 0;
    }
    CurrentDistanceAlongSpline += speed * Time::Step();
    Place();
    if (CurrentDistanceAlongSpline > Spline->Length || (_stopping && _remainingStopTime <= 0)) _walking = false;
}

void SplineDistanceWalker::Place() {
    auto [point, curve] = Spline->GetPointAndCurveIndexAtDistance(CurrentDistanceAlongSpline);
    CurrentCurveIndex = curve;
    Place(point, CurrentDistanceAlongSpline);
}

void SplineDistanceWalker::Place(Vec3 point, float distance) {
    Object().SetPosition(point);
    Vec3 ahead = Spline->GetDirectionAtDistance(distance);
    if (LookForward && ahead != Vec3(0)) Object().LookAt(point + ahead);
}

}
