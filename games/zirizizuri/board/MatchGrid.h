#pragma once
#include <functional>

#include "games/zirizizuri/board/MatchGridObjectSpawner.h"

namespace Kelvex::Games::ZirizIzuri {

class MatchTowerGame;

/// The board. Its cells lie in its own space, x to the right and y along the z axis; new pieces come in at the top row and fall
/// towards row 0.
class MatchGrid : public Component {
public:
    int SizeX = 4, SizeY = 4;
    int PopulationCurrent = 0;

    /// Lays a tile below each cell.
    void OnCreated() override;

    /// The middle of a cell.
    Vec3 LocalPosition(int x, int y) const;
    Vec3 WorldPosition(int x, int y) const { return Object().PointToWorld(LocalPosition(x, y)); }
    // The nearest cell to a point of the world.
    int GridX(Vec3 point) const { return CellAt(Object().PointToLocal(point).x, SizeX); }
    int GridY(Vec3 point) const { return CellAt(Object().PointToLocal(point).z, SizeY); }

    bool WithinBounds(int x, int y) const { return x >= 0 && y >= 0 && x < SizeX && y < SizeY; }
    /// None in an empty cell, and outside.
    Ref<MatchGridObject> GetObjectAt(int x, int y) const;
    /// Also true outside.
    bool SlotIsOccupied(int x, int y) const { return !WithinBounds(x, y) || GetObjectAt(x, y); }
    bool CellIsBusy(int x, int y) const;
    bool AllCellsAreIdle() const;

    using CellAction = std::function<void(int x, int y)>;
    /// From x = 0 on, each from y = 0 on.
    void ForEachCellByRow(const CellAction& action) const;
    /// From y = 0 on, each from x = 0 on.
    void ForEachCellByColumn(const CellAction& action) const;
    /// Looks in the order of `ForEachCellByRow`, no further than needed.
    bool IsAnyCell(const std::function<bool(int x, int y)>& predicate) const;

    void SpawnInitialObjects();
    /// Maybe: some cells stay empty at first.
    void SpawnObject(int x, int y);
    bool IsReadyForRespawning() const;
    void SpawnReplacementObjectsOnTopRow();

    /// Lets two pieces change places, or one move into an empty cell. That costs a turn even if they refuse.
    void SwapCells(int x1, int y1, int x2, int y2);
    /// Lets everything fall as far as it can: down for -1. How many pieces moved.
    int ShiftVertical(int direction);
    /// A piece has shrunk to nothing.
    void FinishDying(const MatchGridObject& piece);

private:
    float Width(int cells) const { return CellBuffer * float(cells - 1) + float(cells); }
    int CellAt(float place, int cells) const;
    Ref<MatchGridObject>& At(int x, int y) { return _grid.at(std::size_t(x * SizeY + y)); }
    void CreateGridTile(int x, int y);

    Ref<MatchTowerGame> ParentGame;
    float CellSize = 1;
    /// Between two cells.
    float CellBuffer = 0.5f;
    /// How many cells may stay empty.
    int RespawnPopulationBuffer = 0;
    /// The chance of a cell to be filled.
    float ObjectSpawnRate = 0.75f;
    Ref<MatchGridObjectSpawner> ObjectSpawner;
    Ref<SceneObject> TileArtTemplate;
    /// Tiles lie a little higher or lower, and turned by some of these angles, in degrees.
    float TileArtDepthMin = 0, TileArtDepthMax = 0;
    std::vector<float> TileArtRotations;

    /// Column by column.
    std::vector<Ref<MatchGridObject>> _grid;
    DESCRIBE(MatchGrid, (Component), ParentGame, SizeX, SizeY, CellSize, CellBuffer, RespawnPopulationBuffer, ObjectSpawnRate,
             ObjectSpawner, TileArtTemplate, TileArtDepthMin, TileArtDepthMax, TileArtRotations)
};

}
