#include "games/zovuvudedoro/view/ZovuvUdedoroTileDecalSpawner.h"

#include "games/zovuvudedoro/board/ZovuvUdedoroSceneryController.h"

namespace Kelvex::Games::ZovuvUdedoro {

void ZovuvUdedoroTileDecalSpawner::VisualiseGoal() {
    bool other = false;
    for (auto& tile : _scenery->GoalTiles()) tile->SetMaterial(std::exchange(other, !other) ? _otherFinishTile : _finishTile);
}

void ZovuvUdedoroTileDecalSpawner::SetAvailability(bool available) {
    for (auto& tile : _scenery->AvailableTilesFor(_players->LocalPlayerIndex())) tile->SetAvailability(available);
}

ZovuvUdedoroTileDecal& ZovuvUdedoroTileDecalSpawner::SpawnDecal(ZovuvUdedoroTile& tile, const Ref<ZovuvUdedoroTileDecal>& decal) {
    auto& copy = Copy(decal, &tile.Object());
    copy.SetPosition(tile.Object().Position());
    return copy;
}

REGISTER_TYPE(ZovuvUdedoroTileDecal)
REGISTER_TYPE(ZovuvUdedoroTileDecalSpawner)

}
