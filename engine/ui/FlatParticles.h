#pragma once
#include "engine/drawing/ParticleSystem.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// Paints the particles of its object's system as a part of the interface.
///
///     FlatParticles: {}
///     ParticleSystem: {follows: true, burst: 40, rate: 0, speed: [300, 700], gravity: 900, size: [16, 28]}
class FlatParticles : public Graphic {
public:
    using Needs = Companions<Rectangle, ParticleSystem>;
    void Paint(Painter& painter) override;
    void OnCreated() override;
    DESCRIBE(FlatParticles, (Graphic))
};

}
