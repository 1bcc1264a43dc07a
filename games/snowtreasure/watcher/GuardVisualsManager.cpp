/*
 * Drives the sleeper's animator, rotation, bubble, particles and snoring from the bear's events. A
 * rest first turns it to its resting pose, and the end of that turn starts the breathing routine
 * and the snoring. The end of the rest stops them, and the end of waking turns it to the alert
 * pose.
 */
#include "games/snowtreasure/watcher/GuardVisualsManager.h"

#include "engine/maths/Numbers.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure::Watcher {

void GuardVisualsManager::OnStarted() {
    WatcherVisualsManager::OnStarted();
    Object().SetLocalEuler(restingRotation);
    animator->SetBool("Sleeping", true);
    bubbleParentObj->SetActive(false);
    sleepingParticles->SetActive(false);
}

void GuardVisualsManager::Turn(Vec3 angles, float duration, Callback<> onComplete) {
    _turning.Stop();
    _turning = Animate::LocalEuler(Object(), angles, duration, {.onComplete = onComplete});
}

void GuardVisualsManager::OnRestStart(const BehaviourSequenceEvent*) {
    constexpr float liesDownIn = 0.5f;
    animator->SetBool("Sleeping", true);
    animator->SetBool("Alert", false);
    animator->SetBool("Angry", false);
    if (questionMarkAnimator) questionMarkAnimator->SetBool("Active", false);
    Turn(restingRotation, liesDownIn, {this, &GuardVisualsManager::FallAsleep});
}

void GuardVisualsManager::FallAsleep() {
    // The bear may be woken during the half second of lying down; without this check it would
    // snore and blow its bubble while up.
    if (CurrentState() != WatcherState::Sleeping) return;
    _breathing.Stop();
    if (bubbleEnabled) _breathing = StartRoutine(*this, Breathe());
    sleepingParticles->SetActive(true);
    if (!snoringSource->clip) return;
    snoringSource->Stop();
    // Each sleep joins the snoring at a random point of the clip.
    snoringSource->SetPosition(Random::Float(0, snoringSource->clip->Length()));
    snoringSource->Play();
}

Routine GuardVisualsManager::Breathe() {
    bubbleParentObj->SetLocalScale(0);
    bubbleParentObj->SetActive(true);
    _bubbleGrowth.Stop();
    _bubbleGrowth = Animate::Scale(*bubbleParentObj, minBubbleScale, bubbleInitialIncreaseDuration);
    co_await Seconds(bubbleInitialIncreaseDuration);
    // Swells from the smallest scale to the largest in one second and back in the next, so it
    // takes over from the growth without a jump. With the default scales it stands at 0.8 after
    // half a second and again after one and a half.
    for (double start = Time::Seconds(); CurrentState() == WatcherState::Sleeping; co_await NextFrame())
        bubbleParentObj->SetLocalScale(glm::mix(minBubbleScale, maxBubbleScale, PingPong(float(Time::Seconds() - start), 1)));
}

void GuardVisualsManager::OnRestEnded(const BehaviourSequenceEvent&) {
    animator->SetBool("Sleeping", false);
    // A fright that was told late belongs to the last time.
    animator->SetBool("Angry", false);
    _breathing.Stop();
    // The growth is an animation of its own, so stopping the breathing routine does not end it.
    _bubbleGrowth.Stop();
    // A bear woken before it fell asleep has no bubble out, and then nothing pops.
    if (bubbleEnabled && bubbleParentObj->IsActive()) {
        bubbleParentObj->SetActive(false);
        PopBubble();
    }
    sleepingParticles->SetActive(false);
    snoringSource->Stop();
    // A feigned waking gets no further than this, so its question mark stays until the next rest
    // starts.
    if (questionMarkAnimator) questionMarkAnimator->SetBool("Active", true);
}

void GuardVisualsManager::OnWakingUpEnded(const BehaviourSequenceEvent&) {
    constexpr float turnsIn = 0.35f;
    animator->SetBool("Alert", true);
    Turn(alertRotation, turnsIn);
    if (questionMarkAnimator) questionMarkAnimator->SetBool("Active", false);
}

void GuardVisualsManager::OnPlayersSpotted(const std::vector<Ref<Player>>&) {
    animator->SetBool("Angry", true);
    onPlayersSpottedFeedbacks();
}

REGISTER_TYPE(GuardVisualsManager)

}
