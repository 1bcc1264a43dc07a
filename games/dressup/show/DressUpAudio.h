#pragma once
#include "core/audio/SimpleMixerSource.h"

namespace Kelvex::Games::DressUp {
using namespace Engine;

struct DressUpSound {
    std::string audioName;
    AssetRef<AudioClip> audioClip;
    Audio::AudioChannel audioChannel = Audio::AudioChannel::World;
    float volume = 1, pitch = 1;
    bool playOnAwake = false, loop = false;
    DESCRIBE(DressUpSound, (), audioName, audioClip, audioChannel, volume, pitch, playOnAwake, loop)
};

/// All that the game sounds like, by name. Unknown names are silent.
///
///     DressUpAudio::Play("Drop");
class DressUpAudio : public Component {
public:
    void PlayAudio(const std::string& name) { DelayAudio(name, 0); }
    void DelayAudio(const std::string& name, float seconds);
    /// From so many seconds after its start.
    void PlayAudioAtTime(const std::string& name, float seconds);
    void StopAudio(const std::string& name);

    // The same for the scene's, if it has one.
    static void Play(const std::string& name) { Delay(name, 0); }
    static void Delay(const std::string& name, float seconds);
    static void Stop(const std::string& name);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    static Ref<DressUpAudio>& Instance();
    std::vector<DressUpSound> audioClips;
    std::vector<std::pair<std::string, Ref<AudioSource>>> _sources;
    DESCRIBE(DressUpAudio, (Component), audioClips, PlayAudio, StopAudio)
};

}
