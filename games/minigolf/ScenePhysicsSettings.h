#pragma once
#include "engine/physics/Physics.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// How exactly the course pushes the ball, for as long as its scene is open.
class ScenePhysicsSettings : public PhysicsSettings {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    int sceneSolverIterations = 10;
    int _previous = 0;
    bool _isApplied = false;
    DESCRIBE(ScenePhysicsSettings, (PhysicsSettings), sceneSolverIterations)
};

}
