#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/network/NetworkView.h"
#include "games/dance/dancers/DanceCollection.h"

namespace Kelvex::Games::Dance {

class DanceAIController;
class DancerAnimationService;

enum class WalkState { None, Forward, Backward };

/// A player's place on the dance floor, with whoever dances there. What the child's own dancer does, its copies on the
/// others' devices do too.
class Dancer : public Component {
public:
    using Needs = Companions<Avatar3D::PlacedAvatar, Network::NetworkView>;
    /// Metres a second, and metres.
    static constexpr float WALK_SPEED = 1, WALK_DISTANCE = 1.2f, POSITION_TOLERANCE = 0.001f;
    /// Whoever hits nothing for so many seconds stops dancing.
    static constexpr float SUCCESSFUL_STREAK_TIMEOUT = 2;

    /// Of which player, from 0.
    void SetPlace(int place) { _place = place; }
    void SpawnLocalAvatar(int userId) { Spawn(userId); }
    void SpawnRemoteAvatar(int userId) { Spawn(userId); }
    void SpawnBotAvatar();
    void RemoveAvatar();

    /// Also called by the device of the player who dances here.
    void OnSuccessfulHit();
    void OnMissHit();
    void StartSuccessfulStreak();
    void StopSuccessfulStreak(bool playTimeOver);
    void WalkForward_NoRPC() { Walk(WalkState::Forward); }
    void WalkBackward_NoRPC() { Walk(WalkState::Backward); }
    void Celebrate() { TriggerAnimation("Celebrate"); }
    void Disappointed();
    /// A dance has been danced to its end.
    void OnAnimationFinish();

    const Ref<SceneObject>& LightLookTf() const { return lightLookTf; }
    Ref<Engine::Animator> Animator() const { return _animator; }
    bool HasWheelchair() const { return _hasWheelchair; }
    bool IsInSuccessStreak() const { return isInSuccessStreak; }

    DanceInfo PreviousDance;
    /// One has been chosen and not begun.
    bool NextDanceQueued = false;

    void OnCreated() override;
    void OnFrame() override;

private:
    void Spawn(int userId);
    void OnPlaced();
    /// Whether it is the child itself that hits or misses, or the player of this place. Tells the others of the former.
    bool Accept(const char* call);
    void Walk(WalkState state);
    void KeepWalking();
    void TurnWheels();
    void ShowStreak(bool dances);
    void TriggerAnimation(const char* trigger);

    AssetRef<StateMachine> animatorController;
    Ref<DancerAnimationService> animationService;
    Ref<DanceAIController> ai;
    Ref<SceneObject> lightLookTf;
    /// Glows while somebody dances.
    Ref<SceneObject> glow;
    float AVATAR_SCALE = 1;

    int _place = 0;
    Ref<Avatar3D::PlacedAvatar> _placed;
    Ref<Network::NetworkView> _view;
    Ref<Engine::Animator> _animator;
    int wholeBodyAnimLayer = 0, headAnimLayer = 0;
    bool isInSuccessStreak = false, _isBot = false, _hasWheelchair = false;
    float currentSuccessStreakTime = 0;
    double walkStartTime = 0;
    Vec3 startPosition{0}, endPosition{0};
    WalkState walkState = WalkState::None;
    DESCRIBE(Dancer, (Component), animatorController, animationService, ai, lightLookTf, glow, AVATAR_SCALE, OnAnimationFinish)
    REMOTE_CALLS(Dancer, OnSuccessfulHit, OnMissHit)
};

}
