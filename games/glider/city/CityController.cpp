/*
 * Turns the plan into objects in the scene when it starts: first the buildings with their roofs,
 * then the streets, and the ring tracks last. The roofs are remembered by building, so that
 * MoveTargetRoofTo can later exchange one for a target roof. Pieces are passed through DrawAsOne
 * as they are made, except the target roofs.
 */
#include "games/glider/city/CityController.h"

#include "core/collections/RandomExtension.h"
#include "engine/maths/Rotation.h"
#include "framework/kit/buildings/DrawAsOne.h"
#include "games/glider/rings/RingController.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(BuildingTargetRoofObject)
REGISTER_TYPE(BuildingMultiTargetRoofObject)
REGISTER_TYPE(CityController)

void CityController::OnStarted() {
    _planner.CreateCity();
    auto& city = *TheCity();
    auto build = [&](const BuildingTile& plot, int height, bool withRoof) {
        Drive::DrawAsOne(_buildingBuilder->Build(plot.At(0), float(height), withRoof));
    };
    for (auto& building : city.NotTargetBuildings) build(*building, building->Height(), true);
    for (auto& [sequence, target] : city.TargetBuildings) {
        // A target without height gets no building and no roof here; MoveTargetRoofTo can lay its
        // roof later.
        if (target->Height() <= 0) continue;
        // Leaves out the height of the roof, because PlaceRoof fills that part with a base.
        build(*target, target->Height() - BuildingTile::ROOF_HEIGHT, false);
        // Only the first two targets to fly to have their target roof from the start; the others
        // look like ordinary buildings until MoveTargetRoofTo.
        if (sequence == City::STARTING_BUILDING_INDEX || sequence == City::STARTING_BUILDING_INDEX + 1) PlaceTargetRoof(target, false);
        else PlaceNotTargetRoof(*target);
    }
    LayStreets();
    _ringController->CreateAllRingTracks();
}

void CityController::LayStreets() {
    // The first piece of each kind is the model of all others.
    std::map<RoadType, Ref<SceneObject>> models;
    for (auto& road : TheCity()->AllRoads) {
        auto& model = models[road->Type];
        auto& original = model ? *model : *(road->Type == RoadType::Intersection ? _intersectionRoadTemplate : _straightRoadTemplate);
        auto& piece = Copy(original, road->At(0), FromEuler(road->Orientation), &Object());
        // A copy of the model is already joined, so only the first piece of a kind goes on to
        // DrawAsOne.
        if (model) continue;
        Drive::DrawAsOne(piece);
        model = piece;
    }
}

void CityController::PlaceRoof(const BuildingTile& building, SceneObject& roof, bool skipBaseRoof) {
    if (!skipBaseRoof)
        Drive::DrawAsOne(Copy(*_roofBaseTemplate, building.At(float(building.Height() - BuildingTile::ROOF_HEIGHT)), Quat(1, 0, 0, 0), &Object()));
    roof.SetPosition(building.At(float(building.Height())));
    // Replaces the entry of an earlier roof but doesn't destroy that roof; MoveTargetRoofTo does
    // so beforehand.
    _roofs[&building] = roof;
}

void CityController::PlaceTargetRoof(const std::shared_ptr<TargetBuildingTile>& target, bool skipBaseRoof) {
    auto& roof = Copy(_multiTargetRoofTemplate, &Object());
    roof.TargetBuildingTile = target;
    PlaceRoof(*target, roof.Object(), skipBaseRoof);
}

void CityController::PlaceNotTargetRoof(const BuildingTile& building) {
    auto& roof = Copy(*GamesFramework::Utils::RandomExtension::RandomItem(_roofTemplates), &Object());
    Drive::DrawAsOne(roof);
    PlaceRoof(building, roof, false);
    // Whole quarter turns give variety and keep the roof in line with the walls.
    roof.TurnInWorld({0, 90 * float(Random::Int(0, BuildingTile::SIDES)), 0});
}

void CityController::MoveTargetRoofTo(int sequence) {
    auto found = TheCity()->TargetBuildings.find(sequence);
    // An unknown sequence changes nothing, so asking for the one after the last target does no
    // harm.
    if (found == TheCity()->TargetBuildings.end()) return;
    // Its base stays.
    auto old = _roofs.find(found->second.get());
    bool hasBase = old != _roofs.end();
    if (hasBase) Destroy(old->second);
    // A base is laid only for a building that has height but had no roof yet. At height 0 the roof
    // lies directly on the street.
    PlaceTargetRoof(found->second, hasBase || found->second->Height() == 0);
}

}
