/*
 * Grows a collectable to its full size, then shrinks and destroys it once collected. Harvester
 * starts this on touch: it looks for a grown collectable, harvests it and then calls those
 * registered for its tag.
 */
#include "framework/kit/objects/Harvest.h"

#include "engine/physics/Collider.h"
#include "engine/random/Random.h"

namespace Kelvex::Games::Common {

REGISTER_TYPE(HarvestableObject)
REGISTER_TYPE(Harvester)

void HarvestableObject::OnCreated() {
    // Must be read before Summon, which sets the scale to 0.
    _targetScale = Object().LocalScale();
    Summon();
}

void HarvestableObject::Summon() {
    Object().SetLocalScale(0);
    _scaleAnimation.Stop();
    _scaleAnimation = Animate::Scale(Object(), _targetScale, summonDuration,
                                     {.onComplete = {this, [this] { _isAlive = true; }}});
}

void HarvestableObject::Harvest() {
    // The exchange sets the flag and returns the old one, so effect, sound and shrinking start
    // only on the first call.
    if (std::exchange(_harvested, true)) return;
    if (harvestEffectEmitter) {
        if (useParentTfForHarvestFx) harvestEffectEmitter->Object().SetParent(Object().Parent().Get());
        harvestEffectEmitter->Play();
    }
    if (harvestSoundEmitter) {
        // Varies the pitch the emitter already has, rather than replacing it.
        harvestSoundEmitter->pitch *= Random::Float(minPitch, maxPitch);
        harvestSoundEmitter->Play();
    }
    Unsummon();
}

void HarvestableObject::Unsummon() {
    if (glowEmitter) glowEmitter->Stop();
    _scaleAnimation.Stop();
    _scaleAnimation = Animate::Scale(Object(), Vec3(0), unsummonDuration, {.onComplete = {this, &HarvestableObject::End}});
}

void HarvestableObject::End() {
    // The emitter may have been moved to the parent, where destroying this object would not take
    // it along.
    if (harvestEffectEmitter) Engine::Destroy(harvestEffectEmitter->Object());
    auto& sound = harvestSoundEmitter;
    float rest = sound && sound->clip && sound->IsPlaying() ? sound->clip->Length() - sound->Position() : 0;
    // With no clip playing there is nothing to wait for; otherwise the object stays until the rest
    // has passed, as it may carry the sound.
    if (rest <= 0) return Engine::Destroy(Object());
    Animate::Call(*this, rest, {this, [this] { Engine::Destroy(Object()); }});
}

void Harvester::OnTriggerBegin(Contact& contact) {
    auto found = contact.other ? contact.other->Object().Find<HarvestableObject>() : nullptr;
    if (!found || !found->IsAlive()) return;
    found->Harvest();
    // Uses find, so that a tag nobody asked for adds no empty entry.
    if (auto heard = _onHarvest.find(found->Object().Tag()); heard != _onHarvest.end()) heard->second(*found);
}

}
