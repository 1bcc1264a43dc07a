/*
 * Names grid cells and finds their neighbours: the one north of (2, 3) is (2, 4). Neighbour
 * doesn't know the grid's size, so its answer may lie outside.
 */
#include "games/shadowmaze/maze/Coordinate.h"

#include "engine/log/Log.h"

namespace Kelvex::Games::ShadowMaze {

std::string Coordinate::ToString() const { return "(" + std::to_string(X) + ", " + std::to_string(Y) + ")"; }

Coordinate Coordinate::Neighbour(int direction) const {
    switch (direction) {
        case MazeDirection::NORTH: return {X, Y + 1};
        case MazeDirection::EAST: return {X + 1, Y};
        case MazeDirection::SOUTH: return {X, Y - 1};
        case MazeDirection::WEST: return {X - 1, Y};
    }
    // An unknown direction is logged and gives back the same cell.
    Log::Error(std::to_string(direction) + " is not a direction!");
    return *this;
}

REGISTER_TYPE(Coordinate)

}
