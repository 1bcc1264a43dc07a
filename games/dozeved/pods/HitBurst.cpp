/*
 * Plays the sound, paints each point of contact and sets off the particles of a pod that pops.
 */
#include "games/dozeved/pods/HitBurst.h"

namespace Kelvex::Games::Dozeved {

void HitBurst::OnCreated() { _painter = World::Now().Find<DecalPainter>(); }

void HitBurst::OnCollision(const Contact& contact) {
    auto& burst = _burstEmitter->Object();
    // Taken off the pod first, or it would vanish with it; it removes itself two seconds later.
    burst.SetParent(nullptr);
    burst.SetPosition(Object().Position());
    burst.SetActive(true);
    Animate::Call(burst, 2, {&burst, [&burst] { Destroy(burst); }});
    if (!SeedExplodeSounds.empty()) _audioSource->PlayOneShot(RandomItem(SeedExplodeSounds));
    Object().SetActive(false);
    for (auto& point : contact.points) _painter->Paint(point.at, point.normal, _splatCount, PlayerIndex);
    _burstEmitter->Play();
}

REGISTER_TYPE(HitBurst)

}
