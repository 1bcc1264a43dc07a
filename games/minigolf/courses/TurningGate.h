#pragma once
#include "engine/physics/Body.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// Turns for ever and pushes what is in its way: the sails of a mill. Its body is one that is moved.
class TurningGate : public Component {
public:
    void OnFixedStep() override;

private:
    /// Degrees a second about its own axes.
    Vec3 speed{0, 0, 40};
    DESCRIBE(TurningGate, (Component), speed)
};

}
