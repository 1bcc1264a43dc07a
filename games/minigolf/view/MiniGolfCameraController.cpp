/*
 * Turns, tilts and zooms the minigolf camera round its target. When the ball stops short of the
 * hole, the waypoints give the knot after the nearest one, its direction becomes an angle, and an
 * animation brings the yaw there. Steering by hand and the circling after a reached hole both go
 * through SetRotationX, which ends that animation. The tilt is settled afresh in each late frame,
 * just before the base camera uses it.
 */
#include "games/minigolf/view/MiniGolfCameraController.h"

#include "core/helpers/TransformExtensions.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/physics/Questions.h"
#include "games/minigolf/MiniGolfDebug.h"
#include "games/minigolf/ball/MiniGolfBallController.h"
#include "games/minigolf/courses/MiniGolfHole.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfWaypointsController)
REGISTER_TYPE(MiniGolfCameraController)

std::optional<int> MiniGolfWaypointsController::ReturnClosestPointIndex() const {
    auto path = Object().Find<Spline>();
    auto ball = MiniGolfBallController::Instance();
    // A missing spline or ball is logged, while a spline without knots gives an empty result
    // quietly.
    if (!path || !ball) Debug::Error("Was unable to return the closest point index");
    if (!path || !ball || path->knots.empty()) return {};
    // Knots are stored relative to their object, so they are brought into the world before they
    // are compared with the ball. Of two equally near knots the earlier wins.
    auto distance = [&](const BezierKnot& knot) {
        return glm::distance(GamesFramework::Utils::BezierKnotExtensions::WorldPosition(knot, Object()), ball->Object().Position());
    };
    auto nearest = std::min_element(path->knots.begin(), path->knots.end(), [&](auto& a, auto& b) { return distance(a) < distance(b); });
    return int(nearest - path->knots.begin());
}

std::optional<Vec3> MiniGolfWaypointsController::ReturnNextWaypointPosition() const {
    auto index = ReturnClosestPointIndex();
    if (!index) {
        Debug::Error("Was unable to return the next waypoint");
        return {};
    }
    auto& knots = Object().Find<Spline>()->knots;
    // Stays on the last knot at the end of the way: of 5 knots, index 1 leads to 2, and 4 stays at
    // 4. An index implies that the spline has knots, so the subtraction cannot wrap round.
    return GamesFramework::Utils::BezierKnotExtensions::WorldPosition(knots[std::min(std::size_t(*index) + 1, knots.size() - 1)],
                                                                      Object());
}

void MiniGolfCameraController::OnStarted() {
    OrbitCamera::OnStarted();
    auto events = MiniGolfEvents::Instance();
    events->onBallStopped.Add({this, &MiniGolfCameraController::OnBallStopped});
    events->onCourseStarted.Add({this, &MiniGolfCameraController::OnCourseStarted});
    events->onCourseCompleted.Add({this, &MiniGolfCameraController::OnCourseCompleted});
    SetRotationInstant();
    yaw = 0;
}

void MiniGolfCameraController::OnFixedStep() {
    if (_applyPersistentRotation) SetRotationX(persistentRotationAmount);
}

bool MiniGolfCameraController::IsBehindRim() const {
    constexpr float reach = 0.3f;
    // The direction from the ball to the camera at the usual tilt, not the present one. With the
    // present one, rising over the rim would clear the ray, and the view would sink and rise in
    // turn.
    Vec3 way = offset - FromEuler({pitches.y, yaw, 0}) * Vec3(0, 0, distance);
    return target && Solid::Ray(target->Position(), glm::normalize(way), reach, {.layers = rims});
}

void MiniGolfCameraController::OnLateFrame() {
    // It neither rises nor sinks while the ball rolls.
    if (auto ball = MiniGolfBallController::Instance(); ball && !ball->IsBallMoving()) _looksOverRim = IsBehindRim();
    // The tilts are changed just for the base class's step and then put back, because IsBehindRim
    // and the turning functions read the usual ones. Circling goes before the rim; over a rim,
    // each tilt below the least is raised to it.
    Vec2 usual = pitches;
    if (_applyPersistentRotation) pitches = Vec2(circlingPitch);
    else if (_looksOverRim) pitches = glm::max(pitches, pitchOverRims);
    OrbitCamera::OnLateFrame();
    pitches = usual;
}

void MiniGolfCameraController::SetApplyPersistentRotation(bool circles) {
    _applyPersistentRotation = circles;
    // At 0.5 degrees a fixed step, a whole circle takes 720 steps.
    persistentRotationAmount = circles ? 0.5f : 0;
}

void MiniGolfCameraController::SetRotationX(float rotationAmount) {
    // A running turn writes the yaw itself and would undo this change.
    _rotateToTargetTween.Stop();
    yaw += rotationAmount;
    pitch = pitches.x;
}

void MiniGolfCameraController::ChangeZoomAmount(float zoomAmount) {
    // 0 gives distances.y and 1 gives distances.x. With 1 and 3 as x and y, an amount of 0.25
    // gives 2.5.
    distance = glm::mix(distances.y, distances.x, glm::clamp(zoomAmount, 0.0f, 1.0f));
}

void MiniGolfCameraController::LookAtNextWaypoint() {
    // Without a target there is no place either, since the angle below is measured from the
    // target.
    auto place = target ? GetLookAtPos() : std::nullopt;
    if (!place) return;
    if (marker) marker->SetPosition(*place);
    float angle = GetAngleToLookAtPos(*place);
    Debug::Log("Target angle is: {0}", angle);
    RotateToFaceTarget(angle);
}

// Searches pass over a hole that is about to vanish.
Ref<MiniGolfWaypointsController> MiniGolfCameraController::WaypointsController() const {
    return World::Now().Find<MiniGolfWaypointsController>();
}
Ref<MiniGolfHole> MiniGolfCameraController::CurrentHole() const { return World::Now().Find<MiniGolfHole>(); }

std::optional<Vec3> MiniGolfCameraController::GetLookAtPos() const {
    // Waypoints go before the hole. If they exist but have no answer, the hole is not tried.
    if (auto way = WaypointsController()) return way->ReturnNextWaypointPosition();
    if (auto hole = CurrentHole()) return hole->Object().Position();
    return {};
}

float MiniGolfCameraController::GetAngleToLookAtPos(Vec3 position) const {
    Vec3 way = position - target->Position();
    // Heights are dropped, so a slope does not change the angle. A result of -90 is returned as
    // 270.
    float angle = SignedAngle({0, 0, 1}, {way.x, 0, way.z}, {0, 1, 0});
    return angle < 0 ? angle + 360 : angle;
}

MiniGolfCameraController::RotationDirection MiniGolfCameraController::GetShortestRotationDirection(float currentAngle,
                                                                                                   float desiredAngle) {
    return AngleBetween(currentAngle, desiredAngle) >= 0 ? RotationDirection::Clockwise : RotationDirection::CounterClockwise;
}

// From a yaw of 350 to a desired 10 the animation ends at 370, and so turns 20 degrees. The
// setting is a speed, so longer turns take longer.
void MiniGolfCameraController::RotateToFaceTarget(float desiredAngle) {
    _rotateToTargetTween.Stop();
    pitch = pitches.y;
    // The yaw may go beyond a whole turn, so that what follows it never spins back.
    _rotateToTargetTween = Animate::Value(
        *this, [this] { return yaw; }, [this](float value) { yaw = value; }, yaw + AngleBetween(yaw, desiredAngle), faceTargetSpeed,
        {.easing = Easing::OutCubic, .bySpeed = true});
}

void MiniGolfCameraController::OnBallStopped(MiniGolfBallController&, bool reachedHole) {
    if (!reachedHole) LookAtNextWaypoint();
}

void MiniGolfCameraController::OnCourseCompleted(int, bool reachedGoal, bool) {
    // The circling goes on until the next course starts. After a missed hole the view stays as it
    // was.
    if (reachedGoal) SetApplyPersistentRotation(true);
}

}
