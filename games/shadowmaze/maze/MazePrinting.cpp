/*
 * Builds the generated maze in the world. Print first sets the doors of the two rooms, then copies
 * each cell with its walls and perhaps a door at a junction; in the labyrinth it then adds
 * corners, decoration, skybox and winter changes. The maze must have been generated before, and
 * the order matters: walls are counted together with the doors that already stand, and decoration
 * needs the printed cells.
 */
#include "core/collections/RandomExtension.h"
#include "core/dates/DateTimeUtil.h"
#include "engine/maths/Rotation.h"
#include "engine/object/World.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"

namespace Kelvex::Games::ShadowMaze {

using namespace MazeDirection;
using Labyrinth::LabyrinthBiomeManager, Labyrinth::LabyrinthCell, Labyrinth::LabyrinthWinterInvoker;

namespace {

Labyrinth::BiomeType ReturnBiomeTypeBasedOnSeason() {
    using GamesFramework::Utils::Season;
    switch (GamesFramework::Utils::SeasonChecker::ReturnCurrentSeason()) {
        case Season::Spring: return Labyrinth::BiomeType::Spring;
        case Season::Autumn: return Labyrinth::BiomeType::Autumn;
        case Season::Winter: return Labyrinth::BiomeType::Winter;
        default: return Labyrinth::BiomeType::Summer;
    }
}

}

void ShadowMazeGenerator::Print() {
    auto cells = _maze->Flatten();
    // These are the two sides that OpenSpecialRooms opened. Their doors come before the cells,
    // because PrintCell looks them up.
    PrintDoor(StartRoom + Coordinate::One(), NORTH);
    PrintDoor(EndRoom, SOUTH);
    // Must be set before the cells are printed, since each one is given it.
    BiomeType = ReturnBiomeTypeBasedOnSeason();
    auto biomes = LabyrinthBiomeManager::Instance();
    auto* biomeSet = biomes ? biomes->GetBiomeSet(BiomeType) : nullptr;
    for (auto* cell : cells) PrintCell(*cell);
    if (!IsLabyrinth()) return;
    PrintLabyrinthCornersAndDecorate(cells, biomeSet);
    if (biomeSet && biomeSet->skybox) biomeSet->skybox->SetActive(true);
    InvokeLabyrinthWinterInvokers(BiomeType == Labyrinth::BiomeType::Winter);
}

void ShadowMazeGenerator::PrintCell(MazeCell& cell) {
    auto& object = Copy(*_cellTemplate, GetWorldPosition(cell.Position), {1, 0, 0, 0}, &Object());
    object.SetName(cell.Position.ToString());
    cell.LabyrinthCell = object.FindBelow<LabyrinthCell>();
    if (cell.LabyrinthCell) {
        cell.LabyrinthCell->zone = cell.zone;
        cell.LabyrinthCell->cellType = cell.cellType;
        cell.LabyrinthCell->SetBiome(BiomeType);
        if (cell.IsAtCoordinate(StartRoom + Coordinate::One()))
            cell.LabyrinthCell->AddDoorway(LabyrinthCell::Direction::NORTH, GetDoor(cell.Position, NORTH));
        else if (cell.IsAtCoordinate(EndRoom))
            cell.LabyrinthCell->AddDoorway(LabyrinthCell::Direction::SOUTH, GetDoor(cell.Position, SOUTH));
    }
    // At most one closed side leaves three or four ways, a junction. One wall and one door make 2,
    // so no second door is added there.
    if (PrintWalls(cell, object) <= 1) PrintDoorAtJunction(cell);
}

/// Doors count too.
int ShadowMazeGenerator::PrintWalls(const MazeCell& cell, SceneObject& object) {
    int count = 0;
    for (int side = 0; side < 4; ++side) {
        // A neighbour printed earlier may have put a door on this side, as PrintDoor enters it for
        // both cells.
        if (GetDoor(cell.Position, side)) ++count;
        if (!cell.HasWall(side)) continue;
        ++count;
        auto& pattern = *_wallTemplates.at(std::size_t(side));
        // The template's own position serves as the offset from the middle of the cell.
        auto& wall = Copy(pattern, GetWorldPosition(cell.Position) + pattern.Position(), pattern.Rotation(), &object);
        wall.SetName(std::to_string(side));
        if (cell.LabyrinthCell) cell.LabyrinthCell->AddWall(LabyrinthCell::Direction(side), wall);
    }
    return count;
}

void ShadowMazeGenerator::PrintDoorAtJunction(MazeCell& cell) {
    if (!cell.LabyrinthCell) {
        int side;
        // The draw ends because PrintCell comes here only with three or more sides free of walls
        // and doors.
        do side = Random::Int(0, 4);
        while (cell.HasWall(side) || GetDoor(cell.Position, side));
        PrintDoor(cell.Position, side);
    } else if (!cell.doorDirections.empty()) {
        // The direction was noted by HandleFork, on the last branch of a fork.
        int side = cell.doorDirections.front();
        cell.LabyrinthCell->AddDoorway(LabyrinthCell::Direction(side), PrintDoor(cell.Position, side));
        cell.doorDirections.erase(cell.doorDirections.begin());
    }
}

Ref<Doorway> ShadowMazeGenerator::PrintDoor(Coordinate place, int direction) {
    auto behind = place.Neighbour(direction);
    // A door belongs to two cells: the one east of (2, 3) is also the one west of (3, 3). If
    // either side has it, nothing is built and the result is empty.
    if (GetDoor(place, direction) || GetDoor(behind, Opposite(direction))) return {};
    // Directions count clockwise from north, so EAST, 1, turns it by 90 degrees.
    Quat turn = FromEuler({0, 90 * float(direction), 0});
    auto& door = Copy(_doorTemplate, GetWorldPosition(place) + _doorTemplate->Object().Position(), turn, &Object());
    door.SetIsEndDoor(place == EndRoom);
    door.Object().SetName(place.ToString() + " " + std::to_string(direction));
    DoorSlot(place, direction) = door;
    DoorSlot(behind, Opposite(direction)) = door;
    return door;
}

void ShadowMazeGenerator::PrintLabyrinthCornersAndDecorate(const std::vector<MazeCell*>& cells, const Labyrinth::BiomeSet* biomeSet) {
    for (auto* cell : cells) {
        if (!cell->LabyrinthCell) continue;
        cell->LabyrinthCell->DetectWallsAndPrintCorners(cell->IsInRoom());
        cell->LabyrinthCell->Decorate(cell->IsInEndRoom, biomeSet);
        // The component has done its work here; nothing may use the cell's LabyrinthCell
        // afterwards.
        cell->LabyrinthCell->Destroy();
    }
}

void ShadowMazeGenerator::InvokeLabyrinthWinterInvokers(bool isWinter) {
    // This comes last in Print, so invokers that were copied in with the cells can be found as
    // well. Each is told once and then removed.
    for (auto& invoker : World::Now().FindAll<LabyrinthWinterInvoker>()) {
        isWinter ? invoker->OnIsBiome() : invoker->OnIsNotBiome();
        invoker->Destroy();
    }
}

REGISTER_TYPE(ShadowMazeGenerator)

}
