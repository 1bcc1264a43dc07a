/*
 * Turns a table of named sounds into child audio sources and plays them by name. On creation the
 * manager checks the entries and copies the template for the good ones; Play later finds the entry
 * and fires its clip through the source stored in it. GenericAudioManagerSource forwards names to
 * a manager that it looks up on first use and then keeps. The remaining components fade world
 * audio through the shared mixer around a question and vary the pitch of a source.
 */
#include "core/audio/GenericAudioManager.h"

#include "core/collections/EnumUtil.h"
#include "core/log/EditorDebug.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"

namespace Common::Components::Audio {

namespace {
bool ErrorsFoundWithSound(const Sound& sound) {
    // A nameless entry is skipped without a log line. The other two checks both run, so an entry
    // with neither clip nor volume logs two errors.
    if (sound.name.empty()) return true;
    if (!sound.clip) EditorDebug::LogError("The sound " + sound.name + " was missing a clip in GenericAudioManager");
    if (sound.volume == 0) EditorDebug::LogError("The sound " + sound.name + "'s volume is set to 0 in GenericAudioManager");
    return !sound.clip || sound.volume == 0;
}
}

void GenericAudioManager::OnCreated() {
    for (auto& sound : sounds) {
        if (ErrorsFoundWithSound(sound)) continue;
        // The copy becomes a child of the manager's object, and its source is kept in the table
        // entry, where Play finds it.
        auto& copy = Copy(audioSourceTemplate, &Object());
        sound.Source = copy.audioSource;
        sound.Source->clip = sound.clip;
        copy.simpleMixerSource->Channel = sound.channel;
        copy.Object().SetName("Sound: " + sound.name + " (" +
                              Kelvex::GamesFramework::Utils::EnumUtil::NameOf(sound.channel) + ")");
    }
}

void GenericAudioManager::Play(const std::string& soundName) {
    // Rejected entries stay in the table without a source, so their names are found here but end
    // in the second error.
    auto sound = std::find_if(sounds.begin(), sounds.end(), [&](auto& s) { return s.name == soundName; });
    if (sound == sounds.end())
        EditorDebug::LogError("Could not find sound with name: " + soundName);
    else if (!sound->Source)
        EditorDebug::LogError("Could not find source for sound with name: " + soundName);
    else
        sound->Source->PlayOneShot(sound->clip, sound->volume);
}

void GenericAudioManagerSource::PlaySound(const std::string& soundName) {
    if (!genericAudioManager) genericAudioManager = World::Now().Find<GenericAudioManager>();
    if (genericAudioManager)
        genericAudioManager->Play(soundName);
    else
        EditorDebug::LogError("No GenericAudioManager found. Please add one to the scene.");
}

void QuestionTimeAudioManager::OnStartQuestionTime() {
    auto& mixer = Kelvex::Audio::SimpleMixer::Instance();
    if (!mixer.IsMuted()) mixer.FadeOutWorldAudio(transitionDur, minimumVolume);
}
void QuestionTimeAudioManager::OnEndQuestionTime() {
    auto& mixer = Kelvex::Audio::SimpleMixer::Instance();
    if (!mixer.IsMuted()) mixer.FadeInWorldAudio(transitionDur, minimumVolume);
}

void AudioSourcePitchRandomiser::SetRandomPitch() {
    if (audioSource) audioSource->pitch = Random::Float(pitchMin, pitchMax);
}
void AudioSourcePitchRandomiser::SetRandomPitchAndPlay() {
    SetRandomPitch();
    if (audioSource) audioSource->PlayOneShot(audioSource->clip);
}

REGISTER_TYPE(GenericAudioSource)
REGISTER_TYPE(Sound)
REGISTER_TYPE(GenericAudioManager)
REGISTER_TYPE(GenericAudioManagerSource)
REGISTER_TYPE(QuestionTimeAudioManager)
REGISTER_TYPE(AudioSourcePitchRandomiser)

}
