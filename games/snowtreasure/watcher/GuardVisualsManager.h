/*
 * Declares the sleeper's visuals: handlers for the bear's events, and the helpers they share for
 * turning, falling asleep and breathing. The running turn, bubble growth and breathing are kept as
 * members, because a later event has to stop what an earlier one began.
 */
#pragma once
#include "engine/animation/Animator.h"
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSource.h"
#include "games/snowtreasure/watcher/WatcherVisualsManager.h"

namespace Kelvex::Games::SnowTreasure::Watcher {

/// The sleeper itself: it snores behind a bubble, stirs, looks about and rages.
class GuardVisualsManager : public WatcherVisualsManager {
public:
    void PopBubble() { onAwakeFeedbacks(); }
    void OnStarted() override;

protected:
    void OnRestStart(const BehaviourSequenceEvent* event) override;
    void OnRestEnded(const BehaviourSequenceEvent& event) override;
    void OnWakingUpEnded(const BehaviourSequenceEvent& event) override;
    void OnPlayersSpotted(const std::vector<Ref<Player>>& players) override;

private:
    // Takes the place of a turn still under way, so only one at a time rotates the object.
    void Turn(Vec3 angles, float duration, Callback<> onComplete = {});
    void FallAsleep();
    // Grows the bubble from nothing to its smallest size, then lets it swell and shrink until the
    // bear no longer sleeps.
    Routine Breathe();

    Ref<Animator> animator;
    /// Plays when it has seen somebody.
    Event<> onPlayersSpottedFeedbacks;
    Vec3 restingRotation{0}, alertRotation{0};
    // When off, no breathing starts and waking pops nothing; particles and snoring go on as usual.
    bool bubbleEnabled = true;
    Ref<SceneObject> bubbleParentObj;
    Vec3 minBubbleScale{0.6f}, maxBubbleScale{1};
    /// Plays when the bubble pops.
    Event<> onAwakeFeedbacks;
    float bubbleInitialIncreaseDuration = 3;
    Ref<SceneObject> sleepingParticles;
    Ref<AudioSource> snoringSource;
    // May be left unset.
    Ref<Animator> questionMarkAnimator;

    Animation _turning, _bubbleGrowth;
    RunningRoutine _breathing;
    DESCRIBE(GuardVisualsManager, (WatcherVisualsManager), animator, onPlayersSpottedFeedbacks, restingRotation, bubbleEnabled, bubbleParentObj,
             minBubbleScale, maxBubbleScale, onAwakeFeedbacks, bubbleInitialIncreaseDuration, sleepingParticles, snoringSource, alertRotation,
             questionMarkAnimator, PopBubble)
};

}
