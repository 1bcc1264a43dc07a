#pragma once
#include <array>

#include "games/shadowmaze/labyrinth/LabyrinthCell.h"
#include "games/shadowmaze/maze/Coordinate.h"

namespace Kelvex::Games::ShadowMaze {

/// A square of the maze, with a wall on each side that nobody has opened.
class MazeCell {
public:
    explicit MazeCell(Coordinate position) : Position(position) {}

    /// Parts of the maze that lie behind the same fork; 0 until it is known.
    int zone = 0;
    Labyrinth::LabyrinthCell::CellType cellType = Labyrinth::LabyrinthCell::CellType::Normal;
    std::array<bool, 4> Walls{true, true, true, true};
    Coordinate Position;
    bool Visited = false;
    /// What decorates the built cell, in the garden's maze.
    Ref<Labyrinth::LabyrinthCell> LabyrinthCell;
    bool IsInStartRoom = false, IsInEndRoom = false;
    /// Where the garden's maze has doors.
    std::vector<int> doorDirections;

    bool Unvisited() const { return !Visited; }
    bool IsInRoom() const { return IsInStartRoom || IsInEndRoom; }
    void Visit() { Visited = true; }
    /// Opens this cell's half of the wall only.
    void Carve(int direction) { Walls.at(std::size_t(direction)) = false; }
    bool HasWall(int direction) const { return Walls.at(std::size_t(direction)); }

    int ReturnDirectionTo(const MazeCell& other) const;
    bool IsAtCoordinate(Coordinate place) const { return Position == place; }
    bool IsNorthOf(const MazeCell& other) const { return other.Position.Y < Position.Y; }
    bool IsSouthOf(const MazeCell& other) const { return other.Position.Y > Position.Y; }
    bool IsEastOf(const MazeCell& other) const { return other.Position.X < Position.X; }
    bool IsWestOf(const MazeCell& other) const { return other.Position.X > Position.X; }
    /// Also across a corner.
    bool IsAdjacentTo(const MazeCell& other) const;
};

}
