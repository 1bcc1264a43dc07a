#pragma once
#include "core/splines/BezierSpline.h"

namespace Kelvex::Games::BoatRace {
using namespace Engine;

/// Lays out many copies of a thing along the spline beside it, evenly from its start to its end.
class SplineMassPlacer : public Component {
public:
    void OnCreated() override;
    void Place();

private:
    Ref<SceneObject> toPlace;
    int quantity = 0;
    /// How far each may lie off the spline, along the world's axes: the same each time for the same seed.
    Vec3 randomness{0};
    int seed = 0;
    bool SpawnOnAwake = false;
    DESCRIBE(SplineMassPlacer, (Component), toPlace, quantity, randomness, seed, SpawnOnAwake, Place)
};

}
