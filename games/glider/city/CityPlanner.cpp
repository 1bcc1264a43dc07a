/*
 * Draws a city by trial. Streets and six emptied blocks come first, then a chain of targets in
 * which Locate places the next from the position of the last, and after that the blocks are
 * filled. An attempt that fails on the way is dropped whole and CreateCity starts again with a new
 * City, so pointers to an earlier City don't outlive the call.
 */
#include "games/glider/city/CityPlanner.h"

#include <algorithm>

#include "engine/random/Random.h"

namespace Kelvex::Games::Glider {

Block& NextTarget::PickInitialBlock(std::vector<Block>& blocks) { return blocks[std::size_t(Random::Int(0, int(blocks.size())))]; }
std::shared_ptr<TargetBuildingTile> NextTarget::PickInitialTarget(Block& block) { return block.CreateRandomTargetBuilding(0); }

std::shared_ptr<TargetBuildingTile> NextTarget::Locate(const TargetBuildingTile& current, std::vector<Block>& blocks, const City::Grid& map) {
    struct Candidate {
        Block* block;
        Int2 plot;
        float distance;
    };
    std::vector<Candidate> candidates;
    for (auto& block : blocks)
        for (Int2 plot : block.FreePlots())
            if (Int2 place = block.Position() + plot; Annulus::IsInsideAnnulus(current.Position, place, map))
                candidates.push_back({&block, plot, glm::length(Vec2(place - current.Position))});
    if (candidates.empty()) return nullptr;
    // Counts just the blocks that have a candidate. With 2, 1 and 0 targets among them, plots of
    // the last two stay in the running; with 1, 1 and 1 there is no choice and all of them stay.
    std::size_t most = 0;
    for (auto& c : candidates) most = std::max(most, c.block->Targets.size());
    // A block that has the most targets already is avoided.
    bool choice = std::any_of(candidates.begin(), candidates.end(), [&](auto& c) { return c.block->Targets.size() < most; });
    // The farthest plot wins, and the first among equals. One is found in any case: either some
    // block is below `most`, or all may compete.
    const Candidate* best = nullptr;
    for (auto& c : candidates)
        if ((!choice || c.block->Targets.size() < most) && (!best || c.distance > best->distance)) best = &c;
    return best->block->CreateTargetBuilding(best->plot, current.Sequence + 1);
}

void CityPlanner::CreateCity() {
    while (!TryToCreateCity()) {}
}

bool CityPlanner::TryToCreateCity() {
    _city = std::make_unique<City>();
    _city->DrawRoadOnMap();
    std::vector<Block> blocks;
    for (Int2 corner : {Int2(1, 1), Int2(4, 1), Int2(7, 1), Int2(1, 5), Int2(4, 5), Int2(7, 5)}) blocks.emplace_back(corner);
    for (auto& block : blocks)
        for (Int2 place : block.CityMapPositions()) _city->Map[std::size_t(place.x)][std::size_t(place.y)] = nullptr;
    _city->FindAllRoads();
    auto target = NextTarget::PickInitialTarget(NextTarget::PickInitialBlock(blocks));
    while (target->Sequence < City::NUMBER_OF_TARGET_BUILDINGS - 1) {
        target = NextTarget::Locate(*target, blocks, _city->Map);
        if (!target) return false;
    }
    // Not before the last target has its place, since Locate looks for free plots.
    for (auto& block : blocks) block.FillWithBuildings();
    _city->AddBlocks(std::move(blocks));
    _city->OrientRoads();
    return _city->SwapOneRoadForATarget();
}

}
