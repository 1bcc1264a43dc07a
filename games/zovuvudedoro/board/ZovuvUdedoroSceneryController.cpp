/*
 * Lays the hex grid and answers questions about its tiles by filtering the one list made in
 * OnCreated. Taps are wired and the camera is placed later, in OnStarted, when the tiles exist.
 * Only the list of available tiles is stored, per player, and it is renewed when the number of
 * moves has changed.
 */
#include "games/zovuvudedoro/board/ZovuvUdedoroSceneryController.h"

#include "games/zovuvudedoro/board/ZovuvUdedoroTileInputController.h"
#include "games/zovuvudedoro/view/ZovuvUdedoroCameraController.h"

namespace Kelvex::Games::ZovuvUdedoro {

void ZovuvUdedoroSceneryController::OnCreated() {
    _hexGrid->LoadMaterials(_soilMaterials);
    _hexGrid->SetTemplate(*_tileTemplate);
    _hexGrid->Generate();
    _hexGrid->HexGridObject().SetParent(_gridContainer.Get(), Keep::LocalPose);
    // Fetched after Generate, as all the queries below read this list.
    ZovuvUdedoroTiles = _hexGrid->Tiles<ZovuvUdedoroTile>();
}

void ZovuvUdedoroSceneryController::OnStarted() {
    _tileInput->RegisterTiles(ZovuvUdedoroTiles);
    _camera->SetBasePosition(_hexGrid->CenterOfMass());
}

template <class Wanted>
Tiles ZovuvUdedoroSceneryController::TilesWhere(Wanted wanted) const {
    Tiles found;
    std::copy_if(ZovuvUdedoroTiles.begin(), ZovuvUdedoroTiles.end(), std::back_inserter(found), wanted);
    return found;
}

const Tiles& ZovuvUdedoroSceneryController::AvailableTilesFor(int playerIndex) {
    auto& entry = availableTilesCatalog[playerIndex];
    int moves = _tileInput->NumOfMovesThisGameThisGame();
    // Stores the new count and compares the old one in one step. An entry starts at -1, which no
    // count equals, so the first call does the work.
    if (std::exchange(entry.movesThisGame, moves) == moves) return entry.availableTiles;
    auto near = MyTileNeighbours(playerIndex);
    entry.availableTiles = TilesWhere([&](auto& tile) {
        // The starting row stays open to a player who already has plants elsewhere.
        return !tile->Claimed() && (tile->IsInStartingZone() || std::find(near.begin(), near.end(), tile) != near.end());
    });
    return entry.availableTiles;
}

Tiles ZovuvUdedoroSceneryController::StartingTiles() const {
    // Claimed ones are included, unlike in GoalTiles; callers must sort them out.
    return TilesWhere([](auto& tile) { return tile->IsInStartingZone(); });
}
Tiles ZovuvUdedoroSceneryController::GoalTiles() const {
    return TilesWhere([](auto& tile) { return tile->IsInFinishZone() && !tile->Claimed(); });
}
Tiles ZovuvUdedoroSceneryController::MyTiles(int playerIndex) const {
    return TilesWhere([=](auto& tile) { return tile->ClaimedBy(playerIndex); });
}

Tiles ZovuvUdedoroSceneryController::MyTileNeighbours(int playerIndex) const {
    Tiles all;
    // Two plants side by side both add the neighbours they share, and claimed tiles come too.
    for (auto& tile : MyTiles(playerIndex))
        for (auto& neighbour : _hexGrid->Neighbours<ZovuvUdedoroTile>(*tile)) all.push_back(neighbour);
    return all;
}

REGISTER_TYPE(ZovuvUdedoroSceneryController)

}
