#pragma once
#include "engine/describe/IChecked.h"
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Drive {
using namespace Engine;

/// One piece of a building.
class BuildingPart : public Component, public IChecked {
public:
    float Height = 4;
    /// Whether something may stand on it.
    bool Stackable = true;
    /// The ways that it may be turned, in degrees; not at all without any.
    std::vector<float> Rotations;

    std::string FindFault() const override { return Height > 0 ? "" : "what is stacked needs a Height above 0"; }
    DESCRIBE(BuildingPart, (Component), Height, Stackable, Rotations)
};

/// A style of building: a ground floor, one kind of storey as often as it fits, and a roof.
class Building : public Component {
public:
    std::vector<Ref<BuildingPart>> GroundFloors, MiddleFloors, TopFloors;
    void Build(float maximumHeight, bool includeTopFloor);

private:
    void Place(const BuildingPart& from, float height);
    DESCRIBE(Building, (Component), GroundFloors, MiddleFloors, TopFloors)
};

/// Puts buildings of many looks where a game wants them:
///
///     - {name: Builder, BuildingBuilder: {Floors: [Yard, Garden], Buildings: [Shop, Tower], MinimumHeight: 8, MaximumHeight: 30}}
///
///     DrawAsOne(_builder->Build(corner));              // quicker, for all that stands still
class BuildingBuilder : public Component {
public:
    static constexpr float STOREY_BASE_HEIGHT = 20;
    float MinimumHeight = 10, MaximumHeight = 40;
    /// What they stand on.
    std::vector<Ref<BuildingPart>> Floors;
    std::vector<Ref<Building>> Buildings;

    SceneObject& Build(Vec3 origin);
    SceneObject& Build(Vec3 origin, float maximumHeight, bool includeRoof);
    void OnStarted() override;

private:
    bool _buildOnStart = false;
    DESCRIBE(BuildingBuilder, (Component), MinimumHeight, MaximumHeight, Floors, Buildings, _buildOnStart)
};

}
