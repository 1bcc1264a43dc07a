#pragma once
#include "engine/animation/Animate.h"
#include "engine/network/NetworkView.h"
#include "engine/routines/Routine.h"
#include "games/snowtreasure/GameConfig.h"
#include "games/snowtreasure/watcher/BehaviourSequence.h"

namespace Kelvex::Games::SnowTreasure {

/// The bear's sleep. One device draws when it wakes, all follow it at the same time, and each looks whether the bear sees
/// one of its own players.
class WatcherController : public Component {
public:
    using State = WatcherState;
    using Needs = Companions<Network::NetworkView>;
    static constexpr int LOCAL_PLAYER_DODGE_THRESHOLD = 3;

    State CurrentState() const { return _state; }
    /// It stirs, dreams or looks about.
    bool IsLooking() const { return _state != State::Sleeping; }
    const std::optional<BehaviourSequence>& Sequence() const { return _sequence; }
    bool IsOverrideSequence() const { return _sequence && _sequence->isOverride; }
    /// Whether a golden find would wake it.
    bool CanOverrideSequence() const;
    /// The child has stood still in the open while it looked.
    bool IntentionallyDodgedLatestAlertPhase() const;
    bool LocalPlayerKnowsHowToDodge() const { return _timesLocalPlayerDodged >= LOCAL_PLAYER_DODGE_THRESHOLD; }

    void OnStartMatch();
    BehaviourSequence GenerateBehaviourSequence(float sleepDuration, bool isOverride) const;
    /// For the one device that draws.
    void GenerateAndStartBehaviourSequence_MasterClient();
    /// After another device is gone: goes on with what the bear is doing, or begins anew.
    void GoOnWithout();
    /// Plays one that a golden find has drawn, here or elsewhere.
    void OverrideSequence(BehaviourSequence sequence);

    // From other players' devices
    void LoadSequence_RPC(const std::string& text);
    void Scare();

    void OnCreated() override;
    void OnFrame() override;

private:
    const WatcherConfig& Config() const;
    void Begin(BehaviourSequence sequence);
    Routine Play();
    void Handle(const BehaviourSequenceEvent& event);
    void StartRest(const BehaviourSequenceEvent* event);
    void EndRest(const BehaviourSequenceEvent& event);
    void EndWakingUp(const BehaviourSequenceEvent& event);
    /// Nobody is caught any more; it sleeps on.
    void OnGameEnd();

    /// One time in so many minus one it only dreams.
    int feignChance = 5;
    /// That of the game's rules, unless set.
    AssetRef<WatcherConfig> watcherConfig;

    Ref<Network::NetworkView> _view;
    std::optional<BehaviourSequence> _sequence;
    double _endOfSequence = 0;
    RunningRoutine _playback;
    State _state = State::Sleeping;
    bool _isActive = false, _isTracking = false, _localPlayerCaught = false;
    int _timesLocalPlayerDodged = 0;
    Animation _trackingDelay;
    DESCRIBE(WatcherController, (Component), feignChance, watcherConfig)
    REMOTE_CALLS(WatcherController, LoadSequence_RPC, Scare)
};

}
