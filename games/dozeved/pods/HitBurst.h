#pragma once
#include "engine/drawing/ParticleSystem.h"
#include "engine/physics/PhysicsHooks.h"
#include "framework/game/Kit.h"
#include "games/dozeved/yard/DecalPainter.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Splat! What is heard and seen of a pod that pops.
class HitBurst : public Component {
public:
    /// Its set of paint.
    int PlayerIndex = 0;

    void OnCreated() override;
    void OnCollision(const Contact& contact);

private:
    /// Both outlive the pod by a moment.
    Ref<AudioSource> _audioSource;
    Ref<ParticleSystem> _burstEmitter;
    std::vector<AssetRef<AudioClip>> SeedExplodeSounds;
    /// For each point where it touches.
    int _splatCount = 10;

    Ref<DecalPainter> _painter;
    DESCRIBE(HitBurst, (Component), _audioSource, _burstEmitter, SeedExplodeSounds, _splatCount)
};

}
