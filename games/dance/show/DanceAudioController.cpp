/*
 * Switches between question music and level tunes using two sources: the jingle plays at once on
 * one, and the music follows on the other after a delay. OnFrame holds the music while time stands
 * still.
 */
#include "games/dance/show/DanceAudioController.h"

#include "core/collections/RandomExtension.h"
#include "engine/time/Time.h"
#include "games/dance/DanceGame.h"
#include "games/dance/levels/DancerLevelController.h"

namespace Kelvex::Games::Dance {

AssetRef<AudioClip> AudioClipContainer::ReturnRandomAudioClip() const { return GamesFramework::Utils::RandomExtension::RandomItem(clips); }

void DanceAudioController::OnStarted() {
    musicSource->clip = questionTimeMusic;
    musicSource->Play();
}

void DanceAudioController::HandleQuestionTime() {
    ChangeMusic(questionTimeTransition, questionTimeMusic, 1, TRANSITION_TO_QUESTION_TIME_DURATION);
}

void DanceAudioController::HandlePlayTime() {
    int last = int(levelMusicTrackContainers.size()) - 1;
    AssetRef<AudioClip> tune;
    // Entry 0 is skipped and the level is limited to the last entry: with three containers, level
    // 4 plays from entry 2. With fewer than two the tune stays empty.
    if (last >= 1) tune = levelMusicTrackContainers[std::size_t(std::clamp(levelController->CurrentLevel, 1, last))].ReturnRandomAudioClip();
    // In disco mode the pitch is 180 / 160 = 1.125.
    ChangeMusic(playTimeTransition, tune, game->InDiscoMode() ? DISCO_SPEED : 1, TRANSITION_TO_PLAY_TIME_DURATION);
}

void DanceAudioController::ChangeMusic(const AssetRef<AudioClip>& transition, const AssetRef<AudioClip>& music, float speed, float delay) {
    musicSource->Stop();
    transitionSource->clip = transition;
    transitionSource->Play();
    musicSource->clip = music;
    musicSource->pitch = speed;
    // Cancels a start still waiting from an earlier change, which could otherwise set off the new
    // music too soon.
    _musicStart.Stop();
    _musicStart = Animate::Call(*this, delay, {musicSource.Get(), &AudioSource::Play});
}

/// While the game stands still, the stars do too: the music waits for them.
void DanceAudioController::OnFrame() {
    bool stands = Time::Scale() == 0;
    // The position is taken once per halt, and only if music is playing; during a jingle there is
    // nothing to hold.
    if (stands && _heldAt < 0 && musicSource->IsPlaying()) {
        _heldAt = musicSource->Position();
        musicSource->Stop();
    } else if (!stands && _heldAt >= 0) {
        // Taking the position also sets _heldAt back to -1, so the music is resumed only once.
        musicSource->SetPosition(std::exchange(_heldAt, -1.0f));
        musicSource->Play();
    }
}

REGISTER_TYPE(AudioClipContainer)
REGISTER_TYPE(DanceAudioController)

}
