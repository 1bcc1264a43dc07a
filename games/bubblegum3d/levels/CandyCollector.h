#pragma once
#include "engine/routines/Routine.h"
#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

/// Knows how much of a tower has fallen out of the picture, and when all has come to rest after a blast.
class CandyCollector : public Component {
public:
    /// With the part that was knocked off, which may be above 1: halves and blocks count too.
    Event<float> LevelComplete;

    void TrackCandiesInLevel(const Candies& candies);
    void RememberDestroyedCandy(SceneObject& candy) { _destroyedCandies.push_back(candy); }
    void EndLevelAfterStabilisationOrTimeout();
    float GetPercentageThatFellOffScreen() const { return float(_destroyedCandies.size()) / float(_candiesInLevel.size()); }

private:
    /// In seconds, units a second and degrees a second.
    static constexpr float MAX_SECONDS_AFTER_DETONATION_TIME = 12, INITIAL_DELAY = 2, STABLE_VELOCITY = 0.08f,
                           STABLE_ANGULAR_VELOCITY = 5.729578f;

    Routine EndAfterTimeout();
    Routine EndAfterStabilisation();
    bool IsStable() const;
    void DispatchLevelComplete();

    /// Those that count, as the level began.
    Candies _candiesInLevel;
    std::vector<Ref<SceneObject>> _destroyedCandies;
    RunningRoutine _timeout, _stabilisation;
    DESCRIBE(CandyCollector, (Component))
};

}
