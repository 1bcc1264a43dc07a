#pragma once
#include "engine/describe/Type.h"
#include "engine/maths/Easing.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// How children get about.
class PlayerConfig : public DataAsset {
public:
    /// Places to stop at, the igloo and the heap among them.
    int increments = 10;
    Easing moveEase = Easing::Linear;
    /// With an empty box and with a full one, in metres a second.
    float defaultSpeed = 4, minimumSpeed = 0.5f;
    /// In degrees a second.
    float changeDirectionSpeed = 500;
    /// Home, in fright.
    Easing fleeEase = Easing::OutQuad;
    float fleeSpeed = 9;
    /// How much is seen of who hides, and of who does not.
    float invisibleAlpha = 0.25f, visibleAlpha = 1;
    /// Seconds to hide, and to pick up one thing.
    float invulnerabilityDelay = 0.25f, collectionDelay = 1;
    DESCRIBE(PlayerConfig, (), increments, moveEase, defaultSpeed, minimumSpeed, changeDirectionSpeed, fleeEase, fleeSpeed,
             invisibleAlpha, visibleAlpha, invulnerabilityDelay, collectionDelay)
};

/// How the bear sleeps; all in seconds.
class WatcherConfig : public DataAsset {
public:
    /// Whether a golden find wakes it.
    bool canBeAlertedEarly = false;
    float minRestDuration = 5, maxRestDuration = 11;
    float minFeignDuration = 2, maxFeignDuration = 3.5f;
    float minWakingUpDuration = 0.9f, maxWakingUpDuration = 1.3f;
    float minAlertDuration = 2.5f, maxAlertDuration = 4.5f;
    DESCRIBE(WatcherConfig, (), canBeAlertedEarly, minRestDuration, maxRestDuration, minFeignDuration, maxFeignDuration,
             minWakingUpDuration, maxWakingUpDuration, minAlertDuration, maxAlertDuration)
};

/// The rules of a match that a designer may change.
class GameConfig : public DataAsset {
public:
    AssetRef<PlayerConfig> playerConfig;
    AssetRef<WatcherConfig> watcherConfig;
    /// A box with so many points is full.
    int receptacleLimit = 30;
    /// Whether nothing more goes into a full one.
    bool hardLimit = false;
    DESCRIBE(GameConfig, (), playerConfig, watcherConfig, receptacleLimit, hardLimit)
};

}
