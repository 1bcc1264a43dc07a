/*
 * Ends a level after a blast and reports what share of its tower went. Two routines race, one with
 * a fixed limit and one that waits for rest; whichever finishes first raises LevelComplete.
 * TrackCandiesInLevel has to come before, as it sets the number that the share is divided by.
 */
#include "games/bubblegum3d/levels/CandyCollector.h"

#include "engine/physics/Body.h"

namespace Kelvex::Games::Bubblegum3D {

void CandyCollector::TrackCandiesInLevel(const Candies& candies) {
    _candiesInLevel.clear();
    std::copy_if(candies.begin(), candies.end(), std::back_inserter(_candiesInLevel), [](auto& candy) { return candy->IsDestructible(); });
    _destroyedCandies.clear();
}

void CandyCollector::EndLevelAfterStabilisationOrTimeout() {
    _timeout = StartRoutine(*this, EndAfterTimeout());
    _stabilisation = StartRoutine(*this, EndAfterStabilisation());
}

Routine CandyCollector::EndAfterTimeout() {
    co_await Seconds(MAX_SECONDS_AFTER_DETONATION_TIME);
    DispatchLevelComplete();
}

Routine CandyCollector::EndAfterStabilisation() {
    // A tower that has not begun to fall would pass as stable.
    co_await Seconds(INITIAL_DELAY);
    co_await Until([this] { return IsStable(); });
    DispatchLevelComplete();
}

bool CandyCollector::IsStable() const {
    return std::none_of(_candiesInLevel.begin(), _candiesInLevel.end(), [](auto& candy) {
        // A sweet that is gone, or has no body, counts as resting.
        auto body = candy ? candy->Object().template Find<FlatBody>() : Ref<FlatBody>();
        return body && (glm::length(body->Velocity()) > STABLE_VELOCITY || std::abs(body->Spin().z) > STABLE_ANGULAR_VELOCITY);
    });
}

void CandyCollector::DispatchLevelComplete() {
    // Stops the routine that lost the race, so that the level ends once.
    _timeout.Stop();
    _stabilisation.Stop();
    LevelComplete(GetPercentageThatFellOffScreen());
    _destroyedCandies.clear();
}

REGISTER_TYPE(CandyCollector)

}
