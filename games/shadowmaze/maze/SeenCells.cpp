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
    for (auto& group : World::Now().FindAll<DrawGroup>()) {
        auto* cell = _maze->GetMazeCell(group->Object().Position());
        if (!cell) continue;
        group->SetShown(false);
        (group->Object().Find<Doorway>() ? _doors : _groups[cell]).push_back(group);
    }
}

void SeenCells::OnLateFrame() {
    Vec3 eye = _camera->Object().Position();
    auto* cell = _maze->GetMazeCell(eye);
    if (!cell) return;
    auto before = std::exchange(_seen, {});
    Vec3 place = _maze->Object().PointToLocal(eye) / _maze->CellSize();
    LookAround(*cell, {place.x, place.z});
    for (auto* at : before)
        if (!_seen.contains(at))
            for (auto& group : _groups[at]) group->SetShown(false);
    for (auto* at : _seen)
        for (auto& group : _groups[at]) group->SetShown(FacesInwards(group->Object(), eye));
    ShowDoors(eye);
}

/// Walls, and what hangs on them, are seen from within their cell only. The cell itself is there anyway.
bool SeenCells::FacesInwards(const SceneObject& thing, Vec3 eye) const {
    if (thing.Parent() == &_maze->Object()) return true;
    return glm::dot(eye - thing.Position(), thing.Forward()) < _maze->CellSize() / 2;
}

/// A door stands in one cell and closes it towards another one.
void SeenCells::ShowDoors(Vec3 eye) {
    for (auto& door : _doors) {
        Vec3 place = door->Object().Position(), behind = place + door->Object().Forward() * _maze->CellSize();
        bool isSeen = _seen.contains(_maze->GetMazeCell(place)) || _seen.contains(_maze->GetMazeCell(behind));
        door->SetShown(isSeen || glm::distance(eye, (place + behind) * .5f) < _nearDoors);
    }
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
