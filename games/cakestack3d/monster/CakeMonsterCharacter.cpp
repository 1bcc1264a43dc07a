/*
 * Runs the monster's states and plays the animation that goes with each. Requests either change
 * the state at once or wait for the current animation to end, and both ways lead through
 * TransitionState, which has the last word. Physics events bring on landing and falling, while the
 * fixed step moves the monster when it walks. After the explosion the last two states, fading and
 * faded, are set directly.
 */
#include "games/cakestack3d/monster/CakeMonsterCharacter.h"

#include "avatars/flat/ArmatureWrapper.h"
#include "engine/maths/Vectors.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/cakestack3d/CakeStack3DGame.h"

namespace Kelvex::Games::CakeStack3D {

void CakeMonsterCharacter::OnCreated() {
    _characterController = Object().Find<Rigidbody2DCharacter>();
    _characterController->Landed.Add({this, &CakeMonsterCharacter::Land});
    _characterController->LeftGround.Add({this, &CakeMonsterCharacter::Fall});
}

// Has to run before the first change of state, since the states play their animations through
// _animationPlayer.
void CakeMonsterCharacter::CreateArmature() {
    GamesFramework::Characters::ArmatureWrapperModel model(*Object().Find<GamesFramework::Characters::ArmatureWrapper>(), &Object());
    _armatureComponent = model.ArmatureView->Armature;
    _armatureComponent->Object().SetLocalScale(1);
    _armatureComponent->SetDrawLayer(int(CakeStack3DGame::ForegroundSortingLayer));
    _animationPlayer = model.GetConcurrentExecutor();
    PlayIdleAnimation();
}

// From one state to the next

void CakeMonsterCharacter::ImmediateTransition(MonsterState state) {
    if (state == _currentState) return;
    _queuedState = state;
    // A change that still waits for the animation's end would otherwise run a second time, later
    // on.
    _animationPlayer->CancelAnimationCompleteAction({this, &CakeMonsterCharacter::TransitionState});
    TransitionState();
}

void CakeMonsterCharacter::QueueTransition(MonsterState state) {
    // Once an explosion is queued, no other queued state may push it out.
    if (state == _currentState || _queuedState == MonsterState::Exploding) return;
    _queuedState = state;
    // The action is registered only once. A later request just replaces _queuedState, so the last
    // one wins.
    if (!std::exchange(_transitionQueued, true)) _animationPlayer->ExecuteActionWhenAnimationComplete({this, &CakeMonsterCharacter::TransitionState});
}

void CakeMonsterCharacter::TransitionState() {
    // Cleared before the checks below, so that a refused change does not block later ones.
    _transitionQueued = false;
    if (_currentState == MonsterState::Exploding) return;
    // A change that needs the ground is dropped, not put off: the monster stays in its state.
    if (MustBeGroundedToEnterState(_queuedState) && !_characterController->IsGrounded()) return;
    _currentState = _queuedState;
    switch (_currentState) {
        case MonsterState::Idle: return PlayIdleAnimation();
        case MonsterState::WalkingRight:
        case MonsterState::WalkingLeft:
            Face(_currentState == MonsterState::WalkingRight ? DIRECTION_RIGHT : DIRECTION_LEFT);
            return PlayWalkingAnimation();
        case MonsterState::Jumping:
            _animationPlayer->PlayAndStop(ANIMATION_JUMP);
            // The push comes only when the crouch before it has played to its end.
            return QueueTransition(MonsterState::Jumped);
        case MonsterState::Jumped:
            _characterController->Jump(GetJumpForceFromTarget());
            // Jumped lasts no longer than the push itself.
            return ImmediateTransition(MonsterState::InAir);
        case MonsterState::InAir: return _animationPlayer->LoopAnimation(ANIMATION_AIR);
        case MonsterState::Landing:
            _animationPlayer->PlayAndStop(ANIMATION_LAND);
            return QueueTransition(MonsterState::Idle);
        case MonsterState::Eating:
            _animationPlayer->PlayAndStop(ANIMATION_EAT);
            return _animationPlayer->ExecuteActionWhenAnimationComplete({this, &CakeMonsterCharacter::DoneEating});
        case MonsterState::Exploding:
            _animationPlayer->PlayAndStop(ANIMATION_EXPLODE);
            return _animationPlayer->ExecuteActionWhenAnimationComplete({this, &CakeMonsterCharacter::ShowGuts});
        default: return;
    }
}

void CakeMonsterCharacter::Ask(MonsterState state) {
    // When idle enough it obeys at once, otherwise after the current animation. During a jump the
    // wish is dropped.
    if (IsNotDoingAnythingImportant()) ImmediateTransition(state);
    else if (!IsJumping()) QueueTransition(state);
}

void CakeMonsterCharacter::JumpTowards(Vec3 target) {
    if (!IsNotDoingAnythingImportant()) return;
    // Kept until the jump animation is over, when GetJumpForceFromTarget reads it. A busy monster
    // returns above, so a jump under way keeps its target.
    _jumpTarget = target;
    ImmediateTransition(MonsterState::Jumping);
}

void CakeMonsterCharacter::Land() {
    if (IsInterruptible()) ImmediateTransition(MonsterState::Landing);
}
void CakeMonsterCharacter::Fall() {
    if (IsInterruptible()) ImmediateTransition(MonsterState::InAir);
}
void CakeMonsterCharacter::Eat() {
    if (_currentState != MonsterState::Exploding) ImmediateTransition(MonsterState::Eating);
}
void CakeMonsterCharacter::Explode() {
    // A last bite is shown to its end before the burst; anything else is cut short.
    if (_currentState == MonsterState::Eating) QueueTransition(MonsterState::Exploding);
    else ImmediateTransition(MonsterState::Exploding);
}

void CakeMonsterCharacter::DoneEating() {
    // With an explosion queued, TransitionState waits for the same animation. Whichever runs
    // first, the monster explodes once, because a change to the current state does nothing.
    if (_queuedState == MonsterState::Exploding) ImmediateTransition(MonsterState::Exploding);
    else ImmediateTransition(_characterController->IsGrounded() ? MonsterState::Idle : MonsterState::InAir);
}

// How it moves

void CakeMonsterCharacter::OnFixedStep() {
    // Level 0 gives the plain WalkSpeed, level 1 twice that. With a multiplier of 0.76, level 1
    // comes to 1.52 times.
    if (IsWalking()) _characterController->Walk({_facingDirection * WalkSpeed * float(_excitementLevel + 1) * _speedMultiplier, 0});
}

void CakeMonsterCharacter::OnFrame() {
    if (_currentState == MonsterState::FadingGuts) FadeGuts();
    // A jump that was too weak to leave the ground.
    if (_currentState == MonsterState::InAir && _characterController->IsGrounded() && _characterController->IsStill()) Land();
}

Vec2 CakeMonsterCharacter::GetJumpForceFromTarget() const {
    float power = Random::Float(JumpPowerMin, JumpPowerMax) * (1 + EXCITEMENT_JUMP_COEFFICIENT * float(_excitementLevel)) * _speedMultiplier;
    // Only the direction comes from the target: its distance does not change the power, so the
    // jump may fall short or go too far.
    return Normalise(Vec2(_jumpTarget - Object().Position())) * power;
}

void CakeMonsterCharacter::Face(float direction) {
    _facingDirection = direction;
    // The direction doubles as the width, so a negative one mirrors the picture. It is set on the
    // armature's own object, apart from the scale by which CakeMonster grows.
    _armatureComponent->Object().SetLocalScale(Vec3(direction, 1, 1));
}

void CakeMonsterCharacter::SetExcitementLevel(int level) {
    // The level picks an entry from the animation tables, so it has to stay in range.
    _excitementLevel = std::clamp(level, EXCITEMENT_MINIMUM, EXCITEMENT_MAXIMUM);
    // Standing and walking change their look at once. Other states go on undisturbed, and the new
    // level shows when the monster next stands or walks.
    if (_currentState == MonsterState::Idle) PlayIdleAnimation();
    else if (IsWalking()) PlayWalkingAnimation();
}

void CakeMonsterCharacter::PlayIdleAnimation() { _animationPlayer->LoopAnimation(ANIMATIONS_STANDING[_excitementLevel]); }
void CakeMonsterCharacter::PlayWalkingAnimation() { _animationPlayer->LoopAnimation(ANIMATIONS_WALKING[_excitementLevel]); }

// What is left

void CakeMonsterCharacter::ShowGuts() {
    // Without a picture to fade, it stays in the exploding state.
    if (!Guts) return;
    Object().SetLocalScale(GutsScale);
    Guts->SetOn(true);
    // Set directly, because TransitionState never leaves Exploding.
    _currentState = MonsterState::FadingGuts;
    _gutsFadeProgress = GutsDuration;
}

void CakeMonsterCharacter::FadeGuts() {
    _gutsFadeProgress -= Time::Step();
    // If GutsDuration were 2, then 0.5 seconds before the end 0.25 would be left. The clamp
    // catches the last step, which may go below zero.
    float left = std::clamp(_gutsFadeProgress / GutsDuration, 0.0f, 1.0f);
    Guts->colour = {left, left, left, left};
    if (left > 0) return;
    // Ends the fading in OnFrame, even if the object were switched on again.
    _currentState = MonsterState::Faded;
    Object().SetActive(false);
}

REGISTER_TYPE(CakeMonsterCharacter)

}
