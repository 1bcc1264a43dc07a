#pragma once
#include "core/timer/Timer.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"

namespace Kelvex::Questions {
using namespace Engine;

/// Reads a question out, by itself if the child likes that. Music and the game's sounds are quiet meanwhile.
class ReadAloud : public Component {
public:
    using Needs = Companions<AudioSource>;

    /// Without a voice the control is hidden.
    void SetContent(const std::string& audioPath);
    void Show();
    void Hide();
    void Play();
    void Stop();

    static bool ShouldAutoplay();
    /// Keeps it in the child's settings.
    void SetAutoplay(bool on);

    void OnCreated() override { SetUp(); }
    void OnFrame() override;
    /// Also when the whole game is left.
    void OnDisabled() override { Hide(); }

private:
    enum class AudioState { None, FadingNonQuestionAudioOut, Playing };
    void SetUp();
    void ShowAutoplay(bool on);
    void PlayCurrentClip();
    /// Gives music and sounds back.
    void EndQuiet();
    bool IsQuiet() const { return _audioState != AudioState::None; }

    Ref<Button> _button;
    Ref<Toggle> _toggle;
    Ref<Image> _icon;
    AssetRef<Sprite> _replay, _muted;
    float _audioTransitionTime = 0.5f;

    Games::Common::Timer _audioTimer;
    AssetRef<AudioClip> _clip;
    AudioState _audioState = AudioState::None;
    bool _initialized = false;
    DESCRIBE(ReadAloud, (Component), _button, _toggle, _icon, _replay, _muted, _audioTransitionTime, Play, SetAutoplay)
};

/// The button that says the word to spell.
class QuestionAudio : public Component {
public:
    using Needs = Companions<AudioSource>;
    void PrepareAudio(const std::string& audioPath);
    void PlayAudio();
    void StopAudio();

    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<Button> _audioButton;
    Ref<Image> _backgroundImage;
    /// In turns, a second each, while it speaks.
    std::vector<AssetRef<Sprite>> _buttonPlayingBackgrounds;
    AssetRef<Sprite> _buttonReadyBackground;
    AssetRef<AudioClip> _clip;
    DESCRIBE(QuestionAudio, (Component), _audioButton, _backgroundImage, _buttonPlayingBackgrounds, _buttonReadyBackground, PlayAudio)
};

}
