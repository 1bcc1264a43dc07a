/*
 * Flies a treasure along fixed points into a box and reports when it lands. Each flight takes a
 * hidden object from a pool, dresses it as regular or golden by seed, and hides it again at the
 * end. The sound is apart from this and goes by how full the box is.
 */
#include "games/snowtreasure/treasure/Depositer.h"

#include "core/collections/RandomExtension.h"
#include "games/snowtreasure/treasure/Receptacle.h"

namespace Kelvex::Games::SnowTreasure {

REGISTER_TYPE(SnowTreasureCollectable)
REGISTER_TYPE(RegularCollectable)
REGISTER_TYPE(SpecialCollectable)
REGISTER_TYPE(CollectableParent)
REGISTER_TYPE(Depositer)
REGISTER_TYPE(DepositerSounds)

void SnowTreasureCollectable::Randomize(int seed) {
    if (meshRandomizer) meshRandomizer->Randomize(seed);
}
void SpecialCollectable::Randomize(int seed) {
    SnowTreasureCollectable::Randomize(seed);
    if (colourRandomizer) colourRandomizer->Randomize(seed);
}

void CollectableParent::HandleCollectableType(bool isSpecial, int seed) {
    regularCollectable->SetActive(!isSpecial);
    specialCollectable->SetActive(isSpecial);
    if (isSpecial) specialCollectable->Randomize(seed);
    else regularCollectable->Randomize(seed);
}

CollectableParent& Depositer::Take() {
    for (auto& idle : _pool)
        if (idle && !idle->Object().IsActive()) return *idle;
    // All are flying, so the pool grows by one. It never shrinks.
    return *_pool.emplace_back(Copy(collectableParent, positionTfsParent.Get()));
}

void Depositer::DepositCollectable(float duration, bool isSpecial, int seed, Callback<> onComplete) {
    auto& thing = Take();
    auto& object = thing.Object();
    // Being active is what marks it as taken, so this must come before the next Take.
    object.SetActive(true);
    thing.HandleCollectableType(isSpecial, seed);
    object.SetPosition(chestStartPos->Position());
    // Drawn without the seed, so the turn, unlike the look, can differ between devices.
    object.SetLocalEuler({Random::Float(0, 360), Random::Float(0, 360), Random::Float(0, 360)});
    std::vector<Vec3> way;
    for (auto& point : collectablePosTfs) way.push_back(point->Position());
    auto land = [object = Ref(object), onComplete] {
        // Hidden before the callback, so a deposit started there can use it again.
        object->SetActive(false);
        onComplete();
    };
    Animate::Along(object, way, duration, {.easing = ease, .onComplete = {this, land}}, {}, Animate::Through::Straight);
}

void DepositerSounds::PlayCollectableSound(bool isSpecialCollectable) {
    using GamesFramework::Utils::RandomExtension::RandomItem;
    float filled = receptacle->ReturnFillAmount();
    std::size_t third = filled < 0.33f ? 0 : filled < 0.66f ? 1 : 2;
    // Half full gives the middle third and 0.95. The list needs three entries, or at() throws.
    source->pitch = isSpecialCollectable ? 1 : pitchIncrements.at(third);
    source->PlayOneShot(RandomItem(isSpecialCollectable ? specialCollectableSounds : regularCollectableSounds));
    (isSpecialCollectable ? onSpecialCollectable : onRegularCollectable)();
}

}
