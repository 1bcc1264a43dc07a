#pragma once
#include "games/glider/city/City.h"

namespace Kelvex::Games::Glider {

/// Draws up a new city, in which each target lies a short flight from the one before.
class CityPlanner {
public:
    /// As often as it takes: a plan may find no place for its next target.
    void CreateCity();
    /// None before it was created.
    const City* TheCity() const { return _city.get(); }

private:
    bool TryToCreateCity();
    std::unique_ptr<City> _city;
};

/// Where targets go.
namespace NextTarget {

Block& PickInitialBlock(std::vector<Block>& blocks);
std::shared_ptr<TargetBuildingTile> PickInitialTarget(Block& block);
/// The one after `current`; none when no block has a place for it.
std::shared_ptr<TargetBuildingTile> Locate(const TargetBuildingTile& current, std::vector<Block>& blocks, const City::Grid& map);

}

}
