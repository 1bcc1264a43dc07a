/*
 * Holds the four clips, the one source that plays them and the timer that leads from a change to
 * its tune. A call for the mode that is already on does nothing.
 */
#pragma once
#include "core/timer/Timer.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::ZazaruDeda {
using namespace Engine;

/// One tune for questions and one for play, with a short change between them.
class ZazaruDedaAudioController : public Component {
public:
    // In seconds.
    static constexpr float TRANSITION_TO_QUESTION_TIME_DURATION = 1.67f, TRANSITION_TO_PLAY_TIME_DURATION = 1.67f;

    void OnFrame() override;
    void EnterPlayTime();
    void EnterQuestionTime();

private:
    void Play(const AssetRef<AudioClip>& clip, bool loop);

    AssetRef<AudioClip> _transitionToPlayTime, _playTimeMusic, _transitionToQuestionTime, _questionTimeMusic;
    Ref<AudioSource> _musicSource;

    Common::Timer _timer;
    // Starts true, so the first EnterPlayTime plays its change, while an EnterQuestionTime before
    // it does nothing.
    bool _questionTime = true;
    DESCRIBE(ZazaruDedaAudioController, (Component), _transitionToPlayTime, _playTimeMusic, _transitionToQuestionTime,
             _questionTimeMusic, _musicSource)
};

}
