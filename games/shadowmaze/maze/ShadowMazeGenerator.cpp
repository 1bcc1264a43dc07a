/*
 * Plans the maze and translates between its cells and the world. Generate makes a fresh grid,
 * carves the start and end rooms, lets the ways grow around them and only then opens one side of
 * each room. The lookups below work on that grid and answer with null or closed for places outside
 * it or before it exists.
 */
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"

#include "core/collections/RandomExtension.h"
#include "engine/scenes/Scenes.h"

namespace Kelvex::Games::ShadowMaze {

using namespace MazeDirection;
using GamesFramework::Utils::RandomExtension::RandomItem;

bool ShadowMazeGenerator::IsLabyrinth() { return Scenes::ActiveName() == "labyrinth"; }

std::string ShadowMazeGenerator::FindFault() const {
    auto isInside = [this](Coordinate place) { return place.X >= 0 && place.Y >= 0 && place.X < _xSize && place.Y < _ySize; };
    bool differ = false;
    // Both corners of each room must be in the grid, and so must the cells behind its two doors. A
    // room at (0, 0) fails, because its south door would lead to (0, -1).
    for (auto place : _roomLocations) {
        differ |= place != _roomLocations[0];
        if (!isInside(place) || !isInside(place + Coordinate{_roomSize - 1, _roomSize - 1}))
            return "the room at " + place.ToString() + " is not inside the maze";
        if (!isInside((place + Coordinate::One()).Neighbour(NORTH)) || !isInside(place.Neighbour(SOUTH)))
            return "the room at " + place.ToString() + " needs a cell before its north and its south door";
    }
    return differ ? "" : "a maze needs two different places for rooms, one to start in and one to get out of";
}

// Thinking it up

void ShadowMazeGenerator::GenerateSelectingNewest() {
    Generate([](auto& frontier) { return int(frontier.size()) - 1; });
}
void ShadowMazeGenerator::GenerateSelectingOldest() {
    // Stays with one cell until its neighbours are used up, which gives many short branches.
    Generate([](auto&) { return 0; });
}
void ShadowMazeGenerator::GenerateSelectingRandom() {
    Generate([](auto& frontier) { return Random::Int(0, int(frontier.size())); });
}

void ShadowMazeGenerator::Generate(const GrowingTreeMaze::Selector& selector) {
    // The old grid goes away here, and with it all MazeCell pointers taken from it.
    _maze = std::make_unique<GrowingTreeMaze>(_xSize, _ySize);
    CarveSpecialRooms();
    _maze->Generate(selector);
    OpenSpecialRooms();
}

void ShadowMazeGenerator::CarveSpecialRooms() {
    if (_roomLocations.size() <= 1) return;
    StartRoom = RandomItem(_roomLocations);
    // Needs two different places in the list, or it never ends; FindFault checks for that.
    do EndRoom = RandomItem(_roomLocations);
    while (EndRoom == StartRoom);
    CarveRoom(StartRoom, &MazeCell::IsInStartRoom);
    CarveRoom(EndRoom, &MazeCell::IsInEndRoom);
}

/// Open inside, walled all round; no way grows through it.
void ShadowMazeGenerator::CarveRoom(Coordinate origin, bool MazeCell::* isInRoom) {
    for (int x = 0; x < _roomSize; ++x)
        for (int y = 0; y < _roomSize; ++y) {
            auto& cell = _maze->Cell(origin + Coordinate{x, y});
            cell.*isInRoom = true;
            cell.Visit();
            // Each cell opens only its own half, and its neighbour in the room opens the other. In
            // a room of size 2, (0, 0) opens east and north, (1, 0) west and north.
            if (x > 0) cell.Carve(WEST);
            if (x < _roomSize - 1) cell.Carve(EAST);
            if (y > 0) cell.Carve(SOUTH);
            if (y < _roomSize - 1) cell.Carve(NORTH);
        }
}

void ShadowMazeGenerator::OpenSpecialRooms() {
    // Growth never enters visited cells, so these two openings are what joins the rooms to the
    // maze.
    _maze->CarveWall(_maze->Cell(StartRoom + Coordinate::One()), NORTH);
    _maze->CarveWall(_maze->Cell(EndRoom), SOUTH);
    if (_startRoom) _startRoom->SetPosition(GetWorldPosition(StartRoom));
    if (_exitRoom) _exitRoom->SetPosition(GetWorldPosition(EndRoom));
}

// Where things are

MazeCell* ShadowMazeGenerator::GetMazeCell(int x, int y) const {
    return _maze && _maze->Has({x, y}) ? &_maze->Cell({x, y}) : nullptr;
}

MazeCell* ShadowMazeGenerator::GetMazeCell(Vec3 worldPosition) const {
    // Cells are centred on multiples of their size, hence the half. With a size of 4, a local x of
    // 5 gives 1.75 and so cell 1. Rounding down keeps -3 in cell -1, outside, where cutting off
    // the fraction would give 0.
    Vec3 cell = glm::floor(Object().PointToLocal(worldPosition) / _cellSize + .5f);
    return GetMazeCell(int(cell.x), int(cell.z));
}

Vec3 ShadowMazeGenerator::GetWorldPosition(int x, int y) const {
    return Object().PointToWorld({float(x) * _cellSize, 0, float(y) * _cellSize});
}

Vec2 ShadowMazeGenerator::GetRelativePosition(Vec3 worldPosition) const {
    // The half moves the origin to the grid's outer corner, so the result runs from 0 to 1 across
    // the maze. It isn't clamped for places outside.
    Vec3 cells = Object().PointToLocal(worldPosition) / _cellSize + .5f;
    return {cells.x / float(_xSize), cells.z / float(_ySize)};
}

bool ShadowMazeGenerator::IsOpen(Coordinate place, int direction) const {
    auto* cell = GetMazeCell(place);
    // Outside the grid counts as closed, which keeps a path search inside. Doors aren't looked at.
    return cell && !cell->HasWall(direction);
}

Ref<Doorway> ShadowMazeGenerator::GetDoor(Coordinate place, int direction) const {
    // The grid is asked first, so that the index into _doors is only worked out for a cell that
    // exists.
    return GetMazeCell(place) ? _doors[std::size_t(place.X * _ySize + place.Y)].at(std::size_t(direction)) : nullptr;
}

}
