#pragma once
#include "core/audio/SimpleMixerSource.h"
#include "engine/animation/Animate.h"
#include "engine/drawing/ParticleSystem.h"

namespace Kelvex::Games::BalloonRide {
using namespace Engine;

/// The two colours of one part of the flame.
struct TransitionSet {
    Colour standardColor, specialColor;
    Animation TransitionTween;
    Colour ColourFor(bool special) const { return special ? specialColor : standardColor; }
    DESCRIBE(TransitionSet, (), standardColor, specialColor)
};
struct TransitionSet_SpriteRenderer : TransitionSet {
    Ref<SpriteRenderer> renderer;
    DESCRIBE(TransitionSet_SpriteRenderer, (TransitionSet), renderer)
};
/// A soft glow.
struct TransitionSet_Light : TransitionSet {
    Ref<SpriteRenderer> light;
    DESCRIBE(TransitionSet_Light, (TransitionSet), light)
};
/// Sparks of one colour, or between two.
struct TransitionSet_ParticleSystem : TransitionSet {
    Ref<ParticleSystem> particleSystem;
    Colour standardColor_Secondary, specialColor_Secondary;
    DESCRIBE(TransitionSet_ParticleSystem, (TransitionSet), particleSystem, standardColor_Secondary, specialColor_Secondary)
};

/// The burner's flame: its colours, and how it is heard. The balloon's animation makes it as large as it burns.
class BR_Flame : public Component {
public:
    /// In so many seconds.
    void SetToSpecialColour(float duration) { ChangeColour(true, duration); }
    void SetToDefaultColour(float duration) { ChangeColour(false, duration); }
    bool IsSpecialColour() const { return isSpecialColour; }
    /// The pilot pulls the burner's handle.
    void OnHandleTug();
    void OnFrame() override;

private:
    void ChangeColour(bool special, float duration);
    void Change(TransitionSet& set, const Ref<SpriteRenderer>& renderer, float duration);

    std::vector<TransitionSet_SpriteRenderer> spriteRendererSets;
    std::vector<TransitionSet_Light> lightSets;
    std::vector<TransitionSet_ParticleSystem> particleSystemSets;
    /// It is heard when it is wider than the least.
    float minXScale = 0.15f, maxXScale = 1.3f;
    Ref<Audio::SimpleMixerSource> flameAudioSource;
    float minVolume = 0, maxVolume = 1;
    Ref<AudioSource> burnerAudioSource;
    AssetRef<AudioClip> burnerAudioClip;
    bool isSpecialColour = false;
    DESCRIBE(BR_Flame, (Component), spriteRendererSets, lightSets, particleSystemSets, minXScale, maxXScale, flameAudioSource, minVolume,
             maxVolume, burnerAudioSource, burnerAudioClip)
};

/// Stands beside the balloon's animator and passes on what its clips tell.
class BR_HotAirBalloonAnimationEventHandler : public Component {
public:
    void OnHandleTug();

private:
    Ref<BR_Flame> flame;
    DESCRIBE(BR_HotAirBalloonAnimationEventHandler, (Component), flame, OnHandleTug)
};

}
