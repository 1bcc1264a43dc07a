#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

enum class WatcherState { Sleeping, WakingUp, Awake, Feigning };

/// What the bear does next, and when, in the time of the match.
struct BehaviourSequenceEvent {
    double timestamp = 0;
    WatcherState state = WatcherState::Sleeping;
    /// Not above 0 once it is due.
    double TimeRemaining() const;
    DESCRIBE(BehaviourSequenceEvent, (), timestamp, state, TimeRemaining)
};

/// The bear's next half minute. All devices play the same one at the same time; between them it travels as text.
struct BehaviourSequence {
    /// The next one first.
    std::vector<BehaviourSequenceEvent> events;
    double endOfSleepTimestamp = 0;
    /// Drawn by a golden find, not by the bear's own rhythm.
    bool isOverride = false;

    std::string ToText() const;
    /// None for a text that no honest device sends: it could stop the bear, and with it all play.
    static std::optional<BehaviourSequence> FromText(const std::string& text);
    DESCRIBE(BehaviourSequence, (), events, endOfSleepTimestamp, isOverride)
};

}
