#pragma once
#include <array>
#include <map>

#include "games/shadowmaze/doors/Doorway.h"
#include "games/shadowmaze/labyrinth/Biome.h"

namespace Kelvex::Games::Labyrinth {
using ShadowMaze::Doorway;

/// Makes a cell of the maze a piece of garden: clipped trees stand where hedges leave a corner open, everything takes the
/// colours of the season, and small things lie about. It goes when all that is done.
class LabyrinthCell : public Component {
public:
    enum class CellType { Normal, End, Fork };
    enum class Direction { NORTH, EAST, SOUTH, WEST };
    enum class Corner { NORTH_EAST, NORTH_WEST, SOUTH_EAST, SOUTH_WEST };
    static constexpr Vec3 HalfExtents{.5f};

    int zone = -1;
    BiomeType biomeType = BiomeType::Spring;
    CellType cellType = CellType::Normal;

    // What was built round it; nothing for none.
    void AddWall(Direction direction, const Ref<SceneObject>& wall);
    void AddDoorway(Direction direction, const Ref<Doorway>& doorway);
    void SetBiome(BiomeType type) { biomeType = type; }

    /// Needs the walls of the cells beside it too. Rooms have no corners.
    void DetectWallsAndPrintCorners(bool isInRoom);
    /// In the season's own set unless another one is given. The last room stays free of small things.
    void Decorate(bool isInEndRoom, const BiomeSet* biomeSet = nullptr);
    void Destroy() { Engine::Destroy(*this); }

    const std::vector<Ref<SceneObject>>& ActiveCorners() const { return activeCorners; }

private:
    void PrintCorner(Corner corner);
    void ScatterFloorDecorations(const BiomeSet& biomeSet);

    Ref<SceneObject> floorDecorationParent;
    Ref<Renderer> floorMeshRenderer;
    /// As wide as things may lie.
    Ref<MeshRenderer> floorDecorationMeshFilter;
    Ref<SceneObject> singleCornerPiece;
    Ref<SceneObject> corner_north_west, corner_north_east, corner_south_west, corner_south_east;
    /// Where a wall is looked for: north, east, south and west.
    std::vector<Ref<SceneObject>> wall_detectors;

    std::vector<Ref<SceneObject>> activeCorners;
    std::array<bool, 4> walls_detected{};
    std::map<Direction, Ref<SceneObject>> wallsDictionary;
    std::map<Direction, Ref<Doorway>> doorwaysDictionary;
    DESCRIBE(LabyrinthCell, (Component), floorDecorationParent, floorMeshRenderer, floorDecorationMeshFilter, singleCornerPiece,
             corner_north_west, corner_north_east, corner_south_west, corner_south_east, wall_detectors)
};

}
