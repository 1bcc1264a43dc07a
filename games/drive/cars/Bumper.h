#pragma once
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"

namespace Kelvex::Games::Drive {
using namespace Engine;

/// A zone beside or before a car that notices other cars.
class Bumper : public Component, public ITriggerBegin, public ITriggerEnd {
public:
    static constexpr const char* COLLISION_TAG = "Drive - Car";

    bool IsOccupied() const { return !_inside.empty(); }

    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;
    void OnFrame() override;
    void OnDisabled() override { _inside.clear(); }

private:
    std::vector<Ref<Collider>> _inside;
    DESCRIBE(Bumper, (Component))
};

}
