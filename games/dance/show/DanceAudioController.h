#pragma once
#include "engine/animation/Animate.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

class DanceGame;
class DancerLevelController;

/// Tunes of which one is played.
struct AudioClipContainer {
    std::vector<AssetRef<AudioClip>> clips;
    /// None when there is none.
    AssetRef<AudioClip> ReturnRandomAudioClip() const;
    DESCRIBE(AudioClipContainer, (), clips)
};

/// Music for questions and for each level of dancing, with a jingle between them, and what hits and misses sound like.
class DanceAudioController : public Component {
public:
    void HandleQuestionTime();
    void HandlePlayTime();
    void PlaySuccessEffect() { soundSource->PlayOneShot(successSound); }
    void PlayFailEffect() { soundSource->PlayOneShot(failSound); }
    void PlayCelebrateEffect() { soundSource->PlayOneShot(celebrateSound); }

    void OnStarted() override;
    void OnFrame() override;

private:
    static constexpr float TRANSITION_TO_QUESTION_TIME_DURATION = 2, TRANSITION_TO_PLAY_TIME_DURATION = 1.776f;
    /// The disco's stars are so much quicker than those of the last level, whose tune it has.
    static constexpr float DISCO_SPEED = 180 / 160.0f;

    void ChangeMusic(const AssetRef<AudioClip>& transition, const AssetRef<AudioClip>& music, float speed, float delay);

    Ref<DanceGame> game;
    Ref<DancerLevelController> levelController;
    Ref<AudioSource> soundSource;
    AssetRef<AudioClip> successSound, failSound, celebrateSound;
    Ref<AudioSource> transitionSource, musicSource;
    AssetRef<AudioClip> questionTimeMusic, questionTimeTransition, playTimeTransition;
    /// By level; the first one is never used.
    std::vector<AudioClipContainer> levelMusicTrackContainers;

    Animation _musicStart;
    /// Where the music goes on when time does; below 0 while it plays.
    float _heldAt = -1;
    DESCRIBE(DanceAudioController, (Component), game, levelController, soundSource, successSound, failSound, celebrateSound, transitionSource, musicSource,
             questionTimeMusic, questionTimeTransition, playTimeTransition, levelMusicTrackContainers)
};

}
