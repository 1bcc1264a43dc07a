#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

class Platform;
class Player;

/// What a game brought.
struct BounceGameResults {
    int CollectiblesScore = 0, TotalHeightClimbed = 0, NoLivesLostBonus = 0;
};

/// What happens in the game, for whoever minds:
///
///     BounceGameEvents::Instance()->onPlayerFall.Add({this, &LivesManager::OnPlayerFall});
class BounceGameEvents : public Component {
public:
    /// The scene's.
    static Ref<BounceGameEvents> Instance();
    void OnCreated() override;
    void OnStarted() override { onEventsStart(); }

    Event<> onEventsStart, onGameConfigSelected;
    /// How high the stalk is.
    Event<float> onLevelGenerated;
    /// The leaf under a waiting bean has been turned to the viewer.
    Event<Platform&> onLevelFacingPlayer;
    /// How to turn the stalk is no longer told; true when a fall ended it.
    Event<bool> onInitialUIClosed;
    Event<> onRefreshButtonPressed;
    /// Where the bean was.
    Event<Vec3> onPlayerJumped;
    /// It waits on that leaf while questions are answered.
    Event<Player&, Platform&> onPlayerStopped;
    Event<> onPlayerContinued;
    /// Points.
    Event<int> onCollectibleObtained;
    Event<> onPlayerRespawned, onPlayerFall, onLevelCompleted;
    /// After so many seconds the results are to be shown.
    Event<const BounceGameResults&, float> onGameEnd;
    /// How many are left.
    Event<int> onLifeLost;
    Event<> onLivesDepleted;
    DESCRIBE(BounceGameEvents, (Component), onEventsStart, onGameConfigSelected, onLevelGenerated, onInitialUIClosed, onRefreshButtonPressed,
             onPlayerContinued, onCollectibleObtained, onPlayerRespawned, onPlayerFall, onLevelCompleted, onLifeLost, onLivesDepleted)
};

}
