/*
 * Keeps the account of shots and decides what is laid out next. An answer adds shots and lays out
 * a ball, a kick takes one off, and its end brings the next ball or clears the last. A miss leads
 * to a retry and a goal to a new spot.
 */
#include "games/virav/turns/AvailableShotsHandler.h"

#include "engine/log/Log.h"

namespace Kelvex::Games::Virav {

void AvailableShotsHandler::EarnShots(int shots) {
    _shotsAvailable += shots;
    DisplayShotsAvailable();
    SpawnConfiguration();
}

void AvailableShotsHandler::ShotTaken() {
    ++_totalShotsTaken;
    // Paid at the kick, so ShotCompleted already sees what is left.
    --_shotsAvailable;
    DisplayShotsAvailable();
    _perfectShots->ShotTaken();
}

void AvailableShotsHandler::ShotCompleted(bool missed) {
    // Kept even when no shots are left: after a miss on the last ball, the next EarnShots goes
    // back to the same spot.
    _retryCurrentConfiguration = missed;
    if (_shotsAvailable > 0) SpawnConfiguration();
    else _configurationSpawner->CleanUpCurrentBall();
}

void AvailableShotsHandler::SpawnConfiguration() {
    if (_retryCurrentConfiguration) _configurationSpawner->RetryConfiguration();
    else _configurationSpawner->SpawnConfiguration(SelectKickConfiguration());
}

KickConfiguration& AvailableShotsHandler::SelectKickConfiguration() {
    auto& level = _levelHandler->CurrentDifficultyLevel();
    auto last = std::exchange(_lastSelectedKickConfiguration, nullptr);
    // Draws up to five times until the spot differs from the last. With two spots, five equal
    // draws in a row are accepted without an error.
    for (int pick = 1; pick <= 5 && (pick == 1 || _lastSelectedKickConfiguration == last); ++pick) {
        _lastSelectedKickConfiguration = RandomItem(level.KickConfigurations());
        // With more of them it was mere chance.
        if (pick < 5 || level.KickConfigurations().size() > 1) continue;
        Log::Error("Error: Could not select different configuration");
        Log::Info(SafeString::Format("Level {0} probably needs more configurations", level.Object().Name()));
    }
    return *_lastSelectedKickConfiguration;
}

REGISTER_TYPE(AvailableShotsHandler)

}
