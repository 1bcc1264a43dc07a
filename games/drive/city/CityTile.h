#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Drive {
using namespace Engine;

/// A square of the city. Now and then something stands beside its road: a bench, a kiosk.
class CityTile : public Component {
public:
    /// In metres.
    static constexpr float SIZE = 30;

    void OnStarted() override;

private:
    void Furnish();

    float _furnishingProbability = 0;
    /// Each has its own slot, the one with the same number.
    std::vector<Ref<SceneObject>> furniture, slots;
    DESCRIBE(CityTile, (Component), _furnishingProbability, furniture, slots)
};

/// A tile that cars drive on.
class CityRoad : public CityTile {
public:
    bool IsIntersection = false;
    /// How many curves a lane has up to here.
    int CurveIndex = 0;

    Vec3 Position() const { return Object().Position(); }
    DESCRIBE(CityRoad, (CityTile), IsIntersection)
};

}
