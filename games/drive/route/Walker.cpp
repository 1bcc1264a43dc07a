/*
 * Walks over the map one tile per call, so that repeated steps add up to a route. Step moves in
 * the direction that Choose picks from the ways listed for the current tile. Choose keeps its
 * latest pick for each crossing, which is what makes the next visit differ.
 */
#include "games/drive/route/Walker.h"

#include <stdexcept>

#include "engine/random/Random.h"

namespace Kelvex::Games::Drive {

// The directions and the city are kept by reference, so both must outlive the walker.
Walker::Walker(int x, int y, const Directions& directions, const CityGenerator& city)
    : _x(x), _y(y), _directions(directions), _city(city), _height(city.Height() - 1), _width(city.Width() - 1) {}

CityRoad& Walker::Step() {
    if (std::exchange(_isFirstStep, false)) return *_city.GetRoad(_x, _y);
    switch (Choose(*_city.GetRoad(_x, _y))) {
        case RoadDirection::EastWest: --_x; break;
        case RoadDirection::WestEast: ++_x; break;
        case RoadDirection::NorthSouth: ++_y; break;
        case RoadDirection::SouthNorth: --_y; break;
        default: throw std::out_of_range("dir");
    }
    return *_city.GetRoad(_x, _y);
}

RoadDirection Walker::Choose(const CityRoad& tile) {
    auto& ways = _directions.at(&tile);
    if (ways.size() == 1) return ways[0];
    if (ways.size() != 2)
        throw std::runtime_error("Tile with " + std::to_string(ways.size()) +
                                 "directiond found, not clear what to do, please help. Yours sincerely, computer");
    auto past = _pastDecisions.find(&tile);
    // A known crossing yields the way not taken last; a new one is a toss.
    bool takesFirst = past != _pastDecisions.end() ? past->second == ways[1] : 0.5f > Random::Float();
    // The edge outranks the memory: where the other way would leave the map, the same one is taken
    // again.
    if (LeavesMap(ways[takesFirst ? 0 : 1])) takesFirst = !takesFirst;
    return _pastDecisions[&tile] = ways[takesFirst ? 0 : 1];
}

bool Walker::LeavesMap(RoadDirection direction) const {
    switch (direction) {
        case RoadDirection::EastWest: return _x <= 0;
        case RoadDirection::WestEast: return _x >= _width;
        case RoadDirection::NorthSouth: return _y >= _height;
        case RoadDirection::SouthNorth: return _y <= 0;
    }
    return false;
}

}
