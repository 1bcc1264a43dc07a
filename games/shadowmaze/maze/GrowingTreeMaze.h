#pragma once
#include <functional>

#include "games/shadowmaze/maze/MazeCell.h"

namespace Kelvex::Games::ShadowMaze {

/// A grid of cells that turns into a maze: from one cell the way grows into neighbours that nobody has reached, until every
/// cell is on it. What was visited before, a room, stays as it is.
class GrowingTreeMaze {
public:
    /// Which of the cells at the edge grows next; the last one makes long winding ways.
    using Selector = std::function<int(const std::vector<MazeCell*>& frontier)>;

    const int XSize, YSize;

    GrowingTreeMaze(int xSize, int ySize);
    void Generate(const Selector& selector);

    bool Has(Coordinate place) const { return place.X >= 0 && place.X < XSize && place.Y >= 0 && place.Y < YSize; }
    MazeCell& Cell(Coordinate place) { return _cells.at(std::size_t(place.X * YSize + place.Y)); }
    /// Opens the wall on that side for both cells.
    void CarveWall(MazeCell& cell, int direction);
    /// All cells, column by column.
    std::vector<MazeCell*> Flatten();

private:
    void Grow(MazeCell& cell);
    std::vector<MazeCell*> UnvisitedNeighbours(const MazeCell& cell);
    /// A cell that grows again after a dead end. Behind its last branch a new zone begins.
    void HandleFork(MazeCell& cell, const MazeCell& neighbour, std::size_t branches);

    std::vector<MazeCell> _cells;
    std::vector<MazeCell*> _frontier;
    int highestZone = 0, currentZone = 0;
    bool returningFromDeadEnd = false;
};

}
