#pragma once
#include "engine/animation/Animate.h"
#include "games/snowtreasure/watcher/BehaviourSequence.h"

namespace Kelvex::Games::SnowTreasure {
class Player;
}

namespace Kelvex::Games::SnowTreasure::Watcher {
using namespace Engine;

/// Shows how the bear sleeps and wakes; a scene may have several that do.
class WatcherVisualsManager : public Component {
public:
    void OnStarted() override;

protected:
    /// Without an event it is the start of the match.
    virtual void OnRestStart(const BehaviourSequenceEvent*) {}
    virtual void OnRestEnded(const BehaviourSequenceEvent&) {}
    virtual void OnWakingUpEnded(const BehaviourSequenceEvent&) {}
    virtual void OnPlayersSpotted(const std::vector<Ref<Player>>&) {}
    WatcherState CurrentState() const;
    DESCRIBE(WatcherVisualsManager, (Component))
};

}
