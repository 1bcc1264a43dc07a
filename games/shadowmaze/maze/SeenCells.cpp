#include "games/shadowmaze/maze/SeenCells.h"

#include "engine/object/World.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"

namespace Kelvex::Games::ShadowMaze {

namespace {

/// Above 0 when the second direction lies to the right of the first.
float ToTheRight(Vec2 from, Vec2 to) { return from.y * to.x - from.x * to.y; }

/// The ends of an open side, in cells: the left and the right one for who looks out there. `beyond` moves it outwards.
std::pair<Vec2, Vec2> EndsOf(Coordinate cell, int side, float beyond) {
    constexpr Vec2 ways[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    Vec2 out = ways[side], right = ways[MazeDirection::Next(side)];
    Vec2 middle = Vec2(cell.X, cell.Y) + out * (.5f + beyond);
    return {middle - right * .5f, middle + right * .5f};
}

}

void SeenCells::OnStarted() {
    for (auto& group : World::Now().FindAll<DrawGroup>())
        if (auto* cell = _maze->GetMazeCell(group->Object().Position())) {
            _groups[cell].push_back(group);
            group->SetShown(false);
        }
}

void SeenCells::OnLateFrame() {
    Vec3 eye = _camera->Object().Position();
    auto* cell = _maze->GetMazeCell(eye);
    if (!cell) return;
    auto before = std::exchange(_seen, {});
    Vec3 place = _maze->Object().PointToLocal(eye) / _maze->CellSize();
    LookAround(*cell, {place.x, place.z});
    auto show = [this](const MazeCell* at, bool shown) {
        for (auto& group : _groups[at]) group->SetShown(shown);
    };
    for (auto* at : before)
        if (!_seen.contains(at)) show(at, false);
    for (auto* at : _seen) show(at, true);
}

void SeenCells::LookAround(const MazeCell& cell, Vec2 eye) {
    _seen.insert(&cell);
    for (int side = 0; side < 4; ++side) {
        if (cell.HasWall(side)) continue;
        // Who stands between two cells still looks out of one of them.
        auto [left, right] = EndsOf(cell.Position, side, .02f);
        LookThrough(*_maze->GetMazeCell(cell.Position.Neighbour(side)), {eye, left - eye, right - eye}, MazeDirection::Opposite(side));
    }
}

void SeenCells::LookThrough(const MazeCell& cell, const View& view, int cameFrom) {
    _seen.insert(&cell);
    for (int side = 0; side < 4; ++side) {
        if (side == cameFrom || cell.HasWall(side)) continue;
        auto [left, right] = EndsOf(cell.Position, side, 0);
        View narrower{view.eye, left - view.eye, right - view.eye};
        if (ToTheRight(narrower.left, view.left) > 0) narrower.left = view.left;
        if (ToTheRight(view.right, narrower.right) > 0) narrower.right = view.right;
        if (ToTheRight(narrower.left, narrower.right) > 0)
            LookThrough(*_maze->GetMazeCell(cell.Position.Neighbour(side)), narrower, MazeDirection::Opposite(side));
    }
}

REGISTER_TYPE(SeenCells)

}
