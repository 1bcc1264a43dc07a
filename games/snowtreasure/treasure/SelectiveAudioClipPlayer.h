#pragma once
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

struct AudioClipAndValue {
    AssetRef<AudioClip> audioClip;
    float value = 0;
    DESCRIBE(AudioClipAndValue, (), audioClip, value)
};

/// Plays another sound for much than for little.
class SelectiveAudioClipPlayer : public Component {
public:
    using Needs = Companions<AudioSource>;
    /// The one with the nearest value; none when it is not above any.
    void PlayHighestAudioClipOverValue(int value);

private:
    std::vector<AudioClipAndValue> clips;
    DESCRIBE(SelectiveAudioClipPlayer, (Component), clips, PlayHighestAudioClipOverValue)
};

}
