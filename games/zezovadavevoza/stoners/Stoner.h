#pragma once
#include <deque>

#include "avatars/look/PlacedAvatar.h"
#include "engine/network/NetworkView.h"
#include "engine/sound/AudioSource.h"
#include "games/zezovadavevoza/stones/SteppingStoneController.h"

namespace Kelvex::Games::ZezovadaVevoza {

class ZezovadaVevozaGame;
class ZezovadaVevozaMultiplayer;

/// A player's lane, and who hops along it towards -z. It chooses where the next stone comes up, and its copies on all other
/// devices hop to the same place. It races from the moment that its player has the lane: the figure comes when it can.
class Stoner : public Component {
public:
    using Needs = Companions<Avatar3D::PlacedAvatar, Network::NetworkView>;
    /// Where everybody starts, how far a hop goes, and how high; in metres.
    static constexpr float INITIAL_Z = 0.5f, BASE_JUMP_DISTANCE = 1, JUMP_HEIGHT = 0.75f;
    /// In the air, and for each turn before and after; in seconds.
    static constexpr float JUMP_DURATION = 0.8f, ROTATION_TIME = 0.4f;
    /// Of a stone.
    static constexpr float LARGEST_RADIUS = 0.4f;
    /// For the badge.
    static constexpr int SCORE_NEEDED_FOR_ACHIEVEMENT = 50;

    enum class State { Idle, FacingTarget, Jumping, FacingFoward };

    int PlayerIndex = -1;
    /// One for each hop that was begun.
    int Score = 0;
    /// Whether a player has this lane.
    bool Assigned = false;
    /// None before the avatar is there.
    Ref<SceneObject> Character;
    Ref<Engine::Animator> Animator;

    void Assign(int playerIndex, bool isLocalPlayer);
    void Unassign();
    /// So that calls about it come from here.
    /// Shows that learner; a computer opponent for 0 and below.
    void Show(int userId, const AssetRef<StateMachine>& moves);
    const Ref<Avatar3D::PlacedAvatar>& Figure() const { return _figure; }

    // The child's own moves, and the computer's
    void JumpBetweenStones(int numTurns);
    void Slip();
    /// Leaves out the hops that have not begun, and cheers.
    void CelebrateWin();
    void GrimaceAtLoss() { _queuedJumps = 0; }

    // From the device of the player who hops here
    void JumpToNextStoneRemote(Vec3 nextPosition, bool funStone, int stoneIndex, float stoneRotation);
    void SlipRemote();

    bool IsMoving() const { return _state != State::Idle; }
    Vec3 Position() const { return Object().Position(); }
    int Lane() const { return _lane; }
    const std::string& SceneName();

    void OnCreated() override;
    void OnFrame() override;

private:
    void OnPlaced();
    float Boundary(int lane) const { return float(lane) * _laneWidth / 4 - _laneWidth / 2; }
    Vec3 NextPosition() const;
    void JumpToNextStone();
    void BeginJump(Vec3 target);
    void Face(Vec3 direction, State state);
    void Fly();
    void Land();
    void StandStill();
    void ShowSlip();
    void Wobble();
    void PublishFeat();
    bool IsOnline() const { return !_view->Connection().IsOffline(); }
    /// Whether the running call comes from the player of this lane; others' are dropped.
    bool IsFromPlayer(const char* call) const;
    void PlayOneOf(const std::vector<AssetRef<AudioClip>>& sounds);

    Ref<SteppingStoneController> _stonePlacement;
    Ref<ZezovadaVevozaGame> _game;
    Ref<ZezovadaVevozaMultiplayer> _multiplayer;
    /// From 0 to 3, and how wide all four are together.
    int _lane = 0;
    float _laneWidth = 8.4f;
    /// Only the child's own hops and slips are heard.
    Ref<AudioSource> _audioEmitter;
    std::vector<AssetRef<AudioClip>> _jumpSounds, _slipSounds;
    /// Of each of the four swings of a wheelchair that slips, in seconds.
    float wobbleDelay = 0.25f;

    Ref<Avatar3D::PlacedAvatar> _figure;
    Ref<Network::NetworkView> _view;
    Ref<SteppingStoneObject> _firstStone;
    bool _isLocalPlayer = false, _hasWheelchair = false;
    float _leftLaneBoundary = 0, _rightLaneBoundary = 0;
    State _state = State::Idle;
    /// Seconds in that state.
    float _stateProgress = 0;
    Vec3 _jumpStart{0}, _jumpTarget{0};
    Quat _rotationStart{1, 0, 0, 0}, _rotationTarget{1, 0, 0, 0};
    int _queuedJumps = 0;
    /// A friend's hops that came while one was still being shown.
    std::deque<Vec3> _lateJumps;
    std::string _sceneName;
    DESCRIBE(Stoner, (Component), _stonePlacement, _game, _multiplayer, _lane, _laneWidth, _audioEmitter, _jumpSounds, _slipSounds, wobbleDelay)
    REMOTE_CALLS(Stoner, JumpToNextStoneRemote, SlipRemote)
};

}
