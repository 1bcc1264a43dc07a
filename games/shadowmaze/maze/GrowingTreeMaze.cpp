/*
 * Grows a maze over a grid by keeping a frontier of cells that may still have unvisited
 * neighbours. Each Grow either adds one neighbour to the frontier or removes the cell, so Generate
 * comes to an end. On the way it marks dead ends and forks, numbers zones and notes where doors
 * belong.
 */
#include "games/shadowmaze/maze/GrowingTreeMaze.h"

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::ShadowMaze {

using enum Labyrinth::LabyrinthCell::CellType;

int MazeCell::ReturnDirectionTo(const MazeCell& other) const {
    // For cells that share a side just one test holds; across a corner, east and west win.
    if (IsWestOf(other)) return MazeDirection::EAST;
    if (IsEastOf(other)) return MazeDirection::WEST;
    return IsSouthOf(other) ? MazeDirection::NORTH : MazeDirection::SOUTH;
}

bool MazeCell::IsAdjacentTo(const MazeCell& other) const {
    return std::abs(Position.X - other.Position.X) < 2 && std::abs(Position.Y - other.Position.Y) < 2;
}

GrowingTreeMaze::GrowingTreeMaze(int xSize, int ySize) : XSize(xSize), YSize(ySize) {
    // The order must match the index in Cell: with a YSize of 10, (2, 3) is number 23. No cell is
    // added later, so pointers into _cells stay good.
    for (int x = 0; x < xSize; ++x)
        for (int y = 0; y < ySize; ++y) _cells.emplace_back(Coordinate{x, y});
}

std::vector<MazeCell*> GrowingTreeMaze::Flatten() {
    std::vector<MazeCell*> all;
    for (auto& cell : _cells) all.push_back(&cell);
    return all;
}

void GrowingTreeMaze::CarveWall(MazeCell& cell, int direction) {
    cell.Carve(direction);
    Cell(cell.Position.Neighbour(direction)).Carve(MazeDirection::Opposite(direction));
}

void GrowingTreeMaze::Generate(const Selector& selector) {
    MazeCell* first;
    // Rooms are visited already and can't be the start. At least one cell must be unvisited, or
    // this never ends.
    do first = &Cell({Random::Int(0, XSize), Random::Int(0, YSize)});
    while (first->Visited);
    _frontier = {first};
    highestZone = currentZone = 1;
    while (!_frontier.empty()) Grow(*_frontier.at(std::size_t(selector(_frontier))));
}

void GrowingTreeMaze::Grow(MazeCell& cell) {
    cell.Visit();
    auto neighbours = UnvisitedNeighbours(cell);
    if (cell.zone <= 0) cell.zone = currentZone;
    if (neighbours.empty()) {
        // Only the first exhausted cell after some growth is a dead end; those used up on the way
        // back are just dropped.
        if (!std::exchange(returningFromDeadEnd, true)) cell.cellType = End;
        std::erase(_frontier, &cell);
        return;
    }
    auto& next = *GamesFramework::Utils::RandomExtension::RandomItem(neighbours);
    if (returningFromDeadEnd) HandleFork(cell, next, neighbours.size());
    CarveWall(cell, cell.ReturnDirectionTo(next));
    // Visited at once, so that no other frontier cell can reach it a second time.
    next.Visit();
    _frontier.push_back(&next);
}

std::vector<MazeCell*> GrowingTreeMaze::UnvisitedNeighbours(const MazeCell& cell) {
    std::vector<MazeCell*> found;
    for (int direction = 0; direction < 4; ++direction)
        if (auto place = cell.Position.Neighbour(direction); Has(place) && Cell(place).Unvisited()) found.push_back(&Cell(place));
    return found;
}

void GrowingTreeMaze::HandleFork(MazeCell& cell, const MazeCell& neighbour, std::size_t branches) {
    returningFromDeadEnd = false;
    cell.cellType = Fork;
    // The count includes the neighbour about to be opened, so 1 means the last way out of this
    // cell, and that one gets the door.
    if (branches > 1) {
        currentZone = cell.zone;
        return;
    }
    ++highestZone;
    ++currentZone;
    cell.doorDirections.push_back(cell.ReturnDirectionTo(neighbour));
}

}
