#pragma once
#include "engine/animation/Animate.h"
#include "engine/animation/Animator.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Image.h"

/// Self-contained components for short effects and housekeeping.

/// Starts its animator's "Play" some seconds after the scene: hints.
class ArrowController : public Engine::Component {
public:
    float Delay() const { return _delayTimeSecconds; }
    void SetDelay(float seconds) { _delayTimeSecconds = seconds; }

    void OnStarted() override;

private:
    void Play();
    float _delayTimeSecconds = 5;
    Engine::Ref<Engine::Animator> _animator;
    DESCRIBE(ArrowController, (Engine::Component), _delayTimeSecconds, SetDelay)
};

/// A puff that pops up, trembles and goes, each time its object is shown.
class CoinsPoofEffect : public Engine::Component {
public:
    void OnEnabled() override;

private:
    void Fade(float alpha, float duration);
    void ScaleTo(float scale, float duration, void (CoinsPoofEffect::*then)());
    void Hold();
    void Hide();
    void End();

    Engine::Ref<Engine::SceneObject> poofEffectObj;
    Engine::Ref<Engine::Image> poofEffectImage;
    float startScaleMultipler = 0.5f, holdScaleMultiplier = 0.9f, endScaleMultiplier = 0.5f;
    float scaleUpDuration = 0.1f, holdDuration = 0.25f, hideDuration = 0.1f;
    Engine::Vec3 punchVector{5, 5, 0};
    int punchVibrato = 10;
    float punchRandomness = 45;
    float fadedAlpha = 0, unfadedAlpha = 1;
    Engine::AssetRef<Engine::AudioClip> poofSound;
    std::vector<Engine::Animation> _running;
    DESCRIBE(CoinsPoofEffect, (Engine::Component), poofEffectObj, poofEffectImage, startScaleMultipler,
             holdScaleMultiplier, endScaleMultiplier, scaleUpDuration, holdDuration, hideDuration, punchVector,
             punchVibrato, punchRandomness, fadedAlpha, unfadedAlpha, poofSound)
};

/// Stops game time while its object is shown. Of several the last one that goes gives the game its pace back.
class PauseTimeOnEnable : public Engine::Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    DESCRIBE(PauseTimeOnEnable, (Engine::Component))
};

/// Sets a value of the animator while its state plays, and the opposite when that ends.
///
///     behaviours: [{AnimatorBoolToggle: {animatorBoolName: Calm}}]
class AnimatorBoolToggle : public Engine::StateBehaviour {
public:
    void OnEnabled() override;
    void OnStateEnter(Engine::Animator& animator, const At&) override;
    void OnStateExit(Engine::Animator& animator, const At&) override;

private:
    std::string animatorBoolName;
    bool boolValOnEnter = true;
    int animatorBoolHash = INT32_MIN;
    DESCRIBE(AnimatorBoolToggle, (), animatorBoolName, boolValOnEnter)
};

/// Calls operations of the animator's own object when its state begins and ends: a clip tells what happens in it.
///
///     behaviours: [{AnimatorCall: {onEnter: OnHandleTug}}]
class AnimatorCall : public Engine::StateBehaviour {
public:
    void OnStateEnter(Engine::Animator& animator, const At&) override { animator.Object().Send(onEnter); }
    void OnStateExit(Engine::Animator& animator, const At&) override { animator.Object().Send(onExit); }

private:
    std::string onEnter, onExit;
    DESCRIBE(AnimatorCall, (), onEnter, onExit)
};

/// Does nothing; scenes may carry it.
class StudentFrameSwitcher : public Engine::Component {
    DESCRIBE(StudentFrameSwitcher, (Engine::Component))
};

namespace Kelvex::Utils {
using namespace Engine;

/// Is gone some seconds after its scene's start, or when it is switched off.
class SelfDestruct : public Component {
public:
    void OnStarted() override;
    void OnDisabled() override;

private:
    float delay = 1;
    bool destroyOnDisable = false;
    DESCRIBE(SelfDestruct, (Component), delay, destroyOnDisable)
};

}

namespace Plugins::Runtime::Animators {
using namespace Engine;

/// Lets the animator go on from its state to one picked at random.
class AnimatorRandomBehaviour : public StateBehaviour {
public:
    void OnStateEnter(Animator& animator, const At& at) override;
    void OnStateExit(Animator& animator, const At& at) override;

private:
    /// A part of the state's length.
    float crossfadeTime = 0.1f;
    std::vector<std::string> statesNames;
    bool isCrossFading = false;
    int isCrossFadingFromThis = -1;
    DESCRIBE(AnimatorRandomBehaviour, (), crossfadeTime, statesNames)
};

}
