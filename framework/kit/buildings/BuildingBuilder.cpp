/*
 * Puts up random buildings from copied parts. The builder copies one floor as the plot and, if
 * that can carry something, copies a style below it, which then stacks its own ground floor,
 * storeys and roof. Parts are placed in the building's local space, so they turn and move with the
 * plot.
 */
#include "framework/kit/buildings/BuildingBuilder.h"

#include "core/collections/RandomExtension.h"
#include "engine/log/Log.h"
#include "engine/maths/Rotation.h"

namespace Kelvex::Games::Drive {

REGISTER_TYPE(BuildingPart)
REGISTER_TYPE(Building)
REGISTER_TYPE(BuildingBuilder)

using GamesFramework::Utils::RandomExtension::RandomItem;

void Building::Place(const BuildingPart& from, float height) {
    auto& piece = Copy(from.Object(), &Object());
    piece.SetLocalPosition({0, height, 0});
    piece.SetLocalRotation(FromEuler({0, RandomItem(from.Rotations), 0}));
}

// The roof's height is reserved first, and a storey is added while its foot is below the limit, so
// the last one may overshoot. With a limit of 20, ground floor and roof of 4 and storeys of 5,
// storeys stand at 4, 9 and 14 and the roof at 19, ending at 23.
void Building::Build(float maximumHeight, bool includeTopFloor) {
    auto ground = RandomItem(GroundFloors);
    Place(*ground, 0);
    if (!ground->Stackable) return;
    float height = ground->Height;
    auto middle = RandomItem(MiddleFloors), top = RandomItem(TopFloors);
    includeTopFloor = includeTopFloor && top;
    if (includeTopFloor) maximumHeight -= top->Height;
    // Without a height above 0 the loop below would never reach the limit.
    if (middle && middle->Height <= 0) {
        Log::Error("[Building] " + middle->Object().Name() + " has no height and can't be stacked");
        middle = nullptr;
    }
    for (; middle && height < maximumHeight; height += middle->Height) Place(*middle, height);
    if (includeTopFloor) Place(*top, height);
}

SceneObject& BuildingBuilder::Build(Vec3 origin) {
    return Build(origin, Random::Float(MinimumHeight, MaximumHeight), true);
}

SceneObject& BuildingBuilder::Build(Vec3 origin, float maximumHeight, bool includeRoof) {
    auto style = RandomItem(Buildings);
    auto floor = RandomItem(Floors);
    auto turn = Object().Rotation();
    auto& plot = Copy(floor->Object(), origin, turn);
    if (floor->Stackable) Copy(style, origin, turn, &plot).Build(maximumHeight, includeRoof);
    return plot;
}

void BuildingBuilder::OnStarted() {
    if (_buildOnStart) Build(Object().Position());
}

}
