#pragma once
#include "core/audio/SimpleMixer.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Audio {

/// Stands beside every audio source: routes it to its channel's mixer group and scales its volume by what
/// the mixer says. Whoever owns the sound changes the desired volume, never the audio source's.
class SimpleMixerSource : public Component {
public:
    using Needs = Companions<AudioSource>;

    AudioChannel Channel = AudioChannel::None;
    /// Raised when it has set itself up.
    Event<> onCreationComplete;

    float ActualVolume() const { return _actualVolume; }
    float DesiredVolume() const { return _desiredVolume; }
    Ref<AudioSource> Source() const { return _source; }

    void SetVolumeFactor(float factor);
    void SetDesiredVolume(float volume);
    /// Glides there in so many seconds of game time.
    void SetDesiredVolume(float volume, float duration);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Apply();

    Ref<AudioSource> _source;
    Ref<SimpleMixer> _mixer;
    float _actualVolume = 0, _desiredVolume = 0, _factor = 0;
    DESCRIBE(SimpleMixerSource, (Component), Channel, onCreationComplete)
};

}
