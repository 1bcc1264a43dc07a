/*
 * Plays one seat of the bed on a timer. ActivateAI starts the rhythm; each beat picks a tile,
 * hands it to the tile input and books the next beat. The pick comes from a best-first search over
 * unclaimed tiles, from the last tile it took to a chosen tile of the finish row. The search keeps
 * its state in the tiles (Parent, Distance) and in visitedTiles, so one search must end before
 * another begins.
 */
#include "games/zovuvudedoro/board/ZovuvUdedoroAIController.h"

#include "engine/log/Log.h"
#include "framework/game/Kit.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroSceneryController.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTileInputController.h"

namespace Kelvex::Games::ZovuvUdedoro {

// Needs the bed to be laid, which the scenery does in its OnCreated.
void ZovuvUdedoroAIController::OnStarted() { _goal = RandomItem(_scenery->GoalTiles()); }

void ZovuvUdedoroAIController::ActivateAI(int playerIndex) {
    _aiPlayerIndex = playerIndex;
    // Without this a second activation would leave two rhythms running side by side.
    _timer.ClearAllEvents();
    _timer.AddEvent(_botQuestionAnswerRate, {this, &ZovuvUdedoroAIController::AnswerQuestion});
}

void ZovuvUdedoroAIController::AnswerQuestion() {
    ClaimTile();
    // With 7 and 2 the next beat comes after 5 to 9 seconds. Beats go on after the finish, but
    // ClaimTile then returns at once.
    _timer.AddEvent(_botQuestionAnswerRate + Random::Float(-1, 1) * _botAnswerRateVariance, {this, &ZovuvUdedoroAIController::AnswerQuestion});
}

void ZovuvUdedoroAIController::ClaimTile() {
    if (_finished) return;
    previousTile = NextTile();
    if (previousTile) _tileInput->HandleBotClickedTile(previousTile->Index.ToString(), _aiPlayerIndex);
}

Ref<ZovuvUdedoroTile> ZovuvUdedoroAIController::NextTile() {
    while (previousTile && !cannotReachGoal) {
        // Searched anew at each beat, since others may have planted on the way meanwhile.
        if (auto next = FindPath(previousTile, _goal)) return next;
        Tiles goals, starts;
        // The failed search has left in visitedTiles all it could reach, so a finish tile among
        // them makes a better goal than the old one.
        std::copy_if(visitedTiles.begin(), visitedTiles.end(), std::back_inserter(goals), [](auto& tile) { return tile->IsInFinishZone(); });
        if (!goals.empty()) {
            Tell("Alternative goal found inside the enclosed area");
            _goal = RandomItem(goals);
            continue;
        }
        for (auto& tile : _scenery->StartingTiles())
            if (!tile->Claimed() && !WasVisited(tile)) starts.push_back(tile);
        // Starting tiles the search did not reach may lie outside the wall that stopped it.
        if (!starts.empty()) {
            Tell("Could find starting tiles outside checked area: " + std::to_string(starts.size()));
            return RandomItem(starts);
        }
        cannotReachGoal = true;
    }
    // Reached on the first move, when there is no previous tile, and for good once cannotReachGoal
    // is set.
    return RandomItem(ClosestAvailable(*_goal, _botTilesToConsider));
}

Ref<ZovuvUdedoroTile> ZovuvUdedoroAIController::FindPath(const Ref<ZovuvUdedoroTile>& start, const Ref<ZovuvUdedoroTile>& goal) {
    // Ends the chain that GetPathTiles walks back; a Parent left from an earlier search would
    // lengthen it.
    start->Parent = nullptr;
    // Steps in X plus steps in Y: from (7,0) to (0,3) that is 7 + 3 = 10.
    start->SetDistance(goal->Index.X, goal->Index.Y);
    Tiles active{start};
    visitedTiles.clear();
    while (!active.empty()) {
        auto nearest = std::min_element(active.begin(), active.end(), [](auto& a, auto& b) { return a->CostDistance() < b->CostDistance(); });
        auto check = *nearest;
        visitedTiles.push_back(check);
        if (check == goal) {
            Tell("AI found a path");
            // Element 0 is the start itself, so 1 is the next tile to plant. Start and goal must
            // differ, or there is no element 1.
            return GetPathTiles(goal).at(1);
        }
        active.erase(nearest);
        for (auto& tile : GetWalkableTiles(check, start, goal)) {
            // A visited tile keeps its Parent, so the chain can't run in a circle.
            if (WasVisited(tile)) continue;
            tile->Parent = check;
            auto known = std::find(active.begin(), active.end(), tile);
            if (known != active.end()) {
                if (tile->CostDistance() <= check->CostDistance()) continue;
                active.erase(known);
            }
            active.push_back(tile);
        }
    }
    Tell("No path found");
    return nullptr;
}

Tiles ZovuvUdedoroAIController::GetWalkableTiles(const Ref<ZovuvUdedoroTile>& current, const Ref<ZovuvUdedoroTile>& start,
                                                 const Ref<ZovuvUdedoroTile>& goal) {
    auto tiles = _hexGrid->Neighbours<ZovuvUdedoroTile>(*current);
    // From where it stands it may also go on elsewhere: next to any of its plants, or from the start.
    if (current == start)
        for (auto& tile : ClosestAvailable(*goal, 2))
            if (std::find(tiles.begin(), tiles.end(), tile) == tiles.end()) tiles.push_back(tile);
    for (auto& tile : tiles) tile->SetDistance(goal->Index.X, goal->Index.Y);
    std::erase_if(tiles, [](auto& tile) { return tile->Claimed(); });
    return tiles;
}

Tiles ZovuvUdedoroAIController::GetPathTiles(const Ref<ZovuvUdedoroTile>& goal) {
    Tiles path;
    // Clears each link as it goes, so that the path's tiles don't hold on to one another
    // afterwards.
    for (auto tile = goal; tile; tile = std::exchange(tile->Parent, nullptr)) path.push_back(tile);
    std::reverse(path.begin(), path.end());
    return path;
}

Tiles ZovuvUdedoroAIController::ClosestAvailable(const ZovuvUdedoroTile& goal, int most) const {
    // A copy: sorting and cutting it leaves the scenery's stored list as it was.
    auto tiles = _scenery->AvailableTilesFor(_aiPlayerIndex);
    auto distance = [&](auto& tile) { return _hexGrid->Distance(*tile, goal); };
    std::stable_sort(tiles.begin(), tiles.end(), [&](auto& a, auto& b) { return distance(a) < distance(b); });
    tiles.resize(std::min(tiles.size(), std::size_t(most)));
    return tiles;
}

bool ZovuvUdedoroAIController::WasVisited(const Ref<ZovuvUdedoroTile>& tile) const {
    return std::find(visitedTiles.begin(), visitedTiles.end(), tile) != visitedTiles.end();
}

void ZovuvUdedoroAIController::Tell(const std::string& text) const {
    if (logsEnabled) Log::Info(text);
}

REGISTER_TYPE(ZovuvUdedoroAIController)

}
