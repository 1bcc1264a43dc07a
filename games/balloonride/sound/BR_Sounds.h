#pragma once
#include "core/audio/SimpleMixerSource.h"
#include "engine/routines/Routine.h"
#include "games/balloonride/flight/BR_HeightTracker.h"

namespace Kelvex::Games::BalloonRide {

/// A tune with a beginning of its own, which then goes round and round.
class BR_MusicManager : public Component {
public:
    void OnStarted() override;

private:
    Routine PlayLoopAfterStart();
    bool musicEnabled = true;
    Ref<AudioSource> musicAudioSource, musicAudioSourceLoop;
    AssetRef<AudioClip> musicClipStart, musicClipLoop;
    DESCRIBE(BR_MusicManager, (Component), musicEnabled, musicAudioSource, musicAudioSourceLoop, musicClipStart, musicClipLoop)
};

/// The higher, the louder the wind. Nothing is heard before the balloon has moved.
class BR_WindAmbienceManager : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<Audio::SimpleMixerSource> windAmbienceSource;
    Ref<BR_HeightTracker> heightTracker;
    float minVolume = 0.1f, maxVolume = 1;
    /// In metres: from here on it is as loud as it gets.
    int maxHeightForWind = 600;
    int previousHeight = 0;
    float previousProgress = 0;
    DESCRIBE(BR_WindAmbienceManager, (Component), windAmbienceSource, heightTracker, minVolume, maxVolume, maxHeightForWind)
};

}
