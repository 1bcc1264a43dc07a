/*
 * Behaviours that mostly react to being enabled, started or entering an animator state. Delayed
 * ones share the After routine, and the puff is a chain in which the end of each stage starts the
 * next. Pausing is counted across the whole process, while the other components keep their state
 * to themselves.
 */
#include "core/scenes/SmallBehaviours.h"

#include "core/audio/StaticAudioSource.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/random/Random.h"
#include "engine/routines/Routine.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace {

/// The panels that hold the game up now, and the pace that it had before the first of them.
struct Pause {
    // Goes up with each enabled panel and down with each disabled one; 0 means that time is not
    // held.
    int reasons = 0;
    float previousTimeScale = 1;
};
ProcessWide<Pause> paused;

// The action is taken by value, so the coroutine keeps its own copy through the wait.
Routine After(float seconds, Callback<> action) {
    co_await Seconds(seconds);
    action();
}

}

void ArrowController::OnStarted() {
    _animator = Object().Find<Animator>();
    StartRoutine(*this, After(_delayTimeSecconds, {this, &ArrowController::Play}));
}

void ArrowController::Play() {
    if (_animator) _animator->SetTrigger("Play");
}

void CoinsPoofEffect::Fade(float alpha, float duration) {
    _running.push_back(Animate::Value(*poofEffectImage, &Graphic::Opacity, &Graphic::SetOpacity, alpha, duration));
}

void CoinsPoofEffect::ScaleTo(float scale, float duration, void (CoinsPoofEffect::*then)()) {
    _running.push_back(Animate::Scale(*poofEffectObj, Vec3(scale), duration, {.onComplete = {this, then}}));
}

void CoinsPoofEffect::OnEnabled() {
    // Animations from an earlier showing must stop first, or their End could hide the puff in the
    // middle of the new one.
    for (auto& animation : std::exchange(_running, {})) animation.Stop();
    poofEffectObj->SetActive(false);
    // A fade of no length serves to set the starting opacity.
    Fade(fadedAlpha, 0);
    poofEffectObj->SetLocalScale(startScaleMultipler);
    if (auto source = Kelvex::Audio::StaticAudioSource::AudioSource(); source && poofSound)
        source->PlayOneShot(poofSound, 0.8f);
    poofEffectObj->SetActive(true);
    Fade(unfadedAlpha, scaleUpDuration);
    ScaleTo(holdScaleMultiplier, scaleUpDuration, &CoinsPoofEffect::Hold);
}

// The shake and the timer run side by side for the same time, and the timer leads on to Hide. With
// the default durations the whole puff takes 0.1 + 0.25 + 0.1 = 0.45 seconds.
void CoinsPoofEffect::Hold() {
    _running.push_back(Animate::Shake(*poofEffectObj, Animate::Of::LocalEuler, punchVector, holdDuration, punchVibrato,
                                      punchRandomness));
    _running.push_back(Animate::Call(*this, holdDuration, {this, &CoinsPoofEffect::Hide}));
}

void CoinsPoofEffect::Hide() {
    Fade(fadedAlpha, hideDuration);
    ScaleTo(endScaleMultiplier, hideDuration, &CoinsPoofEffect::End);
}

// The component's own object goes off too, so that switching it on again raises OnEnabled and
// replays the puff.
void CoinsPoofEffect::End() {
    poofEffectObj->SetActive(false);
    Object().SetActive(false);
}

void PauseTimeOnEnable::OnEnabled() {
    // Only the first panel stores the pace. At a pace of 0.5 the first stores 0.5; a second would
    // find 0, and storing that would leave the game stopped for good.
    if (paused->reasons++ == 0) paused->previousTimeScale = Time::Scale();
    Time::SetScale(0);
}

void PauseTimeOnEnable::OnDisabled() {
    if (--paused->reasons == 0) Time::SetScale(paused->previousTimeScale);
}

void AnimatorBoolToggle::OnEnabled() {
    if (animatorBoolName.empty())
        Log::Warning("The animatorBoolName on an AnimatorBoolToggle is null or empty}");
    else
        animatorBoolHash = Animator::Id(animatorBoolName);
}

void AnimatorBoolToggle::OnStateEnter(Animator& animator, const At&) {
    animator.SetBool(animatorBoolHash, boolValOnEnter);
}

// Writes the opposite of the entry value, not the value that the flag had before the state began.
void AnimatorBoolToggle::OnStateExit(Animator& animator, const At&) {
    animator.SetBool(animatorBoolHash, !boolValOnEnter);
}

REGISTER_TYPE(ArrowController)
REGISTER_TYPE(CoinsPoofEffect)
REGISTER_TYPE(PauseTimeOnEnable)
REGISTER_TYPE(AnimatorBoolToggle)
REGISTER_TYPE(AnimatorCall)
REGISTER_TYPE(StudentFrameSwitcher)

namespace Kelvex::Utils {

void SelfDestruct::OnStarted() {
    StartRoutine(*this, After(delay, {this, [this] { Destroy(Object()); }}));
}

void SelfDestruct::OnDisabled() {
    if (destroyOnDisable) Destroy(Object());
}

REGISTER_TYPE(SelfDestruct)

}

namespace Plugins::Runtime::Animators {

void AnimatorRandomBehaviour::OnStateEnter(Animator& animator, const At& at) {
    // No second fade is started while one is under way.
    if (isCrossFading || statesNames.empty()) return;
    int next = Animator::Id(statesNames[Random::Int(0, int(statesNames.size()))]);
    // Picking the current state means staying in it, so no fade is marked as running.
    if (next == at.name) return;
    isCrossFading = true;
    isCrossFadingFromThis = at.fullPath;
    animator.CrossFade(next, crossfadeTime, at.layer);
}

void AnimatorRandomBehaviour::OnStateExit(Animator&, const At& at) {
    // Only the exit of the state where the fade began ends it; exits of other states must not
    // clear the mark.
    if (at.fullPath != isCrossFadingFromThis) return;
    isCrossFading = false;
    isCrossFadingFromThis = -1;
}

REGISTER_TYPE(AnimatorRandomBehaviour)

}
