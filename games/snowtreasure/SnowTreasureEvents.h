#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

class Player;
struct BehaviourSequenceEvent;

/// What happens in a match, for whoever minds:
///
///     SnowTreasureEvents::Instance()->onRestEnd.Add({this, &WindWheel::Hurry});
class SnowTreasureEvents : public Component {
public:
    /// The scene's.
    static Ref<SnowTreasureEvents> Instance();
    void OnCreated() override;

    /// Who takes a thing from the heap, whether it is a golden one, and its points.
    Event<Player&, bool, int> onPlayerCollectibleDrawn;
    /// All who were seen and have not calmed down yet.
    Event<const std::vector<Ref<Player>>&> onPlayersSpotted;
    /// Who brings home how many points.
    Event<Player&, int> onPlayerCache;
    /// The bear stirs: it wakes, or only dreams.
    Event<const BehaviourSequenceEvent&> onRestEnd;
    /// It looks about.
    Event<const BehaviourSequenceEvent&> onWakingUpEnded;
    /// It sleeps again; none at the start of the match.
    Event<const BehaviourSequenceEvent*> onRestStart;
    /// The child has answered enough and may play.
    Event<> onPlayerContinued;
    Event<> onGameStart, onGameEnd;
    DESCRIBE(SnowTreasureEvents, (Component))
};

}
