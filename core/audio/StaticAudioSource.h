#pragma once
#include "engine/sound/AudioSource.h"

namespace Kelvex::Audio {
using namespace Engine;

/// Offers the audio source beside it to the whole app, for one-shot effects.
///
///     if (auto source = StaticAudioSource::AudioSource()) source->PlayOneShot(_coinSound);
class StaticAudioSource : public Component {
public:
    using Needs = Companions<Engine::AudioSource>;
    /// That of the most recently created one; none without any.
    static Ref<Engine::AudioSource> AudioSource();

    void OnCreated() override;

    DESCRIBE(StaticAudioSource, (Component))
};

}
