#include "games/drive/city/CityGenerator.h"

#include <stdexcept>

#include "core/helpers/VectorExtensions.h"
#include "engine/maths/Rotation.h"

namespace Kelvex::Games::Drive {

using namespace GamesFramework::Utils;

std::string CityGenerator::FindFault() const {
    if (_blockWidth < 1 || _blockHeight < 1) return "City must have at least one block";
    if (MathsUtil::IsEven(_width) || MathsUtil::IsEven(_height))
        return "City must have odd number of blocks, this ensures an even number of roads.  This stops is getting stuck in corners of the city";
    return "";
}

void CityGenerator::Generate() {
    if (auto fault = FindFault(); !fault.empty()) throw std::invalid_argument(fault);
    _columns = _width * (_blockWidth + 1) + 1;
    _rows = _height * (_blockHeight + 1) + 1;
    _roadMap.assign(std::size_t(_columns * _rows), nullptr);
    LayTiles();
    FindRoads();
}

void CityGenerator::LayTiles() {
    for (int y = -1; y <= _rows; ++y)
        for (int x = -1; x <= _columns; ++x) LayTile(x, y);
}

void CityGenerator::LayTile(int x, int y) {
    Vec3 place = Vec3(-x, 0, y) * CityTile::SIZE;
    bool isColumn = x % (_blockWidth + 1) == 0, isRow = y % (_blockHeight + 1) == 0;
    if (!isColumn && !isRow) return _buildingBuilder->Build(place).SetParent(&Object());
    auto& tile = Copy(isColumn && isRow ? intersectionTemplate : straightRoadTemplate, place, FromEuler({0, isColumn ? 0 : 90, 0}), &Object());
    tile.IsIntersection = isColumn && isRow;
    if (x >= 0 && x < _columns && y >= 0 && y < _rows) _roadMap[std::size_t(x * _rows + y)] = tile;
}

void CityGenerator::FindRoads() {
    _horizontalRoads.clear();
    _verticalRoads.clear();
    for (int y = 0; y < _rows; y += _blockHeight + 1) {
        Road road{Road::HorizontalDirections[_horizontalRoads.size() % 2], {}};
        for (int x = 0; x < _columns; ++x) road.Tiles.push_back(GetRoad(x, y));
        _horizontalRoads.push_back(std::move(road));
    }
    for (int x = 0; x < _columns; x += _blockWidth + 1) {
        Road road{Road::VerticalDirections[_verticalRoads.size() % 2], {}};
        for (int y = 0; y < _rows; ++y) road.Tiles.push_back(GetRoad(x, y));
        _verticalRoads.push_back(std::move(road));
    }
    _roads = _horizontalRoads;
    _roads.insert(_roads.end(), _verticalRoads.begin(), _verticalRoads.end());
}

REGISTER_TYPE(CityGenerator)

}
