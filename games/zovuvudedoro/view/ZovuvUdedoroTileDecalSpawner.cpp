/*
 * Changes how board tiles look: alternating materials on the goal tiles, set at start, and a mark
 * on the tiles open to the local player. The scenery controller supplies both lists at each call.
 */
#include "games/zovuvudedoro/view/ZovuvUdedoroTileDecalSpawner.h"

#include "games/zovuvudedoro/board/ZovuvUdedoroSceneryController.h"

namespace Kelvex::Games::ZovuvUdedoro {

void ZovuvUdedoroTileDecalSpawner::VisualiseGoal() {
    bool other = false;
    // The exchange yields the old value while flipping it, so the first tile gets _finishTile.
    for (auto& tile : _scenery->GoalTiles()) tile->SetMaterial(std::exchange(other, !other) ? _otherFinishTile : _finishTile);
}

const Tiles& ZovuvUdedoroTileDecalSpawner::AvailableTiles() const { return _scenery->AvailableTilesFor(_players->LocalPlayerIndex()); }

void ZovuvUdedoroTileDecalSpawner::ShowAvailableTiles() {
    for (auto& tile : AvailableTiles()) ShowAvailableDecalOn(*tile);
}
// Clears only the tiles listed at the time of this call.
void ZovuvUdedoroTileDecalSpawner::HideAvailableTiles() {
    for (auto& tile : AvailableTiles()) tile->SetAvailability(false);
}

// The copy hangs below the tile, where HasChild can find it.
ZovuvUdedoroTileDecal& ZovuvUdedoroTileDecalSpawner::SpawnDecal(ZovuvUdedoroTile& tile, const Ref<ZovuvUdedoroTileDecal>& decal) {
    auto& copy = Copy(decal, &tile.Object());
    copy.SetPosition(tile.Object().Position());
    return copy;
}

REGISTER_TYPE(ZovuvUdedoroTileDecal)
REGISTER_TYPE(ZovuvUdedoroTileDecalSpawner)

}
