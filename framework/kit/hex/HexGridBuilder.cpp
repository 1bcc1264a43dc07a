/*
 * Lays out boards tile by tile and answers questions about them. Each derived Generate only walks
 * its coordinates and calls AddTile, which copies the template and enters the tile both in a list,
 * for order, and in a map keyed by its index as text, for lookup. Searches therefore find nothing
 * until tiles have been generated.
 */
#include "framework/kit/hex/HexGridBuilder.h"

#include "engine/drawing/Renderer.h"

namespace Kelvex::GamesFramework::Generators {

REGISTER_TYPE(HexGridTile)
REGISTER_TYPE(HexGridBuilder)
REGISTER_TYPE(RectangularHexGridBuilder)
REGISTER_TYPE(HexagonalHexGridBuilder)
REGISTER_TYPE(RhomboidHexGridBuilder)
REGISTER_TYPE(TriangularHexGridBuilder)

void HexGridTile::SetPosition(int x, int y, bool flat) {
    Index = {x, y};
    Object().SetName(NAME + Index.ToString());
    Object().SetPosition(TilePosition(x, y, flat));
}

void HexGridTile::SetMaterial(const AssetRef<Material>& material) {
    if (auto renderer = Object().FindBelow<MeshRenderer>(Also::Inactive)) {
        // Makes room for the first material without dropping any further ones.
        renderer->materials.resize(std::max<std::size_t>(renderer->materials.size(), 1));
        renderer->materials[0] = material;
    }
}

// Only stores the values; the shape laid depends on which class's Generate runs, not on `shape`.
void HexGridBuilder::SetOptions(HexMapShape shape, int width, int height, HexOrientation orientation) {
    _mapShape = shape, _mapWidth = width, _mapHeight = height, _hexOrientation = orientation;
}

void HexGridBuilder::Generate() { throw std::logic_error("Use a child of HexGridBuilder"); }

SceneObject& HexGridBuilder::HexGridObject() {
    if (!_hexGridObject) _hexGridObject = SceneObject::Create(HEX_GRID_NAME);
    return *_hexGridObject;
}

// SetPosition must come before the map entry, as it sets the Index that makes the key. Materials
// go round: with two of them, tiles 0, 1 and 2 get materials 0, 1 and 0.
void HexGridBuilder::AddTile(int x, int y) {
    auto& tile = Copy(_tileTemplate, &HexGridObject());
    tile.SetPosition(x, y, IsFlatOrientation());
    if (!_tileMaterials.empty()) tile.SetMaterial(_tileMaterials[std::size_t(_tilesAdded) % _tileMaterials.size()]);
    _grid[tile.Index.ToString()] = tile;
    _tiles.push_back(tile);
    ++_tilesAdded;
}

// Empty if there is no tile at the index itself; at the edge of the board there are fewer than
// six.
std::vector<Ref<HexGridTile>> HexGridBuilder::NeighboursOf(const CubeIndex& index) const {
    std::vector<Ref<HexGridTile>> found;
    if (!TileAt<HexGridTile>(index)) return found;
    for (auto& way : HexGrid::Directions())
        if (auto tile = TileAt<HexGridTile>(index + way)) found.push_back(tile);
    return found;
}

// The limits on y keep the third axis within the range too. A range of 1 visits 2, 3 and 2 places,
// so 7 with the centre.
std::vector<Ref<HexGridTile>> HexGridBuilder::TilesInRange(const CubeIndex& centre, int range) const {
    std::vector<Ref<HexGridTile>> found;
    if (!TileAt<HexGridTile>(centre)) return found;
    for (int x = -range; x <= range; ++x)
        for (int y = std::max(-range, -x - range); y <= std::min(range, range - x); ++y)
            if (auto tile = TileAt<HexGridTile>(centre + CubeIndex(x, y))) found.push_back(tile);
    return found;
}

// One step changes two axes by 1 each, hence the doubling: from (0,0,0) to (2,-1,-1) is 4, for two
// steps.
int HexGridBuilder::Distance(const CubeIndex& a, const CubeIndex& b) {
    return std::abs(a.X - b.X) + std::abs(a.Y - b.Y) + std::abs(a.Z - b.Z);
}

Vec3 HexGridBuilder::CenterOfMass() const {
    Vec3 sum{0};
    auto tiles = Tiles<HexGridTile>();
    for (auto& tile : tiles) sum += tile->Object().Position();
    return tiles.empty() ? sum : sum / float(tiles.size());
}

// On a flat board each x moves a column half a tile along, so y starts one lower for every two
// columns to keep the edge straight: with 3 tiles per column, x = 1 runs from 0 to 2 and x = 2
// from -1 to 1.
void RectangularHexGridBuilder::Generate() {
    int outer = IsFlatOrientation() ? MapWidth() : MapHeight(), inner = IsFlatOrientation() ? MapHeight() : MapWidth();
    for (int x = 0; x < outer; ++x)
        for (int y = -(x / 2); y < inner - x / 2; ++y) AddTile(x, y);
}

// A measure of 5 gives r = 2 and columns of 3, 4, 5, 4 and 3, 19 tiles in all.
void HexagonalHexGridBuilder::Generate() {
    int r = std::max(MapWidth(), MapHeight()) / 2;
    for (int x = -r; x <= r; ++x)
        for (int y = std::max(-r, -x - r); y <= std::min(r, r - x); ++y) AddTile(x, y);
}

void RhomboidHexGridBuilder::Generate() {
    for (int x = 0; x < MapWidth(); ++x)
        for (int y = 0; y < MapHeight(); ++y) AddTile(x, y);
}

// Each column is one shorter than the last: 3 gives 3 + 2 + 1 = 6 tiles.
void TriangularHexGridBuilder::Generate() {
    int n = std::max(MapWidth(), MapHeight());
    for (int x = 0; x < n; ++x)
        for (int y = 0; y < n - x; ++y) AddTile(x, y);
}

}
