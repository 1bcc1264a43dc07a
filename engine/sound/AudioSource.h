#pragma once
#include "engine/describe/Type.h"
#include "engine/sound/AudioClip.h"

namespace Engine {

/// Plays a clip, and any number of others once on top of it. Volume, pitch, looping and group may change
/// while it plays. The time scale does not touch it; it falls silent when it stops being live.
///
///     auto source = Object().Find<AudioSource>();
///     source->pitch = 1.1f;
///     source->Play();
///     source->PlayOneShot(_popSound, 0.5f);
///
/// Without a sound device everything goes on as if it were heard.
class AudioSource : public Component {
public:
    AssetRef<AudioClip> clip;
    float volume = 1, pitch = 1;
    bool loop = false;
    bool playWhenActivated = false;
    /// The mixer's group that it belongs to; none when empty.
    std::string group;

    /// Plays the clip from its start, or from where `SetPosition` put it while it was silent.
    void Play() { PlayDelayed(0); }
    void PlayDelayed(float seconds);
    void PlayOneShot(AssetRef<AudioClip> shot, float shotVolume = 1);
    /// Ends the clip and all one-shots.
    void Stop();
    /// Whether the clip is being played or waits for its delay; one-shots count too.
    bool IsPlaying() const;
    /// Seconds from the clip's start.
    float Position() const;
    void SetPosition(float seconds);

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    float _from = 0;
    DESCRIBE(AudioSource, (Component), clip, volume, pitch, loop, playWhenActivated, group, Play, PlayDelayed, Stop)
};

}
