#pragma once
#include <compare>

#include "engine/describe/Type.h"

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

/// The four sides of a cell, clockwise. North is +y on the grid and +z in the world, east is +x.
namespace MazeDirection {
constexpr int NORTH = 0, EAST = 1, SOUTH = 2, WEST = 3;
constexpr int Opposite(int direction) { return (direction + 2) % 4; }
constexpr int Next(int direction) { return (direction + 1) % 4; }
constexpr int Previous(int direction) { return (direction + 3) % 4; }
}

/// Which cell of the grid.
struct Coordinate {
    int X = 0, Y = 0;

    static constexpr Coordinate One() { return {1, 1}; }
    Coordinate operator+(Coordinate other) const { return {X + other.X, Y + other.Y}; }
    auto operator<=>(const Coordinate&) const = default;
    std::string ToString() const;
    /// The one on that side.
    Coordinate Neighbour(int direction) const;
    DESCRIBE(Coordinate, (), X, Y)
};

}
