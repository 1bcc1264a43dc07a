#pragma once
#include "games/virav/pitch/ConfigurationSpawner.h"
#include "games/virav/show/ShotsAvailableCounter.h"
#include "games/virav/turns/LevelHandler.h"
#include "games/virav/turns/Counters.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Counts the shots that right answers bought, and lays out a ball for each.
class AvailableShotsHandler : public Component {
public:
    int ShotsAvailable() const { return _shotsAvailable; }
    void EarnShots(int shots);
    void ShotTaken();
    /// After a miss the child tries again from there.
    void ShotCompleted(bool missed);

private:
    void SpawnConfiguration();
    KickConfiguration& SelectKickConfiguration();
    void DisplayShotsAvailable() { _shotsAvailableCounter->DisplayShotsAvailable(_shotsAvailable); }

    Ref<LevelHandler> _levelHandler;
    Ref<ConfigurationSpawner> _configurationSpawner;
    Ref<ShotsAvailableCounter> _shotsAvailableCounter;
    Ref<PerfectShotCounter> _perfectShots;

    int _totalShotsTaken = 0, _shotsAvailable = 0;
    bool _retryCurrentConfiguration = false;
    Ref<KickConfiguration> _lastSelectedKickConfiguration;
    DESCRIBE(AvailableShotsHandler, (Component), _levelHandler, _configurationSpawner, _shotsAvailableCounter, _perfectShots)
};

}
