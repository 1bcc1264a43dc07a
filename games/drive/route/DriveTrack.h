#pragma once
#include <array>

#include "core/splines/BezierSpline.h"
#include "games/drive/city/CityGenerator.h"

namespace Kelvex::Games::Drive {

class DriveVehicle;

/// The way of the race through the city: four lanes beside each other, and the finish.
class DriveTrack : public Component {
public:
    /// The same seed gives the same way through the same city.
    void Generate(int startX, int startY, int seed);

    /// From the right one to the left one.
    const std::vector<Ref<BezierSpline>>& Lanes() const { return _trackSplines; }
    int LaneCount() const { return Road::NUMBER_OF_LANES; }
    float LaneWidth() const { return _laneWidth; }
    CityRoad& FinishLineTile() const { return *_finishLineTile; }
    const std::vector<Ref<CityRoad>>& Route() const { return _route; }
    /// How quickly to drive in a bend, so that cars beside each other stay there: 1 on the outer lane, less on the others.
    float GetSpeedHint(int lane, int curveIndex) const;

    void OnFrame() override;

private:
    void FindRoute(int startX, int startY);
    void LayLane(int lane);
    void FindSpeedHints();
    void PlaceFinishLine();

    Ref<CityGenerator> _cityGenerator;
    std::vector<Ref<BezierSpline>> _trackSplines;
    Ref<SceneObject> _finishLine;
    Ref<DriveVehicle> _playerCar;
    /// In tiles: up to the finish, and on from there.
    int _trackLength = 1, _trackEndBuffer = 1;
    float _laneWidth = 3;

    Ref<CityRoad> _finishLineTile;
    /// A crossing may be in it more than once.
    std::vector<Ref<CityRoad>> _route;
    std::array<std::vector<float>, Road::NUMBER_OF_LANES> _trafficSpeedHints;
    int _endCurveIndex = 0;
    DESCRIBE(DriveTrack, (Component), _cityGenerator, _trackSplines, _finishLine, _playerCar, _trackLength, _trackEndBuffer, _laneWidth)
};

}
