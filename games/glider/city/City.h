#pragma once
#include <array>
#include <map>
#include <memory>
#include <vector>

#include "games/glider/city/Tile.h"

namespace Kelvex::Games::Glider {

/// Six plots between streets.
class Block {
public:
    static constexpr int HORIZONTAL_SIZE = 2, VERTICAL_SIZE = 3, BUILDINGS_PER_BLOCK = 6;
    /// None where nothing is built yet.
    std::array<std::array<std::shared_ptr<BuildingTile>, VERTICAL_SIZE>, HORIZONTAL_SIZE> Grid;
    std::vector<std::shared_ptr<TargetBuildingTile>> Targets;
    std::vector<std::shared_ptr<BuildingTile>> NonTargets;

    explicit Block(Int2 topLeftCorner) : _topLeftCorner(topLeftCorner) {}
    Int2 Position() const { return _topLeftCorner; }
    std::vector<Int2> FreePlots() const;
    std::shared_ptr<TargetBuildingTile> CreateRandomTargetBuilding(int sequence);
    /// Later targets are lower.
    std::shared_ptr<TargetBuildingTile> CreateTargetBuilding(Int2 plot, int sequence);
    void FillWithBuildings();
    std::vector<Int2> CityMapPositions() const;

private:
    Int2 RandomFreePlot() const;
    Int2 _topLeftCorner;
};

/// The plan of a city: streets, ordinary buildings and the targets.
class City {
public:
    static constexpr int COLUMNS = 10, ROWS = 9, HORIZONTAL_SIZE = COLUMNS * Tile::LENGTH, VERTICAL_SIZE = ROWS * Tile::WIDTH,
                         NUMBER_OF_BLOCKS = 6, NUMBER_OF_BUILDINGS = 36, NUMBER_OF_TARGET_BUILDINGS = 7,
                         NUMBER_OF_NON_TARGET_BUILDINGS = 29, STARTING_BUILDING_INDEX = 2, DELTA_HEIGHT_PER_PLAY = 20,
                         TOTAL_HEIGHT_DELTA = NUMBER_OF_TARGET_BUILDINGS * DELTA_HEIGHT_PER_PLAY;
    using Grid = std::array<std::array<std::shared_ptr<Tile>, ROWS>, COLUMNS>;

    std::vector<Block> Blocks;
    std::map<int, std::shared_ptr<TargetBuildingTile>> TargetBuildings;
    std::vector<std::shared_ptr<BuildingTile>> NotTargetBuildings, AllBuildings;
    Grid Map;
    std::vector<std::shared_ptr<RoadTile>> AllRoads;

    void AddBlocks(std::vector<Block> blocks);
    /// On every free square.
    void DrawRoadOnMap();
    void FindAllRoads();
    void OrientRoads();
    /// The last target is a spot in the street. False when no street lies at the right distance.
    bool SwapOneRoadForATarget();
};

/// How far places lie apart for somebody who walks along the streets.
namespace Annulus {

/// That of the map's edge is none.
const Tile* GetTile(Int2 position, const City::Grid& map);
int ManhattenDistance(Int2 a, Int2 b);
/// The eight squares around.
std::array<Int2, 8> NeighbouringTilePositions(Int2 position);
/// Among the eight squares around, the street nearest to the place that was not visited yet.
std::optional<Int2> ClosestNeighbour(Int2 current, Int2 to, const std::vector<Int2>& visited, const City::Grid& map);
/// The steps until the place lies next to the walker; none when the walk can't go on.
std::optional<int> ManhattenRoadDistance(Int2 from, Int2 to, const City::Grid& map);
/// Whether a flight between them has the right length.
bool IsInsideAnnulus(Int2 from, Int2 to, const City::Grid& map);

}

}
