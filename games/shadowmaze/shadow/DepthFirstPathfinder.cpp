/*
 * Goes as deep as it can and turns back at dead ends. The path is gathered on the way back from
 * the target, so FindPath adds the start last and turns the list round.
 */
#include "games/shadowmaze/shadow/DepthFirstPathfinder.h"

namespace Kelvex::Games::ShadowMaze {

void DepthFirstPathfinder::FindPath(Coordinate start, Coordinate end, std::vector<Coordinate>& path, const IsDirectionOpen& isDirectionOpen) {
    _visitedNodes.clear();
    if (!Search(start, end, path, isDirectionOpen)) return;
    // For A to C by way of B the list is now C, B, A. If both ends are the same, it holds just
    // that cell.
    path.push_back(start);
    std::ranges::reverse(path);
}

bool DepthFirstPathfinder::Search(Coordinate root, Coordinate target, std::vector<Coordinate>& path, const IsDirectionOpen& isDirectionOpen) {
    if (root == target) return true;
    // Stays marked after a dead end too, so rings of cells cannot trap the search.
    _visitedNodes.insert(root);
    for (int direction = 0; direction < 4; ++direction) {
        if (!isDirectionOpen(root, direction)) continue;
        auto next = root.Neighbour(direction);
        if (_visitedNodes.contains(next) || !Search(next, target, path, isDirectionOpen)) continue;
        path.push_back(next);
        return true;
    }
    return false;
}

REGISTER_TYPE(DepthFirstPathfinder)

}
