#pragma once
#include <map>

#include "games/drive/city/CityGenerator.h"

namespace Kelvex::Games::Drive {

/// Finds a way through the city, tile by tile. At a crossing that it knows it takes the other street.
class Walker {
public:
    /// The ways that one may leave each tile; a crossing has two.
    using Directions = std::map<const CityRoad*, std::vector<RoadDirection>>;

    Walker(int x, int y, const Directions& directions, const CityGenerator& city);
    /// The next tile; at first the one on which it stands.
    CityRoad& Step();

private:
    RoadDirection Choose(const CityRoad& tile);
    bool LeavesMap(RoadDirection direction) const;

    int _x, _y;
    const Directions& _directions;
    std::map<const CityRoad*, RoadDirection> _pastDecisions;
    const CityGenerator& _city;
    /// The last valid places.
    int _height, _width;
    bool _isFirstStep = true;
};

}
