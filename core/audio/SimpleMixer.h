#pragma once
#include <map>
#include <vector>

#include "engine/describe/Type.h"

namespace Kelvex::Audio {
using namespace Engine;

/// Flags; each channel's name is also that of its mixer group.
enum class AudioChannel { None = 0, World = 1, Music = 2, Question = 4 };
DESCRIBE_ENUM(AudioChannel, None, World, Music, Question)

class SimpleMixerSource;

/// Scales every sound of the app by its channel: it mutes the app, keeps spelling games free of music, and
/// lowers other sounds while a question is read out. There is one fade for all channels: a new one takes
/// its place, and its end value goes on scaling what changes later.
class SimpleMixer : public Component {
public:
    static constexpr float MAXIMUM_VOLUME = 1, MINIMUM_VOLUME = 0;

    /// The one mixer, made before the first scene.
    static SimpleMixer& Instance();

    bool IsMuted() const;
    /// Whether the current game or world has music and world sound.
    bool GameHasAudio() const { return _gameHasAudio; }
    void ToggleMute();
    void EnableAudioForNonSpellingGame();
    void DisableAudioForSpellingGame();

    // Durations in seconds. A fade-in does nothing while another fade runs.
    void FadeOutNonQuestionAudio(float duration);
    void FadeInNonQuestionAudio(float duration);
    void FadeOutWorldAudio(float duration, float minimumVolume);
    void FadeInWorldAudio(float duration, float minimumVolume);

    void RegisterSource(SimpleMixerSource& source);
    void UnregisterSource(SimpleMixerSource& source);

    void OnCreated() override;
    void OnFrame() override;

private:
    void StartFade(int channels, float from, float to, float duration);
    void SetGameFactors(float factor);
    void UpdateSourceVolume(SimpleMixerSource& source);
    void UpdateSources(int channels);

    std::map<AudioChannel, float> _channelVolumeFactors;
    std::vector<Ref<SimpleMixerSource>> _sources;
    bool _fading = false;
    int _fadingChannels = 0;
    float _fadeProgress = 0, _fadeDuration = 0, _fadeStartVolumeFactor = 0, _targetVolumeFactor = 1;
    bool _gameHasAudio = false, _timeStands = false;
    DESCRIBE(SimpleMixer, (Component), ToggleMute, EnableAudioForNonSpellingGame, DisableAudioForSpellingGame)
};

}
