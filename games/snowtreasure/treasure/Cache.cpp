/*
 * Adds what is brought home to the score and lets number, sparks, sound and heap follow, each
 * larger or smaller by the amount.
 */
#include "games/snowtreasure/treasure/Cache.h"

#include "games/snowtreasure/SnowTreasureSingleton.h"

namespace Kelvex::Games::SnowTreasure {

void Cache::OnStarted() {
    // Something may have been added before the start, and must not be shown as 0.
    if (_store) return;
    scoreDisplay->UpdateScore(0, 0);
    SetFilled(0, 0);
}

void Cache::AddTo(int amount, float duration) {
    _store += amount;
    scoreDisplay->UpdateScore(_store, duration);
    onCaching(amount);
    bool isMuch = amount >= MAJOR_CACHE_THRESHOLD;
    if (auto& sparks = isMuch ? majorCacheParticlesParent : minorCacheParticlesParent) {
        // Off and on again, so that sparks still active start anew.
        sparks->SetActive(false);
        sparks->SetActive(true);
    }
    if (auto& sounds = SnowTreasureSingleton::Instance()->AudioManager()) sounds->Play(isMuch ? MAJOR_CACHE_SOUND : MINOR_CACHE_SOUND);
    SetFilled(float(std::clamp(_store, 0, visualFillCapacity)) / float(visualFillCapacity), duration);
}

REGISTER_TYPE(Cache)

}
