#pragma once
#include "engine/physics/PhysicsHooks.h"
#include "framework/kit/objects/Harvest.h"
#include "framework/kit/path/DollyController.h"

namespace Kelvex::Games::RollerCoaster {
using namespace Engine;

/// Something on the track to steer at.
class Target : public Component {
public:
    Ref<Common::HarvestableObject> Harvestable;
    DESCRIBE(Target, (Component), Harvestable)
};

/// Rides behind the seat: what gets there was missed.
class TargetMissDetector : public Component, public ITriggerBegin {
public:
    void RegisterForMiss(Callback<> onMiss) { _onMiss = std::move(onMiss); }
    void OnTriggerBegin(Contact& contact) override;

private:
    Callback<> _onMiss;
    DESCRIBE(TargetMissDetector, (Component))
};

/// Strings targets along the track ahead.
class TargetPlacer : public Component {
public:
    void ScatterTargetsForPeriod(float totalDuration);

private:
    Ref<GamesFramework::Stage::DollyController> _dolly;
    std::vector<Ref<Target>> _targets;
    /// How far from the middle they lie during a period, in track widths. The first one counts.
    std::vector<Curve> _curves;
    /// In seconds: between two, and before the finish.
    float _gap = 0.3f, _endBuffer = 10;
    float _trackWidth = 3;
    DESCRIBE(TargetPlacer, (Component), _dolly, _targets, _curves, _gap, _endBuffer, _trackWidth)
};

}
