#pragma once
#include "core/audio/SimpleMixerSource.h"
#include "engine/drawing/ParticleSystem.h"
#include "games/snowtreasure/watcher/WatcherVisualsManager.h"

namespace Kelvex::Games::SnowTreasure {
class Anemometer;
class WindSource;
}

namespace Kelvex::Games::SnowTreasure::Watcher {

/// Lets the wind rise as the bear wakes: flurries as it stirs, a gale while it looks about.
class WindVisualsManager : public WatcherVisualsManager {
public:
    void OnCreated() override;

protected:
    void OnRestStart(const BehaviourSequenceEvent* event) override;
    void OnRestEnded(const BehaviourSequenceEvent& event) override;
    void OnWakingUpEnded(const BehaviourSequenceEvent& event) override;

private:
    /// Snow in the air, and its sound.
    struct Flurry {
        Ref<ParticleSystem> snow;
        Ref<Kelvex::Audio::SimpleMixerSource> sound;
        float fullRate = 0;
        Animation changing;
        void Blow(float rate, float volume, float duration);
    };

    Ref<Anemometer> anemometer;
    /// In rounds a minute.
    float minAneometerSpeed = 2.5f;
    /// How long it takes to calm down.
    float easeOffDuration = 1;
    Ref<WindSource> windSource;
    Ref<ParticleSystem> lightFlurry, heavyFlurry;
    float lightWindVol = 1, heavyWindVol = 0.7f;
    Ref<Kelvex::Audio::SimpleMixerSource> lightMixerSource, heavyMixerSource;
    float minWindForce = 0.2f, medianWindForce = 0.6f, maxWindForce = 1;

    Flurry _light, _heavy;
    DESCRIBE(WindVisualsManager, (WatcherVisualsManager), anemometer, minAneometerSpeed, easeOffDuration, windSource, lightFlurry, lightWindVol,
             lightMixerSource, heavyFlurry, heavyWindVol, heavyMixerSource, minWindForce, medianWindForce, maxWindForce)
};

}
