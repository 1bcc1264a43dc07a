/*
 * Makes anemometer, wind force, snow and sound follow the bear. A rest calms them all, its end
 * brings the light flurry, and the end of waking swaps that for the heavy one. Each Flurry changes
 * its snow and its sound together through Blow and holds the fade of its own particles.
 */
#include "games/snowtreasure/watcher/WindVisualsManager.h"

#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/wind/Wind.h"

namespace Kelvex::Games::SnowTreasure::Watcher {

void WindVisualsManager::Flurry::Blow(float rate, float volume, float duration) {
    changing.Stop();
    changing = Animate::Value(*snow, [snow = snow] { return snow->rate; }, [snow = snow](float now) { snow->rate = now; }, rate, duration);
    sound->SetDesiredVolume(volume, duration);
}

void WindVisualsManager::OnCreated() {
    // The rates set in the scene count as full strength, so they are read before the loop below
    // sets them to 0.
    _light = {.snow = lightFlurry, .sound = lightMixerSource, .fullRate = lightFlurry->rate};
    _heavy = {.snow = heavyFlurry, .sound = heavyMixerSource, .fullRate = heavyFlurry->rate};
    windSource->SetNewWindForce(minWindForce, 0);
    for (auto& snow : {lightFlurry, heavyFlurry}) {
        snow->rate = 0;
        snow->Object().SetActive(true);
    }
}

void WindVisualsManager::OnRestStart(const BehaviourSequenceEvent* event) {
    // At the start of the match there is nothing to ease off, so calm is set at once.
    float duration = event ? easeOffDuration : 0;
    anemometer->SetWindSpeed(minAneometerSpeed, duration);
    windSource->SetNewWindForce(minWindForce, duration);
    _light.Blow(0, 0, duration);
    _heavy.Blow(0, 0, duration);
}

void WindVisualsManager::OnRestEnded(const BehaviourSequenceEvent& event) {
    constexpr float quick = 80, rises = 1;
    auto duration = float(event.TimeRemaining());
    anemometer->SetWindSpeed(quick, duration);
    windSource->SetNewWindForce(medianWindForce, rises);
    // The heavy flurry is left alone here: a feigned waking, which ends in sleep again, gets the
    // light one only.
    _light.Blow(_light.fullRate, lightWindVol, duration);
}

void WindVisualsManager::OnWakingUpEnded(const BehaviourSequenceEvent& event) {
    constexpr float quickest = 180, rises = 1;
    auto duration = float(event.TimeRemaining());
    anemometer->SetWindSpeed(quickest, duration);
    windSource->SetNewWindForce(maxWindForce, rises);
    _light.Blow(0, 0, duration);
    _heavy.Blow(_heavy.fullRate, heavyWindVol, duration);
}

REGISTER_TYPE(WindVisualsManager)

}
