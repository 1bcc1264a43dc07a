/*
 * Describes dances and the levels they suit. DancerAnimationService filters the collection with
 * IsFor and compares whole entries to avoid repeating a dance.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/describe/Asset.h"
#include "engine/describe/Type.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

/// Flags: at which levels a dance is danced.
enum class LevelDanceAvailability { None = 0, Level1 = 1, Level2 = 2, Level3 = 4, Level4 = 8, Everything = -1 };
DESCRIBE_ENUM(LevelDanceAvailability, None, Level1, Level2, Level3, Level4, Everything)

namespace DanceAvailability {
// Gives a mask to pass to IsFor. Everything is -1, with all bits set, so it overlaps each flag but
// None.
LevelDanceAvailability ReturnDanceAvailabilityForLevel(int level);
}

struct DanceInfo {
    std::string danceStateName;
    /// By which the animator knows it.
    int danceAnimationNum = 0;
    // One overlapping entry is enough; an empty list suits no level, not even Everything.
    std::vector<LevelDanceAvailability> levelDanceAvailability;
    bool wheelchairFriendly = false;

    bool IsFor(LevelDanceAvailability levels) const;
    bool operator==(const DanceInfo&) const = default;
    DESCRIBE(DanceInfo, (), danceStateName, danceAnimationNum, levelDanceAvailability, wheelchairFriendly)
};

/// All dances there are.
class DanceCollection : public DataAsset {
public:
    std::vector<DanceInfo> dances;
    DESCRIBE(DanceCollection, (), dances)
};

}
