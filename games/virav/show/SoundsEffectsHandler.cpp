/*
 * Plays an object's sound on a bump or in a trigger, each if switched on, at a pitch drawn anew
 * every time.
 */
#include "games/virav/show/SoundsEffectsHandler.h"

namespace Kelvex::Games::Virav {

void ImpactSound::OnContactBegin(Contact& contact) {
    // The length is compared, so the direction of the bump does not matter.
    if (_playOnCollision && glm::length(contact.speed) > _velocityThreshold) Play();
}

void ImpactSound::OnTriggerBegin(Contact&) {
    if (_playOnTriggerEnter) Play();
}

void ImpactSound::Play() {
    _audioSource->pitch = Random::Float(_minPitch, _maxPitch);
    _audioSource->Play();
}

REGISTER_TYPE(SoundsEffectsHandler)
REGISTER_TYPE(ImpactSound)

}
