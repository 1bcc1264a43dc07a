/*
 * Plays an opening tune once and then a loop, and lets the wind's volume follow the balloon's
 * height.
 */
#include "games/balloonride/sound/BR_Sounds.h"

#include <algorithm>

#include "engine/maths/Numbers.h"

namespace Kelvex::Games::BalloonRide {

void BR_MusicManager::OnStarted() {
    musicAudioSource->SetOn(musicEnabled);
    musicAudioSourceLoop->SetOn(musicEnabled);
    if (!musicEnabled) return;
    musicAudioSource->clip = musicClipStart;
    musicAudioSource->loop = false;
    musicAudioSource->Play();
    musicAudioSourceLoop->clip = musicClipLoop;
    musicAudioSourceLoop->loop = true;
    StartRoutine(*this, PlayLoopAfterStart());
}

Routine BR_MusicManager::PlayLoopAfterStart() {
    co_await Until([this] { return !musicAudioSource->IsPlaying(); });
    musicAudioSourceLoop->Play();
}

void BR_WindAmbienceManager::OnStarted() {
    windAmbienceSource->SetDesiredVolume(0);
    // Taking the height at the start as already known keeps the volume at 0 until it changes.
    previousHeight = heightTracker->ConvertedHeight();
}

void BR_WindAmbienceManager::OnFrame() {
    int height = heightTracker->ConvertedHeight();
    if (height == previousHeight) return;
    previousHeight = height;
    // With the default values, 300 m gives 0.5 and a volume of 0.55. Back at 0 m it is 0.1, not
    // silence.
    float progress = float(std::clamp(height, 0, maxHeightForWind)) / float(maxHeightForWind);
    if (AreNear(progress, previousProgress)) return;
    previousProgress = progress;
    windAmbienceSource->SetDesiredVolume(std::lerp(minVolume, maxVolume, progress));
}

REGISTER_TYPE(BR_MusicManager)
REGISTER_TYPE(BR_WindAmbienceManager)

}
