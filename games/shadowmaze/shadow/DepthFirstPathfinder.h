#pragma once
#include <functional>
#include <set>

#include "games/shadowmaze/maze/Coordinate.h"

namespace Kelvex::Games::ShadowMaze {

/// Finds a way from cell to cell: the first that it comes upon, which in a maze is mostly the only one.
class DepthFirstPathfinder : public Component {
public:
    using IsDirectionOpen = std::function<bool(Coordinate cell, int direction)>;
    /// Fills an empty list with all cells on the way, both ends included; it stays empty when there is none.
    void FindPath(Coordinate start, Coordinate end, std::vector<Coordinate>& path, const IsDirectionOpen& isDirectionOpen);

private:
    bool Search(Coordinate root, Coordinate target, std::vector<Coordinate>& path, const IsDirectionOpen& isDirectionOpen);

    std::set<Coordinate> _visitedNodes;
    DESCRIBE(DepthFirstPathfinder, (Component))
};

}
