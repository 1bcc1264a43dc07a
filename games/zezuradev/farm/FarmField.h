#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Zezuradev {
using namespace Engine;

class FarmManager;
class FarmResource;

/// What a field gives: a small picture of it flies to the silo.
class FarmResourceType : public DataAsset {
public:
    AssetRef<Sprite> _icon;
    DESCRIBE(FarmResourceType, (), _icon)
};

/// A field of one kind. Its crops, or whatever else it gives, stand below it and ripen each by itself.
class FarmField : public Component {
public:
    static constexpr float BASE_RESOURCE_SPEED_MULTIPLIER = 1;
    /// How quickly all on it ripens.
    float ResourceSpeedMultiplier = BASE_RESOURCE_SPEED_MULTIPLIER;

    void Initialise(FarmManager& farm);
    bool IsHarvestable() const;
    /// The first crop that is ready; nothing when there is none.
    void HarvestResource();
    /// Lets it ripen so many times faster, for some seconds.
    void AddBonus(float multiplier, float duration);

    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<FarmResource> FirstReady() const;

    Ref<ParticleSystem> _harvestEffect;
    Ref<AudioSource> _harvestSound;
    float _harvestSoundMinPitch = 1, _harvestSoundMaxPitch = 1;
    AssetRef<FarmResourceType> _resourceType;

    std::vector<Ref<FarmResource>> _resources;
    Ref<FarmManager> _farm;
    float _remainingBonusDuration = 0;
    DESCRIBE(FarmField, (Component), _harvestEffect, _harvestSound, _harvestSoundMinPitch, _harvestSoundMaxPitch, _resourceType)
};

}
