/*
 * Plays and stops sounds on request: ProcessJob tells the kinds of message apart, FindAudio turns
 * a sound and a variant into a clip, and PlayAudio starts it on an instance of the template. The
 * sources stay in activeSounds, where StopAudio looks for them by clip. OnFrame takes out those
 * that have ended and releases them.
 */
#include "games/pegboard/sound/PegboardAudioManager.h"

namespace Kelvex::Games::Pegboard {

using CannonBall::Poolable;

void PegboardAudioManager::ProcessJob(const PegboardMessage& message) {
    // A message of another kind falls through and does nothing. The internal kind names its
    // variant and is not left to chance.
    if (auto* play = dynamic_cast<const PegboardAudioStateMessage*>(&message))
        ProcessAudioStateMessage(play->PegboardAudioEnum(), play->SpecificAudio(), play->RandomAudio());
    else if (auto* stop = dynamic_cast<const PegboardAudioStopStateMessage*>(&message)) ProcessStopAudioStateMessage(*stop);
    else if (auto* own = dynamic_cast<const PegboardInternalAudioStateMessage*>(&message))
        ProcessAudioStateMessage(own->pegboardAudioEnum, own->specificAudio, false);
}

void PegboardAudioManager::ProcessAudioStateMessage(PegboardAudioEnums sound, int variant, bool random) {
    AssetRef<AudioClip> clip;
    if (auto* found = FindAudio(sound, variant, random, clip)) PlayAudio(clip, found->loop);
}

void PegboardAudioManager::ProcessStopAudioStateMessage(const PegboardAudioStopStateMessage& message) {
    StopAudio(message.AudioToStop(), message.SpecificAudio());
}

const PegboardSound* PegboardAudioManager::FindAudio(PegboardAudioEnums sound, int variant, bool random, AssetRef<AudioClip>& clip) const {
    for (auto& entry : pegboardSounds) {
        if (entry.audioEnum != sound) continue;
        int count = int(entry.audioClips.size()), index = random ? Random::Int(0, count) : variant;
        // With three clips the variants 0 to 2 pass; -1 or 3 moves on to the next entry for the
        // same sound, and so does an entry without clips.
        if (index < 0 || index >= count) continue;
        clip = entry.audioClips[std::size_t(index)];
        if (clip) return &entry;
    }
    return nullptr;
}

void PegboardAudioManager::PlayAudio(const AssetRef<AudioClip>& clip, bool loop) {
    auto source = InstantiateTemplate(audioSourceTemplate).Object().Find<AudioSource>();
    // A template without a source plays nothing, and nothing is kept for it.
    if (!source) return;
    source->clip = clip;
    source->loop = loop;
    source->Play();
    activeSounds.push_back(source);
}

void PegboardAudioManager::StopAudio(PegboardAudioEnums sound, int variant) {
    for (auto& entry : pegboardSounds) {
        if (entry.audioEnum != sound || variant < 0 || variant >= int(entry.audioClips.size())) continue;
        auto& clip = entry.audioClips[std::size_t(variant)];
        // Stops one source per matching entry, so a loop started twice needs two stops. IsPlaying
        // passes over a source that was stopped but not yet swept out by OnFrame.
        auto playing = std::find_if(activeSounds.begin(), activeSounds.end(), [&](auto& source) { return source && source->clip == clip && source->IsPlaying(); });
        if (playing != activeSounds.end()) (*playing)->Stop();
    }
}

void PegboardAudioManager::OnFrame() {
    // Also collects what StopAudio has stopped. A source that no longer exists is dropped without
    // a release, as there is no object left to ask.
    std::erase_if(activeSounds, [](auto& source) {
        if (source && source->IsPlaying()) return false;
        if (source) source->Object().template Find<Poolable>()->Release();
        return true;
    });
}

REGISTER_TYPE(PegboardSound)
REGISTER_TYPE(PegboardAudioManager)

}
