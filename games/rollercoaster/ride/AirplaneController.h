#pragma once
#include "games/rollercoaster/track/RoadBuilder.h"

namespace Kelvex::Games::RollerCoaster {

/// Circles down round the track, always just outside it.
class AirplaneController : public Component {
public:
    void OnStarted() override;

private:
    void FindWay();
    void TurnAt(int point);

    Ref<RoadBuilder> _roadBuilder;
    std::vector<Vec3> _pathPoints;
    /// Places of the car from one of its own points to the next.
    int _delta = 0;
    DESCRIBE(AirplaneController, (Component), _roadBuilder)
};

}
