/*
 * Sets the flame's volume from its width each frame, and changes its colours when told: sprites
 * and glows fade, while sparks switch without a fade. ChangeColour must set isSpecialColour first,
 * because Change reads its target from that field.
 */
#include "games/balloonride/flame/BR_Flame.h"

#include "core/helpers/MathHelpers.h"

namespace Kelvex::Games::BalloonRide {

void BR_Flame::OnFrame() {
    if (!flameAudioSource) return;
    bool burns = MathHelpers::ReturnFloatProgress(Object().LocalScale().x, minXScale, maxXScale) > 0;
    flameAudioSource->SetDesiredVolume(burns ? maxVolume : minVolume);
}

void BR_Flame::OnHandleTug() {
    if (burnerAudioSource && burnerAudioSource->volume > 0) burnerAudioSource->PlayOneShot(burnerAudioClip);
}

void BR_Flame::ChangeColour(bool special, float duration) {
    isSpecialColour = special;
    for (auto& set : spriteRendererSets) Change(set, set.renderer, duration);
    for (auto& set : lightSets) Change(set, set.light, duration);
    for (auto& set : particleSystemSets) {
        if (!set.particleSystem) continue;
        auto& colours = set.particleSystem->colours;
        // The number of colours already there tells a range from a single colour, so sparks set up
        // with one never gain a second.
        if (colours.size() > 1) colours = {set.ColourFor(special), special ? set.specialColor_Secondary : set.standardColor_Secondary};
        else colours = {set.ColourFor(special)};
    }
}

void BR_Flame::Change(TransitionSet& set, const Ref<SpriteRenderer>& renderer, float duration) {
    if (!renderer) return;
    // The old fade has to stop first, or two would write to the same colour when answers come
    // quickly.
    set.TransitionTween.Stop();
    set.TransitionTween = Animate::Value(*renderer, &SpriteRenderer::colour, [](SpriteRenderer& r, Colour c) { r.colour = c; },
                                         set.ColourFor(isSpecialColour), duration);
}

void BR_HotAirBalloonAnimationEventHandler::OnHandleTug() {
    if (flame) flame->OnHandleTug();
}

REGISTER_TYPE(TransitionSet_SpriteRenderer)
REGISTER_TYPE(TransitionSet_Light)
REGISTER_TYPE(TransitionSet_ParticleSystem)
REGISTER_TYPE(BR_Flame)
REGISTER_TYPE(BR_HotAirBalloonAnimationEventHandler)

}
