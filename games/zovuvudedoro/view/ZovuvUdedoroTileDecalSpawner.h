#pragma once
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTile.h"

namespace Kelvex::Games::ZovuvUdedoro {

class ZovuvUdedoroSceneryController;

/// In the order of the players.
enum class ZovuvUdedoroColours { Yellow, Blue, Purple, Red };

/// Something flat on a tile, a little above it.
class ZovuvUdedoroTileDecal : public KelvexGameObject {
public:
    static constexpr Vec3 DECAL_HEIGHT_OFFSET{0, 0.01f, 0};
    Vec3 Position() const { return Object().Position(); }
    void SetPosition(Vec3 position) { Object().SetPosition(position + DECAL_HEIGHT_OFFSET); }
    DESCRIBE(ZovuvUdedoroTileDecal, (KelvexGameObject))
};

/// How the tiles look: what each player plants and on which soil, the last row, and where the child may plant.
class ZovuvUdedoroTileDecalSpawner : public Component {
public:
    void VisualiseGoal();
    void ShowAvailableTiles();
    void HideAvailableTiles();
    const SceneObject& GetPlayerPlant(int playerIndex) const { return *_playerPlants.at(std::size_t(playerIndex)); }
    const AssetRef<Material>& GetPlayerSoilMaterial(int playerIndex) const { return _playerSoils.at(std::size_t(playerIndex)); }

    ZovuvUdedoroTileDecal& SpawnDecal(ZovuvUdedoroTile& tile, const Ref<ZovuvUdedoroTileDecal>& decal);
    void ShowAvailableDecalOn(ZovuvUdedoroTile& tile) const { tile.SetAvailability(true); }
    template <class T>
    static bool HasChild(const ZovuvUdedoroTile& tile) { return bool(tile.Object().FindBelow<T>()); }

    void OnStarted() override { VisualiseGoal(); }

private:
    /// Where the child may plant.
    const Tiles& AvailableTiles() const;

    Ref<ZovuvUdedoroSceneryController> _scenery;
    Ref<Multiplayer::MultiplayerPlayerManager> _players;
    /// Of the last row, in turns.
    AssetRef<Material> _finishTile, _otherFinishTile;
    /// By player index. Each has a plant of its own, so that nobody needs to tell colours apart.
    std::vector<Ref<SceneObject>> _playerPlants;
    std::vector<AssetRef<Material>> _playerSoils;
    DESCRIBE(ZovuvUdedoroTileDecalSpawner, (Component), _scenery, _players, _finishTile, _otherFinishTile, _playerPlants, _playerSoils)
};

}
