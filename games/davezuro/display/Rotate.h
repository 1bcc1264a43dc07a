#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// Turns its object on and on.
class Rotate : public Component {
public:
    void OnFrame() override { Object().Turn(rotation * Time::Step()); }

private:
    /// Degrees a second about each axis.
    Vec3 rotation{0};
    DESCRIBE(Rotate, (Component), rotation)
};

}
