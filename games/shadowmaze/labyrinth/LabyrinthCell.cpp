/*
 * Dresses one cell in three steps that depend on each other. Walls and doorways are registered
 * first, then the detectors decide which corners get a piece, and Decorate at last paints what the
 * first two steps recorded and scatters small things on the floor. A corner printed after Decorate
 * would keep the colours of its template.
 */
#include "games/shadowmaze/labyrinth/LabyrinthCell.h"

#include "core/collections/RandomExtension.h"
#include "engine/maths/Rotation.h"

namespace Kelvex::Games::Labyrinth {

using GamesFramework::Utils::RandomExtension::RandomItem;

namespace {

/// The first thing that is drawn there takes it.
void Paint(const SceneObject& object, const AssetRef<Material>& material) {
    if (auto renderer = object.FindBelow<MeshRenderer>()) renderer->materials = {material};
}

bool IsWallAt(Vec3 place) {
    std::array<Hit, 32> found;
    int count = Solid::InBox(place, LabyrinthCell::HalfExtents * 2.0f, {1, 0, 0, 0}, found);
    // Looks only at the entries that were filled; the rest of the array holds no hits.
    return std::any_of(found.begin(), found.begin() + count, [](const Hit& hit) { return hit.Object().Tag() == "Wall"; });
}

}

void LabyrinthCell::AddWall(Direction direction, const Ref<SceneObject>& wall) {
    // Nulls are dropped here because Decorate uses the entries without checking them.
    if (wall) wallsDictionary[direction] = wall;
}
void LabyrinthCell::AddDoorway(Direction direction, const Ref<Doorway>& doorway) {
    if (doorway) doorwaysDictionary[direction] = doorway;
}

void LabyrinthCell::DetectWallsAndPrintCorners(bool isInRoom) {
    if (isInRoom) return;
    // The detectors must be listed north, east, south, west, as the results are unpacked in that
    // order. With fewer than four, at() throws.
    for (std::size_t side = 0; side < 4; ++side) walls_detected[side] = IsWallAt(wall_detectors.at(side)->Position());
    auto [north, east, south, west] = walls_detected;
    // A corner needs both its sides open. With walls only in the south and west, just the
    // north-east gets a piece; with no walls, all four do.
    if (!north && !east) PrintCorner(Corner::NORTH_EAST);
    if (!east && !south) PrintCorner(Corner::SOUTH_EAST);
    if (!south && !west) PrintCorner(Corner::SOUTH_WEST);
    if (!west && !north) PrintCorner(Corner::NORTH_WEST);
}

void LabyrinthCell::PrintCorner(Corner corner) {
    auto& place = corner == Corner::NORTH_EAST   ? corner_north_east
                  : corner == Corner::NORTH_WEST ? corner_north_west
                  : corner == Corner::SOUTH_EAST ? corner_south_east
                                                 : corner_south_west;
    // The place is remembered rather than the copy; Paint later looks for something drawn below
    // it.
    activeCorners.push_back(place);
    Copy(*singleCornerPiece, place.Get());
}

void LabyrinthCell::Decorate(bool isInEndRoom, const BiomeSet* biomeSet) {
    auto manager = LabyrinthBiomeManager::Instance();
    if (!manager) return;
    // A set passed in wins over the cell's own season, but without a manager neither is used.
    if (!biomeSet) biomeSet = manager->GetBiomeSet(biomeType);
    if (!biomeSet) return;
    if (biomeSet->groundMaterial) floorMeshRenderer->materials = {biomeSet->groundMaterial};
    if (biomeSet->wallMaterial) {
        for (auto& [direction, wall] : wallsDictionary) Paint(*wall, biomeSet->wallMaterial);
        for (auto& [direction, doorway] : doorwaysDictionary) doorway->Decorate(biomeSet->wallMaterial);
    }
    if (biomeSet->cornerPieceMaterial)
        for (auto& corner : activeCorners) Paint(*corner, biomeSet->cornerPieceMaterial);
    if (!isInEndRoom) ScatterFloorDecorations(*biomeSet);
}

void LabyrinthCell::ScatterFloorDecorations(const BiomeSet& biomeSet) {
    if (biomeSet.floorDecorationTemplates.empty()) return;
    // Half the size of the mesh's box, in the mesh's own space; PointToWorld below brings in where
    // the floor stands and how it is turned.
    Vec3 reach = floorDecorationMeshFilter->DrawnMesh()->Box().size * .5f;
    int count = Random::Int(biomeSet.minFloorDecorations, biomeSet.maxFloorDecorations);
    for (int i = 0; i < count; ++i) {
        auto thing = RandomItem(biomeSet.floorDecorationTemplates);
        Vec3 place(Random::Float(-reach.x, reach.x), Random::Float(-reach.y, reach.y), Random::Float(-reach.z, reach.z));
        auto& copy = Copy(*thing, floorDecorationMeshFilter->Object().PointToWorld(place),
                          FromEuler({0, float(Random::Int(0, 359)), 0}), floorDecorationParent.Get());
        copy.SetLocalScale(copy.LocalScale() * Random::Float(.8f, 1.1f));
    }
}

REGISTER_TYPE(LabyrinthCell)

}
