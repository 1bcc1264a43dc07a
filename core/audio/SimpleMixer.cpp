/*
 * Computes a volume factor for each registered source from its channel, the current fade and
 * whether game time stands still. Sources register themselves and get their factor at once;
 * afterwards OnFrame, ToggleMute and the fades push new factors through UpdateSources. A channel
 * factor and the fade multiply each other, so a fade-in cannot bring back a channel whose own
 * factor is 0. Starting a fade only records it, and the next OnFrame applies it.
 */
#include "core/audio/SimpleMixer.h"

#include "core/audio/SimpleMixerSource.h"
#include "core/audio/VolumePrefsManager.h"
#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"

namespace Kelvex::Audio {

namespace {
// World 1 and Music 2 combine to 3, which leaves out Question, 4.
constexpr int world = int(AudioChannel::World), nonQuestion = world | int(AudioChannel::Music);

// The mute flag lives beside the reference, not in the component, so OnCreated can read it for a
// mixer made anew.
struct State {
    Ref<SimpleMixer> instance;
    bool gameAudioMuted = false;
};
ProcessWide<State> state;
}

SimpleMixer& SimpleMixer::Instance() {
    if (!state->instance) {
        auto& object = SceneObject::Create("SimpleAudioMixer");
        KeepAcrossScenes(object);
        state->instance = object.Add<SimpleMixer>();
    }
    return *state->instance;
}

void SimpleMixer::OnCreated() {
    float game = IsMuted() ? MINIMUM_VOLUME : MAXIMUM_VOLUME;
    _channelVolumeFactors = {{AudioChannel::Music, game}, {AudioChannel::World, game},
                             {AudioChannel::Question, 1}, {AudioChannel::None, 1}};
}

bool SimpleMixer::IsMuted() const { return state->gameAudioMuted; }

void SimpleMixer::SetGameFactors(float factor) {
    _channelVolumeFactors[AudioChannel::Music] = _channelVolumeFactors[AudioChannel::World] = factor;
}

void SimpleMixer::ToggleMute() {
    state->gameAudioMuted = !state->gameAudioMuted;
    // Reaches the clicks of buttons too, which no mixer source scales.
    AudioMixer::SetParameter("WorldVolume", IsMuted() ? -80 : VolumePrefsManager::StoredVolume("WorldVolume"));
    // Without game audio the factors stay as they are. EnableAudioForNonSpellingGame reads the
    // flag when a game with audio begins.
    if (!_gameHasAudio) return;
    SetGameFactors(IsMuted() ? MINIMUM_VOLUME : MAXIMUM_VOLUME);
    UpdateSources(nonQuestion);
}

void SimpleMixer::EnableAudioForNonSpellingGame() {
    _gameHasAudio = true;
    SetGameFactors(IsMuted() ? MINIMUM_VOLUME : MAXIMUM_VOLUME);
    // A fade that still runs belongs to what was left.
    StartFade(nonQuestion, MINIMUM_VOLUME, MAXIMUM_VOLUME, 0);
}

void SimpleMixer::DisableAudioForSpellingGame() {
    _gameHasAudio = false;
    // With these factors at 0, music and world sound stay silent even if a later fade-in ends at
    // 1.
    SetGameFactors(MINIMUM_VOLUME);
    FadeOutNonQuestionAudio(0);
}

void SimpleMixer::FadeOutNonQuestionAudio(float duration) {
    StartFade(nonQuestion, MAXIMUM_VOLUME, MINIMUM_VOLUME, duration);
}
void SimpleMixer::FadeInNonQuestionAudio(float duration) {
    if (!_fading) StartFade(nonQuestion, MINIMUM_VOLUME, MAXIMUM_VOLUME, duration);
}
void SimpleMixer::FadeOutWorldAudio(float duration, float minimumVolume) {
    StartFade(world, MAXIMUM_VOLUME, minimumVolume, duration);
}
void SimpleMixer::FadeInWorldAudio(float duration, float minimumVolume) {
    if (!_fading) StartFade(world, minimumVolume, MAXIMUM_VOLUME, duration);
}

void SimpleMixer::StartFade(int channels, float from, float to, float duration) {
    _fading = true;
    _fadingChannels = channels;
    _fadeProgress = 0;
    _fadeDuration = duration;
    _fadeStartVolumeFactor = from;
    _targetVolumeFactor = to;
}

void SimpleMixer::OnFrame() {
    bool timeStands = Time::Scale() == 0;
    // The exchange stores the new state and yields the old one, so world sources are recomputed
    // here just on frames where time stops or resumes.
    if (std::exchange(_timeStands, timeStands) != timeStands) UpdateSources(world);
    if (!_fading) return;
    _fadeProgress += Time::Step();
    // Cleared before the update, so the last step uses the exact target value. A fade of zero
    // length ends here on its first frame.
    if (_fadeProgress >= _fadeDuration) _fading = false;
    UpdateSources(_fadingChannels);
}

/// Those whose channel lies within the given ones; sources without a channel always do.
void SimpleMixer::UpdateSources(int channels) {
    // Walks a copy, so changes to the list cannot upset the loop. Against a mask of 3, Music (2)
    // gives 2 and passes, while Question (4) gives 0 and does not.
    for (auto& source : std::vector(_sources))
        if (source && (int(source->Channel) & channels) == int(source->Channel)) UpdateSourceVolume(*source);
}

void SimpleMixer::UpdateSourceVolume(SimpleMixerSource& source) {
    float factor = _channelVolumeFactors[source.Channel];
    if (_fading) {
        float t = _fadeDuration > 0 ? std::clamp(_fadeProgress / _fadeDuration, 0.0f, 1.0f) : 1;
        // Linear: from 1 to 0.3 over 0.4 seconds, 0.2 seconds in, gives 1 - 0.7 * 0.5 = 0.65. A
        // zero duration counts as t = 1, which avoids a division by zero.
        factor *= _fadeStartVolumeFactor + (_targetVolumeFactor - _fadeStartVolumeFactor) * t;
    } else if (source.Channel != AudioChannel::Question) {
        factor *= _targetVolumeFactor;
    }
    // Engines and wind rest with the game.
    if (_timeStands && source.Channel == AudioChannel::World && source.Source()->loop) factor = 0;
    source.SetVolumeFactor(factor);
}

void SimpleMixer::RegisterSource(SimpleMixerSource& source) {
    // Registering twice adds no second entry but still refreshes the volume.
    if (std::find(_sources.begin(), _sources.end(), &source) == _sources.end()) _sources.push_back(source);
    UpdateSourceVolume(source);
}

void SimpleMixer::UnregisterSource(SimpleMixerSource& source) { std::erase(_sources, Ref(source)); }

REGISTER_TYPE(SimpleMixer)
BEFORE_FIRST_SCENE([] { SimpleMixer::Instance(); })

}
