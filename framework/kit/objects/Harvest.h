#pragma once
#include <map>

#include "engine/animation/Animate.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// A thing to collect: it grows into the scene, is collected once, with glitter and a sound, and shrinks away.
///
///     - {name: Star, tag: Star, use: …, SphereCollider: {trigger: true}, HarvestableObject: {harvestEffectEmitter: Glitter}}
class HarvestableObject : public Component {
public:
    float summonDuration = 0.4f, unsummonDuration = 0.6f;
    Ref<ParticleSystem> glowEmitter, harvestEffectEmitter;
    Ref<AudioSource> harvestSoundEmitter;
    /// The effect stays behind at the parent when the thing is gone.
    bool useParentTfForHarvestFx = false;
    float minPitch = 0.9f, maxPitch = 1.1f;

    /// It has grown and can be collected.
    bool IsAlive() const { return _isAlive; }
    bool Harvested() const { return _harvested; }
    void Harvest();
    /// Shrinks it away, and ends it when its sound is over.
    void Unsummon();

    void OnCreated() override;
    void OnDisabled() override { _scaleAnimation.Stop(); }

private:
    void Summon();
    void End();

    bool _isAlive = false, _harvested = false;
    Vec3 _targetScale{1};
    Animation _scaleAnimation;
    DESCRIBE(HarvestableObject, (Component), summonDuration, unsummonDuration, glowEmitter, harvestEffectEmitter,
             harvestSoundEmitter, useParentTfForHarvestFx, minPitch, maxPitch, Harvest, Unsummon)
};

/// Collects what it touches, and tells whoever asked for things of that tag.
///
///     _harvester->RegisterTag("Star", {this, &Runner::Score});
class Harvester : public Component, public ITriggerBegin {
public:
    void RegisterTag(const std::string& tag, Callback<HarvestableObject&> callback) { _onHarvest[tag].Add(callback); }
    void OnTriggerBegin(Contact& contact) override;

private:
    std::map<std::string, Event<HarvestableObject&>> _onHarvest;
    DESCRIBE(Harvester, (Component))
};

}
