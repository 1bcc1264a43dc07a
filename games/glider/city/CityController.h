#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "framework/kit/buildings/BuildingBuilder.h"
#include "games/glider/city/Pathfinder.h"

namespace Kelvex::Games::Glider {

class RingController;

/// The roof of a target.
class BuildingTargetRoofObject : public KelvexGameObject {
public:
    std::shared_ptr<Glider::TargetBuildingTile> TargetBuildingTile;
    DESCRIBE(BuildingTargetRoofObject, (KelvexGameObject))
};

/// One with a trigger: whoever is inside has reached it.
class BuildingMultiTargetRoofObject : public BuildingTargetRoofObject {
    DESCRIBE(BuildingMultiTargetRoofObject, (BuildingTargetRoofObject))
};

/// Builds a new city at the start of each game.
class CityController : public Component {
public:
    /// All others may rely on the city.
    static constexpr int order = -10;

    const City* TheCity() const { return _planner.TheCity(); }
    const Pathfinder& Paths() const { return _pathfinder; }
    /// Marks the next target; nothing happens without one of that number.
    void MoveTargetRoofTo(int sequence);
    void OnStarted() override;

private:
    void LayStreets();
    void PlaceRoof(const BuildingTile& building, SceneObject& roof, bool skipBaseRoof);
    void PlaceTargetRoof(const std::shared_ptr<TargetBuildingTile>& target, bool skipBaseRoof);
    void PlaceNotTargetRoof(const BuildingTile& building);

    Ref<Drive::BuildingBuilder> _buildingBuilder;
    Ref<RingController> _ringController;
    /// The storey below each roof.
    Ref<SceneObject> _roofBaseTemplate;
    std::vector<Ref<SceneObject>> _roofTemplates;
    Ref<BuildingMultiTargetRoofObject> _multiTargetRoofTemplate;
    Ref<SceneObject> _straightRoadTemplate, _intersectionRoadTemplate;

    CityPlanner _planner;
    Pathfinder _pathfinder{_planner};
    std::map<const BuildingTile*, Ref<SceneObject>> _roofs;
    DESCRIBE(CityController, (Component), _buildingBuilder, _ringController, _roofBaseTemplate, _roofTemplates, _multiTargetRoofTemplate,
             _straightRoadTemplate, _intersectionRoadTemplate)
};

}
