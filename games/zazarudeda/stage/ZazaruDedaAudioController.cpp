/*
 * Changes the music in two steps: a short clip plays once, and a timer event then starts the
 * looping tune. The timer moves on in OnFrame.
 */
#include "games/zazarudeda/stage/ZazaruDedaAudioController.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::ZazaruDeda {

void ZazaruDedaAudioController::OnFrame() { _timer.Tick(Time::Step()); }

void ZazaruDedaAudioController::EnterPlayTime() {
    // The exchange sets the new mode and returns the old one, so a repeated call neither restarts
    // the music nor adds another timer event.
    if (!std::exchange(_questionTime, false)) return;
    Play(_transitionToPlayTime, false);
    _timer.AddEvent(TRANSITION_TO_PLAY_TIME_DURATION, {this, [this] { Play(_playTimeMusic, true); }});
}

void ZazaruDedaAudioController::EnterQuestionTime() {
    if (std::exchange(_questionTime, true)) return;
    Play(_transitionToQuestionTime, false);
    _timer.AddEvent(TRANSITION_TO_QUESTION_TIME_DURATION, {this, [this] { Play(_questionTimeMusic, true); }});
}

void ZazaruDedaAudioController::Play(const AssetRef<AudioClip>& clip, bool loop) {
    _musicSource->Stop();
    _musicSource->clip = clip;
    _musicSource->loop = loop;
    _musicSource->Play();
}

REGISTER_TYPE(ZazaruDedaAudioController)

}
