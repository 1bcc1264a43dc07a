/*
 * Harvests one ripe resource at a time from those found below the field, and passes its value on
 * to the farm. Initialise() has to come before the first harvest, which needs the farm. A bonus
 * changes the shared speed multiplier for a while, and OnFrame() puts it back.
 */
#include "games/zezuradev/farm/FarmField.h"

#include "games/zezuradev/farm/FarmManager.h"
#include "games/zezuradev/farm/FarmResource.h"

namespace Kelvex::Games::Zezuradev {

void FarmField::Initialise(FarmManager& farm) { _farm = farm; }

void FarmField::OnCreated() { _resources = Object().FindAllBelow<FarmResource>(); }

Ref<FarmResource> FarmField::FirstReady() const {
    auto found = std::ranges::find_if(_resources, [](auto& resource) { return resource->Harvestable(); });
    return found == _resources.end() ? nullptr : *found;
}
bool FarmField::IsHarvestable() const { return bool(FirstReady()); }

void FarmField::HarvestResource() {
    auto ready = FirstReady();
    if (!ready) return;
    Vec3 place = ready->HarvestEffectPoint()->Position();
    _harvestEffect->Object().SetPosition(place);
    _harvestEffect->Play();
    _harvestSound->pitch = Random::Float(_harvestSoundMinPitch, _harvestSoundMaxPitch);
    _harvestSound->PlayOneShot(_harvestSound->clip);
    _farm->ShowHarvest(*_resourceType, place);
    // Comes last because storing may end the play time.
    _farm->StoreHarvest(ready->Harvest());
}

void FarmField::AddBonus(float multiplier, float duration) {
    // A new bonus replaces one still running; neither the factors nor the times add up.
    ResourceSpeedMultiplier = multiplier;
    _remainingBonusDuration = duration;
}

void FarmField::OnFrame() {
    if (_remainingBonusDuration <= 0) return;
    _remainingBonusDuration -= Time::Step();
    if (_remainingBonusDuration <= 0) ResourceSpeedMultiplier = BASE_RESOURCE_SPEED_MULTIPLIER;
}

REGISTER_TYPE(FarmResourceType)
REGISTER_TYPE(FarmField)

}
