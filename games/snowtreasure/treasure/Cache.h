#pragma once
#include "games/snowtreasure/treasure/SnowTreasureScoreDisplay.h"
#include "games/snowtreasure/treasure/TreasureHeight.h"

namespace Kelvex::Games::SnowTreasure {

/// What a player has brought home: its score.
class Cache : public TreasureHeight {
public:
    static constexpr int MAJOR_CACHE_THRESHOLD = 10;
    static constexpr const char *MINOR_CACHE_SOUND = "Minor Cache", *MAJOR_CACHE_SOUND = "Major Cache";

    int Store() const { return _store; }
    /// The number and the heap follow in so many seconds.
    void AddTo(int amount, float duration);

    void OnStarted() override;

private:
    Ref<SnowTreasureScoreDisplay> scoreDisplay;
    Ref<SceneObject> minorCacheParticlesParent, majorCacheParticlesParent;
    /// It looks full with so many.
    int visualFillCapacity = 100;
    Event<int> onCaching;
    int _store = 0;
    DESCRIBE(Cache, (TreasureHeight), scoreDisplay, minorCacheParticlesParent, majorCacheParticlesParent, visualFillCapacity, onCaching)
};

}
