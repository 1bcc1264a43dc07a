#pragma once
#include "games/zovuvudedoro/board/ZovuvUdedoroTile.h"

namespace Kelvex::Games::ZovuvUdedoro {

class ZovuvUdedoroCameraController;
class ZovuvUdedoroTileInputController;

/// Lays the bed, and knows who may plant where.
class ZovuvUdedoroSceneryController : public Component {
public:
    /// In the order in which they were laid.
    Tiles ZovuvUdedoroTiles;

    /// Free ones in the starting row, and next to that player's own.
    const Tiles& AvailableTilesFor(int playerIndex);
    Tiles StartingTiles() const;
    /// Those of the last row that are still free.
    Tiles GoalTiles() const;
    Tiles MyTiles(int playerIndex) const;
    /// Some come more than once.
    Tiles MyTileNeighbours(int playerIndex) const;

    void OnCreated() override;
    void OnStarted() override;

private:
    struct AvailableTilesCatalogEntry {
        /// When it was made up.
        int movesThisGame = -1;
        Tiles availableTiles;
    };
    template <class Wanted>
    Tiles TilesWhere(Wanted wanted) const;

    Ref<ZovuvUdedoroTileInputController> _tileInput;
    Ref<ZovuvUdedoroCameraController> _camera;
    Ref<GamesFramework::Generators::HexGridBuilder> _hexGrid;
    Ref<ZovuvUdedoroTile> _tileTemplate;
    /// Taken in turns.
    std::vector<AssetRef<Material>> _soilMaterials;
    Ref<SceneObject> _gridContainer;

    std::map<int, AvailableTilesCatalogEntry> availableTilesCatalog;
    DESCRIBE(ZovuvUdedoroSceneryController, (Component), _tileInput, _camera, _hexGrid, _tileTemplate, _soilMaterials, _gridContainer)
};

}
