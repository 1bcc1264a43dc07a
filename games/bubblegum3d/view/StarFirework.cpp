/*
 * Copies a particle effect to a place, with a random life from 0.2 to 0.5, and restarts it.
 */
#include "games/bubblegum3d/view/StarFirework.h"

#include "engine/random/Random.h"

namespace Kelvex::Games::Bubblegum3D {

void PlayStarFirework(const Ref<ParticleSystem>& original, Vec3 at) {
    auto& stars = Copy(original, at, Quat(1, 0, 0, 0));
    stars.life = Vec2(Random::Float(0.2f, 0.5f));
    stars.Restart();
}

}
