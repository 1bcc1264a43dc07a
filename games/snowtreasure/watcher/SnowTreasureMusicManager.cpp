/*
 * Fades the music down when the bear's rest ends and up again when a rest starts. Both ways lead
 * through ChangeVolume, which keeps the one running fade, so a quick change of state turns the
 * volume round instead of setting two fades against each other.
 */
#include "games/snowtreasure/watcher/SnowTreasureMusicManager.h"

#include "core/audio/SimpleMixerSource.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/watcher/BehaviourSequence.h"

namespace Kelvex::Games::SnowTreasure {

namespace {
constexpr float quietVolume = 0.05f, changesIn = 0.5f;
}

void SnowTreasureMusicManager::OnStarted() {
    auto mixer = musicSource->Object().Find<Kelvex::Audio::SimpleMixerSource>();
    // Read only once: a second start while the music is quiet would otherwise take the low volume
    // for the normal one.
    if (!_defaultVolume) _defaultVolume = mixer->DesiredVolume();
    SnowTreasureEvents::Instance()->onRestEnd.Add({this, &SnowTreasureMusicManager::Quieten});
    SnowTreasureEvents::Instance()->onRestStart.Add({this, &SnowTreasureMusicManager::Normalise});
}

void SnowTreasureMusicManager::Quieten() { SetToQuietVolume(changesIn); }
void SnowTreasureMusicManager::Normalise() { SetToNormalVolume(changesIn); }

void SnowTreasureMusicManager::SetToQuietVolume(float transitionDuration, Callback<> onComplete) {
    ChangeVolume(quietVolume, transitionDuration, onComplete);
}
void SnowTreasureMusicManager::SetToNormalVolume(float transitionDuration) { ChangeVolume(*_defaultVolume, transitionDuration); }

void SnowTreasureMusicManager::ChangeVolume(float volume, float duration, Callback<> onComplete) {
    auto mixer = musicSource->Object().Find<Kelvex::Audio::SimpleMixerSource>();
    _change.Stop();
    // The start is read from the mixer, so a fade cut short at 0.5 is taken up from 0.5.
    _change = Animate::Value(
        *mixer, [mixer] { return mixer->DesiredVolume(); }, [mixer](float now) { mixer->SetDesiredVolume(now); }, volume, duration,
        {.easing = Easing::Linear, .onComplete = onComplete});
}

REGISTER_TYPE(SnowTreasureMusicManager)

}
