#pragma once
#include "engine/drawing/ParticleSystem.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

/// Stars that fly where a sweet left or hit somebody: a copy of the effect, which ends by itself.
void PlayStarFirework(const Ref<ParticleSystem>& original, Vec3 at);

}
