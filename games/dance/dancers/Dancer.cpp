/*
 * Runs one place on the dance floor: it puts an avatar there, turns hits into a streak of dances
 * and moves the dancer between two fixed points. A hit starts or prolongs the streak, while a miss
 * or OnFrame's timeout ends it. What the body does is left to the animation service, which reads
 * the animator found in OnPlaced. OnAnimationFinish keeps the dances coming for as long as the
 * streak lasts.
 */
#include "games/dance/dancers/Dancer.h"

#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/dance/dancers/DanceAIController.h"
#include "games/dance/dancers/DancerAnimationService.h"

namespace Kelvex::Games::Dance {

void Dancer::OnCreated() {
    _placed = Object().Find<Avatar3D::PlacedAvatar>();
    _placed->machine = animatorController;
    _placed->onPlaced.Add({this, &Dancer::OnPlaced});
    _view = Object().Find<Network::NetworkView>();
    // Both ends of the walk are fixed here, from where the object stands at creation; the far end
    // lies 1.2 metres along z.
    startPosition = Object().LocalPosition();
    endPosition = startPosition + Vec3(0, 0, WALK_DISTANCE);
}

// Who dances

void Dancer::SpawnBotAvatar() {
    // Spawn goes first because it calls RemoveAvatar, which clears _isBot and stops the AI. Marked
    // as a bot any earlier, the dancer would lose the mark again at once.
    Spawn(-1);
    _isBot = true;
    ai->ActivateAI(*this);
}

void Dancer::Spawn(int userId) {
    RemoveAvatar();
    _placed->Show(userId);
}

void Dancer::RemoveAvatar() {
    // The exchange reads and clears the flag in one go, so the AI is stopped only if a bot was
    // dancing here.
    if (std::exchange(_isBot, false)) ai->Deactivate();
    // This has to come before _animator is cleared, since the service passes over a dancer without
    // an animator and StopDancing would not reach it.
    StopSuccessfulStreak(true);
    _animator = nullptr;
    _placed->RemoveAvatar();
}

void Dancer::OnPlaced() {
    auto avatar = _placed->Avatar();
    if (!avatar) return Log::Error("[Dancer] AvatarAssetBundleLoader.Collection is null.");
    avatar->Object().SetLocalScale(AVATAR_SCALE);
    _hasWheelchair = avatar->HasWheelchair();
    _animator = avatar->Object().Find<Engine::Animator>();
    if (!_animator) return Log::Error("[Dancer] The avatar of " + Object().Name() + " has no animator.");
    // A layer that the animator lacks falls back to layer 0.
    wholeBodyAnimLayer = _animator->LayerNamed("Whole").value_or(0);
    headAnimLayer = _animator->LayerNamed("Head").value_or(0);
}

// Hits and misses

bool Dancer::Accept(const char* call) {
    // A call that has a sender is judged by the place alone and returns here, so it is not sent
    // round again. A call without one is always accepted, and passed on only when this is the
    // device's own dancer, online and not a bot.
    if (auto sender = _view->Sender()) return World::Now().Find<Multiplayer::MultiplayerPlayerManager>()->PlayerAt(_place) == sender;
    if (!_isBot && !_view->Connection().IsOffline() && _view->IsMine()) _view->Call(Network::To::Others, call);
    return true;
}

void Dancer::OnSuccessfulHit() {
    if (!Accept("OnSuccessfulHit")) return;
    currentSuccessStreakTime = 0;
    if (!isInSuccessStreak) return StartSuccessfulStreak();
    // This only queues a dance, and does nothing if one is queued already. It normally begins when
    // the present one ends and OnAnimationFinish is called.
    animationService->SetRandomDanceAnimation(*this, true);
    // An idle animator has no dance whose end could start the queued one, so it is started here.
    // During a blend it is left alone.
    if (_animator && _animator->GetBool("IsIdle") && !_animator->IsBlending(wholeBodyAnimLayer)) animationService->StartDancing(*this);
}

void Dancer::OnMissHit() {
    if (!Accept("OnMissHit")) return;
    // With false the animator gets no StopDancing trigger. The streak flag is down, though, so
    // OnAnimationFinish starts no further dance.
    StopSuccessfulStreak(false);
    animationService->ResetSuccess(*this);
    animationService->TriggerWobble(*this);
}

void Dancer::StartSuccessfulStreak() {
    ShowStreak(true);
    animationService->SetRandomDanceAnimation(*this, true);
    animationService->StartDancing(*this);
    animationService->SetSuccess(*this);
}

void Dancer::StopSuccessfulStreak(bool playTimeOver) {
    ShowStreak(false);
    animationService->ResetSuccess(*this);
    if (playTimeOver) animationService->StopDancing(*this);
}

void Dancer::ShowStreak(bool dances) {
    isInSuccessStreak = dances;
    if (glow) glow->SetActive(dances);
}

void Dancer::OnAnimationFinish() {
    // If no hit has queued a new dance, the number set last still stands in the animator and that
    // dance is started again.
    if (isInSuccessStreak) animationService->StartDancing(*this);
}

void Dancer::Disappointed() {
    if (_animator) _animator->Play("Disappointed", headAnimLayer);
}

void Dancer::TriggerAnimation(const char* trigger) {
    if (_animator) _animator->SetTrigger(trigger);
}

// Walking onto the floor and back

void Dancer::Walk(WalkState state) {
    walkState = state;
    // State and time are set before anything else, because TurnWheels reads the state and
    // KeepWalking measures its progress from this moment.
    walkStartTime = Time::Seconds();
    if (state == WalkState::Forward) animationService->TriggerWalkForward(*this);
    else animationService->TriggerWalkBackward(*this);
    TurnWheels();
}

void Dancer::KeepWalking() {
    // The share of the way covered, from 0 to 1: after 0.6 seconds it is 0.6 * 1 / 1.2 = 0.5, and
    // after 1.2 seconds the walk is complete. The clamp keeps a long frame from overshooting.
    float part = glm::clamp(float(Time::Seconds() - walkStartTime) * WALK_SPEED / WALK_DISTANCE, 0.0f, 1.0f);
    bool forward = walkState == WalkState::Forward;
    auto goal = forward ? endPosition : startPosition;
    Object().SetLocalPosition(glm::mix(forward ? startPosition : endPosition, goal, part));
    if (glm::distance(Object().LocalPosition(), goal) > POSITION_TOLERANCE) return;
    // None stops OnFrame from calling KeepWalking and makes TurnWheels choose the idle wheels, so
    // it must be set before that call.
    walkState = WalkState::None;
    TurnWheels();
}

void Dancer::TurnWheels() {
    auto avatar = _placed->Avatar();
    if (!avatar || !_hasWheelchair) return;
    if (walkState == WalkState::Forward) avatar->WheelchairWalk();
    else if (walkState == WalkState::Backward) avatar->WheelchairWalkBackwards();
    else avatar->WheelchairIdle();
}

void Dancer::OnFrame() {
    // The time is added only during a streak, and each accepted hit sets it back to 0. A bot that
    // waits 3 seconds between hits therefore drops out after 2 and starts a new streak with its
    // next hit.
    if (isInSuccessStreak && (currentSuccessStreakTime += Time::Step()) >= SUCCESSFUL_STREAK_TIMEOUT) StopSuccessfulStreak(false);
    if (walkState != WalkState::None) KeepWalking();
}

REGISTER_TYPE(Dancer)

}
