#pragma once
#include "avatars/flat/ArmatureAnimationExecutor.h"
#include "engine/drawing/Renderer.h"
#include "games/cakestack3d/monster/Rigidbody2DCharacter.h"

namespace Kelvex::Games::CakeStack3D {

/// What the monster's body does: it stands, walks, jumps, eats and bursts, one thing at a time. It shows the figure that the
/// `ArmatureWrapper` beside it names.
class CakeMonsterCharacter : public Component {
public:
    enum class MonsterState { Idle, WalkingRight, WalkingLeft, Jumping, Jumped, InAir, Landing, Eating, Exploding, FadingGuts, Faded };
    static constexpr const char *ANIMATION_EAT = "eating", *ANIMATION_EXPLODE = "explode", *ANIMATION_JUMP = "jump_pre_small", *ANIMATION_AIR = "air",
                                *ANIMATION_LAND = "land";
    /// One for each level of excitement.
    static constexpr const char *ANIMATIONS_STANDING[] = {"idle_not", "idle_exc", "idle_vex"}, *ANIMATIONS_WALKING[] = {"walking_not", "walking_exc", "walking_vex"};
    static constexpr int EXCITEMENT_MAXIMUM = 2, EXCITEMENT_MINIMUM = 0;
    static constexpr float EXCITEMENT_JUMP_COEFFICIENT = 0.25f, DIRECTION_RIGHT = 1, DIRECTION_LEFT = -1;

    MonsterState State() const { return _currentState; }
    bool IsExcited() const { return _excitementLevel > 0; }
    bool IsWalking() const { return _currentState == MonsterState::WalkingRight || _currentState == MonsterState::WalkingLeft; }
    bool IsNotDoingAnythingImportant() const { return _currentState == MonsterState::Idle || IsWalking(); }
    /// By the ground below it. That can't bring back what has burst.
    bool IsInterruptible() const { return _currentState < MonsterState::Eating; }
    bool IsJumping() const { return _currentState >= MonsterState::Jumping && _currentState <= MonsterState::Landing; }

    void CreateArmature();

    // Each is done now, or when the figure is ready for it, or not at all.
    void Stand() { Ask(MonsterState::Idle); }
    void WalkLeft() { Ask(MonsterState::WalkingLeft); }
    void WalkRight() { Ask(MonsterState::WalkingRight); }
    void JumpTowards(Vec3 target);
    void Eat();
    void Explode();

    void SetExcitementLevel(int level);
    void SetSpeedMultiplier(float multiplier) { _speedMultiplier = multiplier; }
    float SpeedMultiplier() const { return _speedMultiplier; }

    void OnCreated() override;
    void OnFixedStep() override;
    void OnFrame() override;

private:
    static bool MustBeGroundedToEnterState(MonsterState state) { return state < MonsterState::Jumped; }

    void Ask(MonsterState state);
    void ImmediateTransition(MonsterState state);
    void QueueTransition(MonsterState state);
    void TransitionState();
    void Land();
    void Fall();
    void DoneEating();
    void PlayIdleAnimation();
    void PlayWalkingAnimation();
    void Face(float direction);
    Vec2 GetJumpForceFromTarget() const;
    void ShowGuts();
    void FadeGuts();

    /// In units a second, while it is calm.
    float WalkSpeed = 1;
    float JumpPowerMin = 7, JumpPowerMax = 10;
    /// What is left of it.
    Ref<SpriteRenderer> Guts;
    Vec3 GutsScale{1};
    /// In seconds.
    float GutsDuration = 1;

    Ref<Rigidbody2DCharacter> _characterController;
    Ref<FlatFigure> _armatureComponent;
    std::unique_ptr<GamesFramework::Characters::ArmatureAnimationExecutor> _animationPlayer;
    MonsterState _currentState = MonsterState::Idle, _queuedState = MonsterState::Idle;
    /// A change waits for the end of the clip.
    bool _transitionQueued = false;
    int _excitementLevel = 0;
    float _facingDirection = DIRECTION_RIGHT, _speedMultiplier = 1, _gutsFadeProgress = 0;
    Vec3 _jumpTarget{0};
    DESCRIBE(CakeMonsterCharacter, (Component), WalkSpeed, JumpPowerMin, JumpPowerMax, Guts, GutsScale, GutsDuration)
};

}
