#include "games/drive/route/DriveTrack.h"

#include "engine/maths/Vectors.h"
#include "engine/random/Random.h"
#include "games/drive/cars/DriveVehicle.h"
#include "games/drive/route/Walker.h"

namespace Kelvex::Games::Drive {

void DriveTrack::Generate(int startX, int startY, int seed) {
    Random::Seed(seed);
    FindRoute(startX, startY);
    for (int lane = 0; lane < LaneCount(); ++lane) LayLane(lane);
    FindSpeedHints();
    PlaceFinishLine();
}

void DriveTrack::FindRoute(int startX, int startY) {
    Walker::Directions directions;
    for (auto& road : _cityGenerator->Roads())
        for (auto& tile : road.Tiles) directions[tile.Get()].push_back(road.Direction);
    Walker walker(startX, startY, directions, *_cityGenerator);
    _route.clear();
    for (int i = 0; i < _trackLength + _trackEndBuffer; ++i) _route.push_back(walker.Step());
}

/// It has a point where the way enters and where it leaves a crossing; in between it bends.
void DriveTrack::LayLane(int lane) {
    auto& spline = *_trackSplines.at(std::size_t(lane));
    spline.Reset();
    std::optional<Vec3> before;
    Ref<CityRoad> last = _route.front();
    Vec3 lastPoint = last->Position();
    for (std::size_t i = 1; i < _route.size(); ++i) {
        auto& tile = *_route[i];
        if (tile.IsIntersection || last->IsIntersection) {
            Vec3 ahead = Normalise(tile.Position() - last->Position()), left(-ahead.z, 0, ahead.x);
            float aside = (float(lane) - float(LaneCount() - 1) / 2) * _laneWidth;
            Vec3 point = tile.Position() - ahead * (CityTile::SIZE / 2) + left * aside;
            float handle = glm::distance(lastPoint, point) / 2;
            int count = spline.ControlPointCount();
            spline.SetControlPoint(count - 1, point);
            if (before) spline.SetControlPoint(count - 3, lastPoint + Normalise(last->Position() - *before) * handle);
            spline.SetControlPoint(count - 2, point - ahead * handle);
            spline.AddCurve();
            before = last->Position();
            last = tile;
            lastPoint = point;
        }
        tile.CurveIndex = spline.CurveCount();
    }
    spline.FlattenWaypoints();
}

void DriveTrack::FindSpeedHints() {
    for (auto& hints : _trafficSpeedHints) hints.clear();
    for (int curve = 0; curve < _trackSplines[0]->CurveCount(); ++curve) {
        float longest = 0;
        for (auto& lane : _trackSplines) longest = std::max(longest, lane->GetCurveLength(curve));
        for (std::size_t lane = 0; lane < _trafficSpeedHints.size(); ++lane)
            _trafficSpeedHints[lane].push_back(_trackSplines[lane]->GetCurveLength(curve) / longest);
    }
}

float DriveTrack::GetSpeedHint(int lane, int curveIndex) const {
    auto& hints = _trafficSpeedHints.at(std::size_t(lane));
    return std::size_t(curveIndex) < hints.size() ? hints[std::size_t(curveIndex)] : 1;
}

void DriveTrack::PlaceFinishLine() {
    auto end = std::size_t(_trackLength);
    _finishLineTile = _route.at(_route.at(end)->IsIntersection ? end - 1 : end);
    _endCurveIndex = _finishLineTile->CurveIndex;
    _finishLine->SetParent(&_finishLineTile->Object(), Keep::LocalPose);
    _finishLine->SetLocalPosition(Vec3(0));
    _finishLine->SetActive(false);
}

void DriveTrack::OnFrame() {
    // The way may have come past it before.
    constexpr int curvesAhead = 5;
    if (!_finishLineTile || _finishLine->IsActive()) return;
    if (_playerCar->CurrentCurveIndex() > _endCurveIndex - curvesAhead) _finishLine->SetActive(true);
}

REGISTER_TYPE(DriveTrack)

}
