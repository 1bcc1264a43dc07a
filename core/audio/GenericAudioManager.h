#pragma once
#include <string>
#include <vector>

#include "core/audio/SimpleMixerSource.h"

namespace Common::Components::Audio {
using namespace Engine;
using Kelvex::Audio::AudioChannel;
using Kelvex::Audio::SimpleMixerSource;

/// The template that a manager copies for each of its sounds.
class GenericAudioSource : public Component {
public:
    Ref<AudioSource> audioSource;
    Ref<Kelvex::Audio::SimpleMixerSource> simpleMixerSource;
    DESCRIBE(GenericAudioSource, (Component), audioSource, simpleMixerSource)
};

/// One entry of a manager's table.
struct Sound {
    std::string name;
    AssetRef<AudioClip> clip;
    AudioChannel channel = AudioChannel::World;
    float volume = 1;
    /// Made for it by the manager.
    Ref<AudioSource> Source;
    DESCRIBE(Sound, (), name, clip, channel, volume)
};

/// A scene's table of named one-shot sounds, each with an audio source of its own.
///
///     GenericAudioManager: {audioSourceTemplate: core/Sound, sounds: [{name: jump, clip: jump}]}
///
///     _audio->Play("jump");
class GenericAudioManager : public Component {
public:
    /// Plays the first sound of that name; a name that is not in the table plays nothing.
    void Play(const std::string& soundName);
    void OnCreated() override;

    Ref<GenericAudioSource> audioSourceTemplate;
    std::vector<Sound> sounds;
    DESCRIBE(GenericAudioManager, (Component), audioSourceTemplate, sounds, Play)
};

/// Lets an object's events play the sounds of the scene's manager.
class GenericAudioManagerSource : public Component {
public:
    void PlaySound(const std::string& soundName);

private:
    /// The first in the loaded scenes, unless the scene names one.
    Ref<GenericAudioManager> genericAudioManager;
    DESCRIBE(GenericAudioManagerSource, (Component), genericAudioManager, PlaySound)
};

/// Lowers world sound while a question is on the screen.
class QuestionTimeAudioManager : public Component {
public:
    void OnStartQuestionTime();
    void OnEndQuestionTime();

private:
    float minimumVolume = 0.3f, transitionDur = 0.5f;
    DESCRIBE(QuestionTimeAudioManager, (Component), minimumVolume, transitionDur, OnStartQuestionTime,
             OnEndQuestionTime)
};

/// Plays a sound a little higher or lower each time.
class AudioSourcePitchRandomiser : public Component {
public:
    void SetRandomPitch();
    void SetRandomPitchAndPlay();

private:
    Ref<AudioSource> audioSource;
    float pitchMin = 0.9f, pitchMax = 1;
    DESCRIBE(AudioSourcePitchRandomiser, (Component), audioSource, pitchMin, pitchMax, SetRandomPitch,
             SetRandomPitchAndPlay)
};

}
