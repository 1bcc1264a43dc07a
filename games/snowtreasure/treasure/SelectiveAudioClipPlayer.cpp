/*
 * Picks one clip by how near its value lies to a given number and plays it on the audio source
 * beside it.
 */
#include "games/snowtreasure/treasure/SelectiveAudioClipPlayer.h"

#include "engine/object/SceneObject.h"

namespace Kelvex::Games::SnowTreasure {

REGISTER_TYPE(AudioClipAndValue)
REGISTER_TYPE(SelectiveAudioClipPlayer)

void SelectiveAudioClipPlayer::PlayHighestAudioClipOverValue(int value) {
    bool isAboveAny = std::any_of(clips.begin(), clips.end(), [&](auto& clip) { return clip.value < float(value); });
    if (!isAboveAny) return;
    // The nearest may lie above the number: with clips at 10 and 50, 40 plays the one at 50, while
    // 10 plays nothing.
    auto nearest = std::min_element(clips.begin(), clips.end(), [&](auto& a, auto& b) { return std::abs(a.value - float(value)) < std::abs(b.value - float(value)); });
    auto source = Object().Find<AudioSource>();
    source->clip = nearest->audioClip;
    source->Play();
}

}
