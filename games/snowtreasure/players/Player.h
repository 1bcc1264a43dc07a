#pragma once
#include "engine/maths/Curve.h"
#include "engine/network/NetworkView.h"
#include "engine/routines/Routine.h"
#include "framework/kit/objects/Objects.h"
#include "games/snowtreasure/input/InputModule.h"
#include "games/snowtreasure/players/GameAvatarInstance.h"
#include "games/snowtreasure/players/VisibilityController.h"
#include "games/snowtreasure/players/VulnerabilityController.h"
#include "games/snowtreasure/treasure/Cache.h"
#include "games/snowtreasure/treasure/Receptacle.h"
#include "games/snowtreasure/watcher/BehaviourSequence.h"

namespace Kelvex::Games::SnowTreasure {

class PlayerConfig;

enum class PlayerType { LocalPlayer, AI, RemotePlayer };

/// What a player has found out.
enum class HintState { None = 0, HasMoved = 1, HasCollected = 2, HasCached = 4, HasDodged = 8, Everything = -1 };
constexpr HintState operator|(HintState a, HintState b) { return HintState(int(a) | int(b)); }
constexpr bool Has(HintState known, HintState one) { return (int(known) & int(one)) != 0; }

/// A child on its way between igloo and heap. The device that drives it decides each step and find, and how the bear scares
/// it, and tells the others, whose copies do the same.
class Player : public GameAvatarInstance {
public:
    using Needs = Companions<Network::NetworkView>;
    enum class State { Moving, Collecting, Idle, Caching, CanCache, CanCollect, Fleeing };

    /// Whoever played here before is forgotten. `owner` is the one whose device drives it.
    void SetUpPlayer(PlayerType type, AssetRef<PlayerConfig> config, int index, const Network::PlayerRef& owner);
    void OnStartMatch();
    void OnGameEnd(int place);
    /// The bear has seen it.
    void Spot();
    /// Towards the heap, or home.
    void ChangeMovementDir(bool forward);

    // From the player whose child it is
    void ActuallyMove(float input, double requestTime);
    void ActuallyCollect_RPC(bool special, int value, int seed, const std::optional<std::string>& sequence);
    void ActuallyCache(int amount);
    void OnSpotted();
    /// Whether the remote call that is running comes from there.
    bool IsCallFromOwner() const { return _owner && _view->Sender() == _owner; }

    const Ref<SnowTreasure::VulnerabilityController>& VulnerabilityController() const { return vulnerabilityController; }
    const Ref<SnowTreasure::Cache>& Cache() const { return cache; }
    const Ref<SnowTreasure::Receptacle>& Receptacle() const { return receptacle; }
    const Ref<InputModules::InputModule>& InputModule() const { return _inputModule; }
    int Index() const { return _index; }
    State CurrentState() const { return _state; }
    bool CanBeSpotted() const { return _canBeSpotted; }
    /// Until the bear rests after the flight home.
    bool Spotted() const { return _spotted; }
    /// Another device's. The computer's player is neither remote nor local.
    bool IsRemote() const { return _isRemote; }
    bool IsLocal() const { return _isLocal; }
    /// The stopping point that it is at or on the way to; 0 is home.
    int CurrentIncrementIndex() const { return _currentPositionIncrement; }
    const std::vector<Vec3>& PositionIncrements() const { return _positionIncrements; }
    HintState Knows() const { return _hintState; }
    bool CanCollect() const;
    bool IsInvulnerable() const { return vulnerabilityController && vulnerabilityController->IsInSuperMode(); }

    /// How quick it is over the ground, in metres a second.
    float YVelocity() const;
    float AnimationSpeedMultiplier() const;

    void OnCreated() override;
    void OnFrame() override;

protected:
    void OnModelReturned() override;

private:
    static constexpr float MIN_LAG_COMPENSATION = 0, MAX_LAG_COMPENSATION = 0.3f;

    template <class Module>
    void AddInputModule();
    void FindPlaces();

    void HandleInput();
    void Move();
    /// Whether there is a place to go to.
    bool Step(float input, std::optional<double> requestTime = {});
    void Arrive();
    bool Collect();
    void StartCollecting(bool special, int value, int seed, std::optional<BehaviourSequence> sequence);
    bool BankBox();
    void Bank(int amount);
    /// The more it carries, the slower it is.
    float Speed() const;

    void TakeFright();
    void FleeHome();
    Routine WaitForRest();
    void CalmDown();

    void UpdateVisibility();
    void Expose();
    void Hide(bool fades);
    void ShowMovement();
    /// After so many seconds, in place of what still waits. Only for hiding and showing up.
    void WaitBeforeExecuting(float delay, Callback<> action);

    Ref<SnowTreasure::Cache> cache;
    Ref<BoatRace::ItemSpiller> spiller;
    Ref<SceneObject> startTf, endTf;
    /// The height of the places between the two.
    Curve movementCurve;
    Ref<VisibilityController> visibilityController;
    Ref<SnowTreasure::VulnerabilityController> vulnerabilityController;
    Ref<SnowTreasure::Receptacle> receptacle;
    Vec3 receptaclePos_NoWheelchair{0}, receptaclePos_Wheelchair{0};
    Event<> onSpotted;

    Ref<Network::NetworkView> _view;
    Network::PlayerRef _owner;
    Ref<InputModules::InputModule> _inputModule;
    AssetRef<PlayerConfig> _config;
    int _index = 0;
    State _state = State::CanCache;
    bool _canBeSpotted = false, _spotted = false, _isRemote = false, _isLocal = false;
    int _currentPositionIncrement = 0;
    std::vector<Vec3> _positionIncrements;
    bool _movingForward = true;
    /// In the open, not hidden.
    bool _vulnerable = true;
    Vec3 _lastFramePosition{0};
    HintState _hintState = HintState::None;
    RunningRoutine _calming;
    Animation _movementTween, _changeDirectionTween, _waitBeforeExecuting, _banking, _fright;
    DESCRIBE(Player, (GameAvatarInstance), cache, spiller, startTf, endTf, movementCurve, visibilityController, vulnerabilityController,
             receptacle, receptaclePos_NoWheelchair, receptaclePos_Wheelchair, onSpotted)
    REMOTE_CALLS(Player, ActuallyMove, ActuallyCollect_RPC, ActuallyCache, OnSpotted)
};

}
