#pragma once
#include "engine/describe/IChecked.h"
#include "framework/kit/buildings/BuildingBuilder.h"
#include "games/drive/city/CityTile.h"

namespace Kelvex::Games::Drive {

/// The way of a street on the grid of tiles: x grows to the east, y to the south.
enum class RoadDirection { EastWest, WestEast, NorthSouth, SouthNorth };

/// A street from one end of the city to the other. All cars on it go the same way.
struct Road {
    static constexpr int NUMBER_OF_LANES = 4;
    static constexpr RoadDirection HorizontalDirections[] = {RoadDirection::WestEast, RoadDirection::EastWest},
                                   VerticalDirections[] = {RoadDirection::SouthNorth, RoadDirection::NorthSouth};

    RoadDirection Direction = RoadDirection::EastWest;
    std::vector<Ref<CityRoad>> Tiles;
};

/// Builds a city of one-way streets between blocks of houses. Neighbouring streets go opposite ways, so that nobody ever
/// stands at an end.
class CityGenerator : public Component, public IChecked {
public:
    void Generate();

    /// In tiles.
    int Width() const { return _columns; }
    int Height() const { return _rows; }
    /// Those along x first.
    const std::vector<Road>& Roads() const { return _roads; }
    const std::vector<Road>& HorizontalRoads() const { return _horizontalRoads; }
    const std::vector<Road>& VerticalRoads() const { return _verticalRoads; }
    /// None where houses stand.
    Ref<CityRoad> GetRoad(int x, int y) const { return _roadMap.at(std::size_t(x * _rows + y)); }
    std::string FindFault() const override;

private:
    /// One ring of tiles more than the map has: streets lead out of the city, and houses stand round it.
    void LayTiles();
    void LayTile(int x, int y);
    void FindRoads();

    /// In blocks, and how many tiles the side of a block has.
    int _width = 1, _height = 1, _blockWidth = 1, _blockHeight = 1;
    Ref<CityRoad> straightRoadTemplate, intersectionTemplate;
    Ref<BuildingBuilder> _buildingBuilder;

    int _rows = 0, _columns = 0;
    std::vector<Ref<CityRoad>> _roadMap;
    std::vector<Road> _roads, _horizontalRoads, _verticalRoads;
    DESCRIBE(CityGenerator, (Component), _width, _height, _blockWidth, _blockHeight, straightRoadTemplate, intersectionTemplate,
             _buildingBuilder)
};

}
