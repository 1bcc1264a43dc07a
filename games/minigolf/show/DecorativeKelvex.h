#pragma once
#include "engine/animation/Animate.h"
#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/sound/AudioSource.h"

/// The dog beside the course. It barks when the ball hits it, and somersaults for a hole.
class DecorativeKelvex : public Engine::Component, public Engine::IContactBegin {
public:
    void Backflip();
    void Bark();
    void BackflipAndBark();
    void OnHitByPlayer();
    void OnContactBegin(Engine::Contact& contact) override;

private:
    /// In seconds, from one bark to the next.
    static constexpr float COOLDOWN_DELAY = 1;

    /// Whether it barked a moment ago; if not, the next second begins.
    bool HasActiveCooldown();

    Engine::Ref<Engine::AudioSource> audioSource;
    Engine::AssetRef<Engine::AudioClip> barkClip;
    Engine::Ref<Engine::Animator> animator;
    Engine::Animation _cooldownTween;
    DESCRIBE(DecorativeKelvex, (Engine::Component), audioSource, barkClip, animator, OnHitByPlayer)
};
