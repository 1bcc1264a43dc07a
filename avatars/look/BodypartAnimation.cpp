/*
 * Takes single parts of a body to the middle of a move, holds them there and lets them go again.
 * Animate triggers the clip and plans a call for half its length, which sets the layer's speed to
 * 0 and marks it paused; an idle move sets the speed back to 1. Started and Paused, kept for each
 * layer, tell the guarded variants when to do nothing.
 */
#include "avatars/look/BodypartAnimation.h"

#include "engine/animation/Animate.h"
#include "engine/log/Log.h"

namespace Kelvex::GamesFramework::Characters {

using namespace Engine;

namespace {

float LengthOf(const std::string& clipName, const Animator& animator) {
    if (auto clip = AnimationUtil::FindClipByName(clipName, animator)) return clip->Length();
    Log::Error("Animation length not found for " + clipName);
    // With 0, Animate plans its pause without delay, and RunDuringAnimationAtTime calls its
    // function at once.
    return 0;
}

}

BodypartAnimationController::BodypartAnimationController(Animator& animator) : _animator(animator) {
    namespace Trigger = BodypartTriggerParam;
    namespace Int = BodypartIntParam;
    namespace Float = BodypartFloatParam;
    auto part = [](auto... names) { return std::make_shared<AnimationLayerModel>(AnimationLayerModel{names...}); };
    // The order must match AnimationLayer, whose values serve as indexes: Head 0, Arms 1, Legs 2,
    // Body 3.
    _layerState = {part(Trigger::Head, Int::HeadDirection, Float::HeadAnimationSpeed),
                   part(Trigger::Arms, Int::ArmsDirection, Float::ArmsAnimationSpeed),
                   part(Trigger::Legs, Int::LegsDirections, Float::LegsAnimationSpeed),
                   part(Trigger::Body, Int::BodyDirection, Float::BodyAnimationSpeed)};
}

void BodypartAnimationController::Animate(const BodypartMove& animation) {
    if (!_animator) return;
    auto layer = _layerState[std::size_t(animation.Layer)];
    if (animation.IsIdle) {
        // Before the middle, the planned pause is still to come and would halt a part already sent
        // back.
        if (!layer->Paused) return Log::Error("Playing ToIdle animation too soon!");
        _animator->SetNumber(layer->Speed, 1);
        layer->Paused = layer->Started = false;
        return;
    }
    float length = LengthOf(animation.Name, *_animator);
    _animator->SetTrigger(layer->Trigger);
    _animator->SetNumber(layer->Direction, float(animation.Index));
    layer->Started = true;
    // A clip of 2 seconds stops after 1. The layer is captured as a shared pointer, so it outlasts
    // the controller if need be.
    Engine::Animate::Call(*_animator, length / 2, [animator = _animator, layer] {
        animator->SetNumber(layer->Speed, 0);
        layer->Paused = true;
    });
}

void BodypartAnimationController::AnimateIfNotPaused(AnimationLayer layer, const BodypartMove& animation) {
    // The layer checked is the argument, but the one moved is animation.Layer, so the two must
    // agree.
    if (!IsLayerPaused(layer)) Animate(animation);
}
void BodypartAnimationController::AnimateIfNotPausedOrStarted(AnimationLayer layer, const BodypartMove& animation) {
    // Started is set at once and Paused only halfway, so this also refuses during the first half
    // of a move.
    if (!IsLayerStarted(layer)) AnimateIfNotPaused(layer, animation);
}

AssetRef<AnimationClip> AnimationUtil::FindClipByName(const std::string& clipName, const Animator& animator) {
    if (!animator.machine) return nullptr;
    for (auto& layer : animator.machine->layers)
        for (auto& state : layer.states) {
            if (state.clip && state.clip->name == clipName) return state.clip;
            // A state may blend several clips; these are searched as well, and the first exact
            // match wins.
            for (auto& mixed : state.mix)
                if (mixed.clip && mixed.clip->name == clipName) return mixed.clip;
        }
    return nullptr;
}

Routine AnimationUtil::RunDuringAnimationAtTime(Callback<> function, Ref<Animator> animator, std::string clipName,
                                                float normalizedTime) {
    float length = animator ? LengthOf(clipName, *animator) : 0;
    // At 0.25 of a clip of 2 seconds, the wait is 0.5 seconds.
    if (length > 0) co_await Seconds(length * normalizedTime);
    function();
}

}
