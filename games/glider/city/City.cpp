/*
 * Builds the plan of a city and measures ways on it. Blocks first receive their targets and then
 * ordinary buildings. AddBlocks copies these onto the map, DrawRoadOnMap turns what is left into
 * streets, and FindAllRoads lists them for OrientRoads and SwapOneRoadForATarget. The calls depend
 * on each other in that order. The Annulus functions walk along the streets to find a last target
 * at the right distance.
 */
#include "games/glider/city/City.h"

#include <algorithm>

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::Glider {

using GamesFramework::Utils::RandomExtension::RandomItem;

std::vector<Int2> Block::FreePlots() const {
    std::vector<Int2> free;
    for (int i = 0; i < HORIZONTAL_SIZE; ++i)
        for (int j = 0; j < VERTICAL_SIZE; ++j)
            if (!Grid[std::size_t(i)][std::size_t(j)]) free.push_back({i, j});
    return free;
}

// Needs at least one free plot.
Int2 Block::RandomFreePlot() const { return RandomItem(FreePlots()); }

std::shared_ptr<TargetBuildingTile> Block::CreateRandomTargetBuilding(int sequence) {
    return CreateTargetBuilding(RandomFreePlot(), sequence);
}

std::shared_ptr<TargetBuildingTile> Block::CreateTargetBuilding(Int2 plot, int sequence) {
    auto target = std::make_shared<TargetBuildingTile>(_topLeftCorner + plot, sequence);
    // Sequence 0 gets 8 storeys and sequence 5 gets 3, so the way leads downwards.
    target->SetStoreys(8 - sequence);
    Targets.push_back(target);
    Grid[std::size_t(plot.x)][std::size_t(plot.y)] = target;
    return target;
}

void Block::FillWithBuildings() {
    // Targets count towards the six, so they must be created before; each round fills one plot,
    // and the loop ends when none is free.
    while (NonTargets.size() + Targets.size() < BUILDINGS_PER_BLOCK) {
        Int2 plot = RandomFreePlot();
        auto building = std::make_shared<BuildingTile>(_topLeftCorner + plot);
        building->SetStoreys(Random::Int(BuildingTile::MIN_STOREYS, BuildingTile::MAX_STOREYS));
        NonTargets.push_back(building);
        Grid[std::size_t(plot.x)][std::size_t(plot.y)] = building;
    }
}

std::vector<Int2> Block::CityMapPositions() const {
    std::vector<Int2> all;
    for (int i = 0; i < HORIZONTAL_SIZE; ++i)
        for (int j = 0; j < VERTICAL_SIZE; ++j) all.push_back(_topLeftCorner + Int2(i, j));
    return all;
}

void City::AddBlocks(std::vector<Block> blocks) {
    Blocks = std::move(blocks);
    for (auto& block : Blocks) {
        for (auto& target : block.Targets) TargetBuildings[target->Sequence] = target;
        NotTargetBuildings.insert(NotTargetBuildings.end(), block.NonTargets.begin(), block.NonTargets.end());
    }
    AllBuildings = NotTargetBuildings;
    // The map is sorted by sequence, so the targets follow the ordinary buildings in flying order.
    for (auto& [sequence, target] : TargetBuildings) AllBuildings.push_back(target);
    for (auto& building : AllBuildings) Map[std::size_t(building->Position.x)][std::size_t(building->Position.y)] = building;
}

// Takes every empty square, so the buildings must be on the map already.
void City::DrawRoadOnMap() {
    for (int x = 0; x < COLUMNS; ++x)
        for (int y = 0; y < ROWS; ++y)
            if (auto& tile = Map[std::size_t(x)][std::size_t(y)]; !tile) tile = std::make_shared<RoadTile>(Int2(x, y));
}

void City::FindAllRoads() {
    // Adds to the list without clearing it, so one call per city is enough and a second would list
    // each street twice.
    for (auto& column : Map)
        for (auto& tile : column)
            if (auto road = std::dynamic_pointer_cast<RoadTile>(tile)) AllRoads.push_back(road);
}

void City::OrientRoads() {
    for (auto& road : AllRoads) {
        auto isRoad = [&](int x, int y) {
            // Beyond the edge there is no tile, which counts as no street.
            auto* tile = Annulus::GetTile(road->Position + Int2(x, y), Map);
            return tile && tile->Type() == TileType::Road;
        };
        bool along = isRoad(1, 0) || isRoad(-1, 0);
        int count = isRoad(1, 0) + isRoad(-1, 0) + isRoad(0, 1) + isRoad(0, -1);
        // With 10 columns and 9 rows this holds for x of 0 or 9 together with y of 0 or 8. The
        // four corners have just two neighbours in the street, so the count alone would make them
        // straight.
        bool corner = road->Position.x % (COLUMNS - 1) == 0 && road->Position.y % (ROWS - 1) == 0;
        road->Orientation = {0, along ? 90 : 0, 0};
        road->Type = count >= 3 || corner ? RoadType::Intersection : RoadType::Straight;
    }
}

bool City::SwapOneRoadForATarget() {
    // Sequences must run from 0 without a gap: with six targets, 5 is the last one and the new one
    // gets 6.
    int sequence = int(TargetBuildings.size());
    Int2 last = TargetBuildings.at(sequence - 1)->Position;
    std::vector<Int2> candidates;
    for (auto& road : AllRoads)
        if (Annulus::IsInsideAnnulus(last, road->Position, Map)) candidates.push_back(road->Position);
    if (candidates.empty()) return false;
    Int2 spot = RandomItem(candidates);
    auto target = std::make_shared<TargetBuildingTile>(spot, sequence);
    TargetBuildings[sequence] = target;
    // Only the map changes here. AllRoads keeps its tile for this spot, so a street is still laid
    // under the target.
    Map[std::size_t(spot.x)][std::size_t(spot.y)] = target;
    return true;
}

namespace Annulus {

namespace {
constexpr int AVERAGE_VELOCITY = 18, OPTIMAL_FLIGHT_DURATION = 8;
// The distance flown in the best duration, in whole tiles; the division drops the rest.
constexpr int MaxDistance = AVERAGE_VELOCITY * OPTIMAL_FLIGHT_DURATION / Tile::LENGTH;
}

const Tile* GetTile(Int2 position, const City::Grid& map) {
    if (position.x < 0 || position.y < 0 || position.x >= City::COLUMNS || position.y >= City::ROWS) return nullptr;
    return map[std::size_t(position.x)][std::size_t(position.y)].get();
}

int ManhattenDistance(Int2 a, Int2 b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y); }

std::array<Int2, 8> NeighbouringTilePositions(Int2 p) {
    return {Int2(p.x - 1, p.y - 1), Int2(p.x, p.y - 1), Int2(p.x + 1, p.y - 1), Int2(p.x - 1, p.y),
            Int2(p.x + 1, p.y),     Int2(p.x - 1, p.y + 1), Int2(p.x, p.y + 1), Int2(p.x + 1, p.y + 1)};
}

std::optional<Int2> ClosestNeighbour(Int2 current, Int2 to, const std::vector<Int2>& visited, const City::Grid& map) {
    std::optional<Int2> nearest;
    for (Int2 place : NeighbouringTilePositions(current)) {
        auto* tile = GetTile(place, map);
        if (!tile || tile->Type() != TileType::Road || std::find(visited.begin(), visited.end(), place) != visited.end()) continue;
        // On a tie the earlier place in the list of neighbours wins, so the same map gives the
        // same walk.
        if (!nearest || ManhattenDistance(place, to) < ManhattenDistance(*nearest, to)) nearest = place;
    }
    return nearest;
}

// Goes greedily to the nearest unvisited street, so the result may exceed the shortest way.
// Diagonal steps count as one. On a straight street from (0, 0) to (3, 0) it steps to (1, 0) and
// (2, 0), which touches the goal, and returns 2; direct neighbours give 0. It must end, as no
// square is entered twice.
std::optional<int> ManhattenRoadDistance(Int2 from, Int2 to, const City::Grid& map) {
    std::vector<Int2> visited;
    for (Int2 current = from;; current = visited.back()) {
        auto around = NeighbouringTilePositions(current);
        if (std::find(around.begin(), around.end(), to) != around.end()) return int(visited.size());
        auto next = ClosestNeighbour(current, to, visited, map);
        if (!next) return {};
        visited.push_back(*next);
    }
}

bool IsInsideAnnulus(Int2 from, Int2 to, const City::Grid& map) {
    auto distance = ManhattenRoadDistance(from, to, map);
    // Just two lengths pass, the longest and one tile less; a walk that got stuck doesn't.
    return distance && *distance >= MaxDistance - 1 && *distance <= MaxDistance;
}

}

}
