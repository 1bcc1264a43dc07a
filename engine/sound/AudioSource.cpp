/*
 * Passes what a source is asked to play on to the one SoundOutput and asks it for the state; only
 * a position set in silence is kept here.
 */
#include "engine/sound/AudioSource.h"

#include "engine/sound/SoundOutput.h"

namespace Engine {

using Part = SoundOutput::Part;

void AudioSource::OnEnabled() {
    if (playWhenActivated) Play();
}

void AudioSource::PlayDelayed(float seconds) {
    // The kept position is used up by this start, so the next one begins at 0.
    if (clip && IsLive()) SoundOutput::Now().Start(*this, clip, Part::Clip, 1, seconds, std::exchange(_from, 0));
}

void AudioSource::PlayOneShot(AssetRef<AudioClip> shot, float shotVolume) {
    if (shot && IsLive()) SoundOutput::Now().Start(*this, std::move(shot), Part::OneShot, shotVolume, 0, 0);
}

void AudioSource::Stop() { SoundOutput::Now().Stop(*this); }
bool AudioSource::IsPlaying() const { return SoundOutput::Now().IsPlaying(*this); }
float AudioSource::Position() const { return SoundOutput::Now().Position(*this).value_or(_from); }

void AudioSource::SetPosition(float seconds) {
    float position = std::clamp(seconds, 0.0f, clip ? clip->Length() : 0);
    // Starting again replaces the clip's voice and leaves one-shots alone.
    if (SoundOutput::Now().Position(*this))
        SoundOutput::Now().Start(*this, clip, Part::Clip, 1, 0, position);
    else
        _from = position;
}

REGISTER_TYPE(AudioSource)

}
