/*
 * Puts the scene's own solver iteration count in force through the base class while enabled, and
 * logs the change.
 */
#include "games/minigolf/ScenePhysicsSettings.h"

#include "engine/log/Log.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(ScenePhysicsSettings)

void ScenePhysicsSettings::OnEnabled() {
    // Read before the base class applies the new count, or the old one would be lost.
    _previous = Physics::Now().rounds;
    rounds = sceneSolverIterations;
    PhysicsSettings::OnEnabled();
    _isApplied = _previous != sceneSolverIterations;
    if (_isApplied)
        Log::Info("[ScenePhysicsSettings] Physics solver iterations temporarily set to " + std::to_string(sceneSolverIterations) +
                  " (was " + std::to_string(_previous) + ").");
}

void ScenePhysicsSettings::OnDisabled() {
    PhysicsSettings::OnDisabled();
    // Logs only if enabling really changed the count.
    if (std::exchange(_isApplied, false))
        Log::Info("[ScenePhysicsSettings] Physics solver iterations restored to " + std::to_string(_previous) + ".");
}

}
