#pragma once
#include <map>

#include "core/helpers/KelvexGameObject.h"
#include "engine/drawing/Material.h"
#include "framework/kit/hex/CubeIndex.h"

namespace Kelvex::GamesFramework::Generators {
using namespace Engine;

DESCRIBE_ENUM(HexMapShape, Rectangle, Hexagon, Parrallelogram, Triangle)
DESCRIBE_ENUM(HexOrientation, Pointy, Flat)

/// One tile of a board. Games derive their own tiles from it.
class HexGridTile : public KelvexGameObject {
public:
    /// From the middle to a corner.
    static constexpr float RADIUS = 0.6f;
    static constexpr const char* NAME = "HexTile";
    static constexpr int SIDES = 6;

    CubeIndex Index;
    /// Takes its place on the board, and the name that goes with it.
    void SetPosition(int x, int y, bool flat);
    void SetMaterial(const AssetRef<Material>& material);

    static Vec3 TilePosition(int x, int y, bool flat) { return flat ? FlatPosition(x, y) : PointyPosition(x, y); }
    static Vec3 FlatPosition(int x, int y) { return {DistanceToNextRow(x), 0, DistanceToNextColumn(x, y)}; }
    static Vec3 PointyPosition(int x, int y) { return {DistanceToNextColumn(x, y), 0, DistanceToNextRow(y)}; }
    static float DistanceToNextRow(int y) { return 1.5f * RADIUS * float(y); }
    static float DistanceToNextColumn(int x, int y) { return 1.0392305f * (float(x) / 2 + float(y)); }

    DESCRIBE(HexGridTile, (KelvexGameObject))
};

/// Lays a board of hexagons out of one tile, and finds tiles on it. Each of the four shapes has a builder of its own:
///
///     - name: Board
///       HexagonalHexGridBuilder: {_tileTemplate: Tile, _mapWidth: 5, _mapHeight: 5, _tileMaterials: [Sand, Grass]}
///
///     board->Generate();
///     for (auto& tile : board->Neighbours<GardenTile>(chosen)) tile->Glow();
class HexGridBuilder : public Component {
public:
    static constexpr const char* HEX_GRID_NAME = "Hex Grid";

    void SetOptions(HexMapShape shape, int width, int height, HexOrientation orientation);
    void LoadMaterials(const std::vector<AssetRef<Material>>& materials) { _tileMaterials = materials; }
    void SetTemplate(HexGridTile& tile) { _tileTemplate = tile; }
    virtual void Generate();

    bool IsFlatOrientation() const { return _hexOrientation == HexOrientation::Flat; }
    bool IsPointyOrientation() const { return !IsFlatOrientation(); }
    int MapWidth() const { return _mapWidth; }
    int MapHeight() const { return _mapHeight; }
    HexMapShape MapShape() const { return _mapShape; }
    /// What all tiles hang below; made when it is first asked for.
    SceneObject& HexGridObject();

    /// In the order in which they were laid.
    template <class T>
    std::vector<Ref<T>> Tiles() const { return As<T>(_tiles); }
    template <class T>
    Ref<T> TileAt(const std::string& key) const {
        auto found = _grid.find(key);
        return found == _grid.end() || !found->second ? nullptr : found->second->Object().template Find<T>();
    }
    template <class T>
    Ref<T> TileAt(const CubeIndex& index) const { return TileAt<T>(index.ToString()); }
    template <class T>
    std::vector<Ref<T>> Neighbours(const CubeIndex& index) const { return As<T>(NeighboursOf(index)); }
    template <class T>
    std::vector<Ref<T>> Neighbours(const HexGridTile& tile) const { return Neighbours<T>(tile.Index); }

    /// Up to so many steps away, the middle one too.
    std::vector<Ref<HexGridTile>> TilesInRange(const CubeIndex& centre, int range) const;
    std::vector<Ref<HexGridTile>> TilesInRange(const HexGridTile& centre, int range) const {
        return TilesInRange(centre.Index, range);
    }
    /// Twice the number of steps.
    static int Distance(const CubeIndex& a, const CubeIndex& b);
    static int Distance(const HexGridTile& a, const HexGridTile& b) { return Distance(a.Index, b.Index); }
    Vec3 CenterOfMass() const;

protected:
    void AddTile(int x, int y);

private:
    std::vector<Ref<HexGridTile>> NeighboursOf(const CubeIndex& index) const;
    template <class T>
    static std::vector<Ref<T>> As(const std::vector<Ref<HexGridTile>>& tiles) {
        std::vector<Ref<T>> all;
        for (auto& tile : tiles)
            if (auto found = tile ? tile->Object().template Find<T>() : nullptr) all.push_back(found);
        return all;
    }

    HexMapShape _mapShape = HexGrid::DEFAULT_MAP_SHAPE;
    int _mapWidth = HexGrid::DEFAULT_MAP_WIDTH, _mapHeight = HexGrid::DEFAULT_MAP_HEIGHT;
    HexOrientation _hexOrientation = HexGrid::DEFAULT_HEX_ORIENTATION;
    /// Taken in turns.
    std::vector<AssetRef<Material>> _tileMaterials;
    Ref<HexGridTile> _tileTemplate;

    std::vector<Ref<HexGridTile>> _tiles;
    std::map<std::string, Ref<HexGridTile>> _grid;
    Ref<SceneObject> _hexGridObject;
    int _tilesAdded = 0;
    DESCRIBE(HexGridBuilder, (Component), _mapShape, _mapWidth, _mapHeight, _hexOrientation, _tileMaterials, _tileTemplate, Generate)
};

class RectangularHexGridBuilder : public HexGridBuilder {
public:
    void Generate() override;
    DESCRIBE(RectangularHexGridBuilder, (HexGridBuilder))
};
/// As wide as the larger of both measures.
class HexagonalHexGridBuilder : public HexGridBuilder {
public:
    void Generate() override;
    DESCRIBE(HexagonalHexGridBuilder, (HexGridBuilder))
};
class RhomboidHexGridBuilder : public HexGridBuilder {
public:
    void Generate() override;
    DESCRIBE(RhomboidHexGridBuilder, (HexGridBuilder))
};
class TriangularHexGridBuilder : public HexGridBuilder {
public:
    void Generate() override;
    DESCRIBE(TriangularHexGridBuilder, (HexGridBuilder))
};

}
