/*
 * Writes the bear's sequence as strict JSON and reads it back, giving nothing for text that fails
 * to parse or to pass the checks.
 */
#include "games/snowtreasure/watcher/BehaviourSequence.h"

#include "engine/json/JsonText.h"
#include "games/snowtreasure/MatchTime.h"

namespace Kelvex::Games::SnowTreasure {

REGISTER_TYPE(BehaviourSequenceEvent)
REGISTER_TYPE(BehaviourSequence)

double BehaviourSequenceEvent::TimeRemaining() const { return timestamp - MatchTime(); }

std::string BehaviourSequence::ToText() const { return StrictJson::Write(*this); }

std::optional<BehaviourSequence> BehaviourSequence::FromText(const std::string& text) {
    constexpr double farthest = 60;
    try {
        auto sequence = StrictJson::Read<BehaviourSequence>(text);
        for (auto& event : sequence.events) {
            // Relies on Sleeping being the first state and Feigning the last. Events already past
            // are let through; only those over 60 seconds ahead are refused.
            bool isKnown = event.state >= WatcherState::Sleeping && event.state <= WatcherState::Feigning;
            if (!isKnown || event.TimeRemaining() > farthest) return {};
        }
        if (!sequence.events.empty()) return sequence;
    } catch (const std::exception&) {
    }
    return {};
}

}
