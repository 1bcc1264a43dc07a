/*
 * Turns elapsed time into a place between two neighbouring points, and into a rotation if
 * directions were given. Tick adds the frame time, lets Advance update the point index and raise
 * its events, then sends the new place with the distance moved. FutureTransform changes nothing,
 * so it can be asked about other times as well.
 */
#include "framework/kit/path/PathSystem.h"

#include "engine/log/Log.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Kelvex::GamesFramework::Manager {

PathSystem::PathSystem(std::vector<Vec3> points, float timeForOneSegment)
    : _pathPoints(std::move(points)), _timeForOneSegment(timeForOneSegment), _pointsPerSegment(1 / timeForOneSegment) {}

PathSystem::PathSystem(std::vector<Vec3> points, std::vector<CoordinateSystem> basis, float timeForOneSegment, float cheeringTime) {
    // On a mismatch the path stays empty: StartPath then does nothing, and FutureTransform returns
    // a default.
    if (points.size() != basis.size()) {
        Log::Error("There should be the same amount of path points and facing points!!!");
        return;
    }
    *this = PathSystem(std::move(points), timeForOneSegment);
    // These follow the assignment above, which replaces the whole object and would wipe them.
    _basis = std::move(basis);
    _cheeringTime = cheeringTime;
    // With 1000 points, 0.003 s a segment and 1 s of cheering, this is 1000 - 333 = 667.
    _finishLinePathIndex = int(_pathPoints.size()) - int(cheeringTime / timeForOneSegment);
}

void PathSystem::StartPath() {
    if (_pathPoints.empty()) return;
    _moving = true;
    // Otherwise the first delta would be measured from the origin.
    _lastPosition = _pathPoints.front();
}

void PathSystem::Tick() {
    if (!_moving) return;
    _currentTime += Time::Step();
    // Runs before the place is worked out, so its events are heard before this tick's
    // TransformChange.
    Advance();
    auto now = FutureTransform(0);
    if (_basis.empty()) now.Rotation = _transform.Rotation, now.CoordinateSystem = _transform.CoordinateSystem;
    now.PositionDelta = now.Position - _lastPosition;
    _lastPosition = now.Position;
    TransformChange(now);
}

void PathSystem::Advance() {
    if (_currentPathIndex + 1 >= int(_pathPoints.size())) {
        _moving = false;
        EndOfPath();
    } else if (_currentPathIndex >= _finishLinePathIndex && _cheeringTime > 0) {
        // The exchange lets the event through once, though this branch is reached on later ticks
        // too.
        if (!std::exchange(_crossedFinishLine, true)) CrossedFinishLine();
    } else {
        // The index names the point ahead: at 2.25 segments it is 3. A long frame can skip points.
        _currentPathIndex = int(_currentTime * _pointsPerSegment) + 1;
        PathPointChanged(_currentPathIndex);
    }
}

TransformSystem PathSystem::FutureTransform(float delta) const {
    TransformSystem found;
    if (_pathPoints.empty()) return found;
    float t = (_currentTime + delta) / _timeForOneSegment;
    // Capped before the conversion, so a time far ahead can't overflow the int.
    int last = int(_pathPoints.size()) - 1, i = int(std::floor(std::min(t, float(last))));
    if (i < 0 || i >= last) {
        found.Position = _pathPoints.back();
        if (!_basis.empty()) Turn(found, _basis.back()[2], _basis.back()[0]);
        return found;
    }
    // At t = 2.25, i is 2 and f is 0.25: a quarter of the way from point 2 to point 3.
    float f = t - float(i);
    found.Position = glm::mix(_pathPoints[i], _pathPoints[i + 1], f);
    if (!_basis.empty()) {
        // A blend of two unit directions is shorter than 1, hence the normalising.
        auto between = [&](int way) { return Normalise(glm::mix(_basis[i][way], _basis[i + 1][way], f)); };
        Turn(found, between(2), between(0));
    }
    return found;
}

void PathSystem::Turn(TransformSystem& at, Vec3 ahead, Vec3 across) {
    // Up comes from ahead and across, and across is then worked out anew from up and ahead, so it
    // is square to both even if the given one was tilted. The two given must not be parallel, or
    // their cross product is zero.
    Vec3 up = Normalise(glm::cross(ahead, across));
    at.Rotation = LookRotation(ahead, up);
    at.CoordinateSystem = {glm::cross(up, ahead), up, ahead};
}

}
