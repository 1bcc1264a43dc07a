#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/network/NetworkView.h"
#include "games/zavivire/tower/WindowGenerator.h"

namespace Kelvex::Games::ZaviVire {

enum class PilotType { Local, Remote, AI };

/// Flies a pilot from window to window. Its copies on all other devices fly the same way.
class Drone : public Component {
public:
    using Needs = Companions<Network::NetworkView>;
    enum class State { Idle, Moving, Ending };

    /// The window that it flew to last; none on the grass.
    Ref<Window> CurrentWindow;
    /// It has reached the top.
    bool HasWon = false;

    /// Somebody flies it, so many metres before the windows.
    void Assign(PilotType pilot, float lane);
    /// The seat, where the pilot is shown.
    Avatar3D::PlacedAvatar& Pilot() const { return *_avatarParent->Find<Avatar3D::PlacedAvatar>(); }
    /// Its pilot has got in.
    void AssignAvatar(SceneObject& avatar);
    /// Nobody flies it any more.
    void RemoveAvatar();
    /// So that calls about it come from here.
    void ConnectCameraShaker(ObjectShaker& shaker) { _cameraShaker = shaker; }

    void StartClock() { _startTime = Time::Seconds(); }
    float SecondsSinceStart() const { return float(Time::Seconds() - _startTime); }

    /// The child's own move.
    void MoveToWindow(Window& window);
    /// Another's, from the device of whoever flies it; also a computer's, which is no call.
    void RemoteMoveWindow(int storey, int roomIndex);
    /// Rises over the roof.
    void PlayEndGameAnimation();
    void Grimace();
    void SetColour(Colour colour);

    bool IsIdle() const { return _state == State::Idle; }
    /// Whether the child flies it.
    bool IsOwn() const { return _pilot == PilotType::Local; }
    /// Room index of the middle one of the first windows to choose from.
    int StartWindowIndex() const { return _startWindow; }

    void OnCreated() override;
    void OnFrame() override;

private:
    void FlyTo(Window& window);
    void Begin(State state, float duration, Vec3 end, Quat rotation);
    void Arrive();
    /// What throws it higher.
    void TakeBoost();
    void Rest();
    void PlayBoosters();
    bool MayBeMovedBySender() const;
    void Hear(const AssetRef<AudioClip>& sound);

    Ref<ZaviVireGame> _game;
    Ref<WindowGenerator> _windows;
    int _playerSlot = 0, _startWindow = 0;
    std::vector<Ref<ParticleSystem>> _boosters;
    /// Of one move, in seconds.
    float _moveDuration = 1;
    /// From the sill before which it hovers.
    Vec3 _windowPositionOffset{0};
    /// How far it keeps away from the tower's edges on its way round them.
    float _cornerDistance = 0;
    Ref<SceneObject> _avatarParent;
    float _outroFinalHeight = 0, _outroRiseDuration = 1;
    AssetRef<AudioClip> _boost, _climb;
    Colour _playerSlotColour;
    Ref<Renderer> _droneBodyRenderer;

    Ref<Network::NetworkView> _view;
    Ref<AudioSource> _audioSource;
    Ref<ObjectShaker> _cameraShaker;
    /// None before the avatar is there.
    Ref<Animator> _avatarAnim;
    PilotType _pilot = PilotType::Remote;
    double _startTime = 0;
    /// How many metres before the windows it flies.
    float _lane = 1;

    State _state = State::Idle;
    /// Of the present flight, from 0 to 1.
    float _stateProgress = 0, _stateDuration = 1;
    Vec3 _stateStartPosition{0}, _stateEndPosition{0};
    /// How far out it swings half-way.
    Vec3 _stateDetour{0};
    Quat _stateStartRotation{1, 0, 0, 0}, _stateEndRotation{1, 0, 0, 0};
    DESCRIBE(Drone, (Component), _game, _windows, _playerSlot, _startWindow, _boosters, _moveDuration, _windowPositionOffset, _cornerDistance,
             _avatarParent, _outroFinalHeight, _outroRiseDuration, _boost, _climb, _playerSlotColour, _droneBodyRenderer)
    REMOTE_CALLS(Drone, RemoteMoveWindow)
};

}
