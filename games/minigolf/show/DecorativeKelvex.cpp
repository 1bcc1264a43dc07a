/*
 * Plays the dog's movements and its bark, skipping what is not set. A touch by the ball passes
 * through the cooldown, while direct calls to Bark or BackflipAndBark neither wait for it nor
 * start it.
 */
#include "games/minigolf/show/DecorativeKelvex.h"

#include "engine/physics/Collider.h"
#include "games/minigolf/MiniGolfConstants.h"

using namespace Engine;

REGISTER_TYPE(DecorativeKelvex)

void DecorativeKelvex::Backflip() {
    if (animator) animator->Play("Backflip", 0);
}

void DecorativeKelvex::Bark() {
    if (audioSource && barkClip) audioSource->PlayOneShot(barkClip);
    if (!animator) return;
    animator->Play("Bark", 1);
    animator->Play("BrowRaise", 2);
}

void DecorativeKelvex::BackflipAndBark() {
    Backflip();
    Bark();
}

void DecorativeKelvex::OnContactBegin(Contact& contact) {
    if (contact.other && !contact.other->IsTrigger() &&
        contact.other->Object().Tag() == Kelvex::Games::MiniGolf::MiniGolfConstants::Tags::PLAYER)
        OnHitByPlayer();
}

void DecorativeKelvex::OnHitByPlayer() {
    if (!HasActiveCooldown()) Bark();
}

bool DecorativeKelvex::HasActiveCooldown() {
    if (_cooldownTween.IsActive()) return true;
    // The call does nothing when it comes: the animation serves as a timer. Asking thus has a side
    // effect, so ask once for each hit.
    _cooldownTween = Animate::Call(*this, COOLDOWN_DELAY, {[] {}});
    return false;
}
