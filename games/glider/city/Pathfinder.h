#pragma once
#include "games/glider/city/CityPlanner.h"

namespace Kelvex::Games::Glider {

/// Squares to fly over, and how high.
using Route = std::vector<std::pair<const Tile*, float>>;

/// Finds the way from roof to roof: along streets, and over buildings that are much lower than the start.
class Pathfinder {
public:
    explicit Pathfinder(const CityPlanner& city) : _city(city) {}
    Route GenerateRoute(const Tile& start, const TargetBuildingTile& finish) const;

private:
    std::vector<const Tile*> GenerateMap(const Tile& start, const TargetBuildingTile& finish) const;
    const CityPlanner& _city;
};

}
