#pragma once
#include "games/balloonride/flight/BR_HeightTracker.h"
#include "games/balloonride/sky/BR_Bird.h"

namespace Kelvex::Games::BalloonRide {

/// Sends a bird across the picture now and then: at each height those that live there.
class BR_BirdSpawner : public Component {
public:
    void OnStarted() override { SpawnBehaviour(); }
    /// Each call adds one more flock.
    void SpawnBehaviour() { StartRoutine(*this, SpawnForEver()); }
    /// None where no bird flies.
    Ref<BR_Bird> ChooseBird(int height) const;

private:
    Routine SpawnForEver();
    bool CanSpawnAt(int height) const;
    void Spawn();
    Vec3 PointAt(float x) const;

    std::vector<Ref<BR_Bird>> birdTemplates;
    Ref<BR_HeightTracker> heightTracker;
    /// Where they come from and go to; the heights count from this object.
    float minXPos = -60, maxXPos = 60, minYPos = -15, maxYPos = 15;
    /// In seconds.
    float minSpawnInterval = 5, maxSpawnInterval = 20;
    DESCRIBE(BR_BirdSpawner, (Component), birdTemplates, heightTracker, minXPos, maxXPos, minYPos, maxYPos, minSpawnInterval,
             maxSpawnInterval, SpawnBehaviour)
};

}
