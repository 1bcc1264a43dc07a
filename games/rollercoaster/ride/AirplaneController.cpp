/*
 * Flies an object once along a spiral round the track and hides it at the end. FindWay derives the
 * points from the places of the car, so the road has to be built before OnStarted; without enough
 * places there are no points and the object stays where it is. TurnAt is called on the way to
 * point the nose ahead.
 */
#include "games/rollercoaster/ride/AirplaneController.h"

#include "engine/animation/Animate.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "games/rollercoaster/RollerCoasterGame.h"

namespace Kelvex::Games::RollerCoaster {

REGISTER_TYPE(AirplaneController)

namespace {
constexpr int NUMBER_PATH_POINTS = 200;
// The angle is a twelfth of a full turn, in radians, so twelve points make one circle.
constexpr float DELTA_ANGLE = 0.5235988f, MIN_DIST = 15, flight = 300;
}

void AirplaneController::OnStarted() {
    FindWay();
    if (_pathPoints.empty()) return;
    Object().SetPosition(_pathPoints.front());
    Animate::Along(Object(), _pathPoints, flight,
                   {.easing = Easing::Linear, .onComplete = {this, [this] { Object().SetActive(false); }}},
                   {this, &AirplaneController::TurnAt}, Animate::Through::Straight);
}

void AirplaneController::FindWay() {
    auto& track = _roadBuilder->GetDollyPos();
    // A track of 36000 places gives 180, one point for every 180 places. With fewer than 200
    // places it is 0, which must not reach the remainder below.
    _delta = int(track.size()) / NUMBER_PATH_POINTS;
    if (!_delta) return;
    float angle = 0, farthest = 0;
    for (int i = 0; i < int(track.size()); ++i) {
        Vec3 at = track[std::size_t(i)];
        // The widest reach since the last point, measured from the vertical axis, keeps the circle
        // outside bulges between two points.
        farthest = std::max(farthest, glm::length(Vec2(at.x, at.z)));
        if (i % _delta) continue;
        angle += DELTA_ANGLE;
        float radius = farthest + MIN_DIST;
        _pathPoints.emplace_back(std::cos(angle) * radius, at.y + 5, std::sin(angle) * radius);
        farthest = 0;
    }
    _pathPoints.insert(_pathPoints.end(), {{45, 55, -50}, {45, 55, 22}, {35, 55, 75}});
}

void AirplaneController::TurnAt(int point) {
    // Looks two points ahead, or to the last one near the end.
    Vec3 at = _pathPoints[std::size_t(point)], next = _pathPoints[std::min(std::size_t(point) + 2, _pathPoints.size() - 1)];
    Vec3 inwards = Normalise(Vec3(-at.x, 0, -at.z));
    constexpr float lean = glm::pi<float>() / 8;
    // Up leans mostly towards the axis, only 22.5 degrees above level, so the object banks into
    // its circle. On the axis there is no inwards, and it stays upright.
    Vec3 up = inwards == Vec3(0) ? Vec3(0, 1, 0) : inwards * std::cos(lean) + Vec3(0, std::sin(lean), 0);
    // At the last point there is no direction left to look in, so the last rotation stays.
    if (AreNear(at, next)) return;
    Animate::Rotation(Object(), LookRotation(Normalise(next - at), up), float(_delta) * RollerCoasterGame::TIME_PER_SEGMENT);
}

}
