/*
 * Builds a child object with its own source for each listed sound that has a clip, then finds
 * sources by name when asked to play or stop. The static calls go to the one registered instance
 * and do nothing while there is none.
 */
#include "games/dressup/show/DressUpAudio.h"

#include "engine/base/ProcessWide.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpSound)
REGISTER_TYPE(DressUpAudio)

Ref<DressUpAudio>& DressUpAudio::Instance() {
    static ProcessWide<Ref<DressUpAudio>> instance;
    return *instance;
}

void DressUpAudio::OnCreated() {
    // A second one removes its object before it has registered or built anything.
    if (Instance()) return Destroy(Object());
    Instance() = this;
    for (auto& sound : audioClips) {
        if (!sound.audioClip) continue;
        auto& object = SceneObject::Create(sound.audioName, &Object());
        // Set up before it comes to life.
        object.SetActive(false);
        auto& source = object.Add<AudioSource>();
        source.clip = sound.audioClip;
        source.volume = sound.volume;
        source.pitch = sound.pitch;
        source.loop = sound.loop;
        source.playWhenActivated = sound.playOnAwake;
        object.Add<Audio::SimpleMixerSource>().Channel = sound.audioChannel;
        object.SetActive(true);
        _sources.emplace_back(sound.audioName, source);
    }
}

void DressUpAudio::OnDestroyed() {
    // A surplus instance is destroyed too, and must not clear the entry of the one in use.
    if (Instance() == this) Instance() = nullptr;
}

void DressUpAudio::DelayAudio(const std::string& name, float seconds) {
    // The search goes on after a match, so sounds that share a name start together.
    for (auto& [sound, source] : _sources)
        if (sound == name) source->PlayDelayed(seconds);
}

void DressUpAudio::PlayAudioAtTime(const std::string& name, float seconds) {
    for (auto& [sound, source] : _sources) {
        if (sound != name) continue;
        source->Stop();
        source->SetPosition(seconds);
        source->Play();
    }
}

void DressUpAudio::StopAudio(const std::string& name) {
    for (auto& [sound, source] : _sources)
        if (sound == name) source->Stop();
}

void DressUpAudio::Delay(const std::string& name, float seconds) {
    if (auto audio = Instance()) audio->DelayAudio(name, seconds);
}
void DressUpAudio::Stop(const std::string& name) {
    if (auto audio = Instance()) audio->StopAudio(name);
}

}
