#pragma once
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// What is heard while things are moved about.
class GardenSounds : public Component {
public:
    void PlayTaken() { Play(taken); }
    void PlayDropped() { Play(dropped); }
    /// Something can't stay where it was dropped.
    void PlayRefused() { Play(refused); }
    void PlayPutAway() { Play(putAway); }

private:
    void Play(const AssetRef<AudioClip>& clip) {
        if (source && clip) source->PlayOneShot(clip);
    }
    Ref<AudioSource> source;
    AssetRef<AudioClip> taken, dropped, refused, putAway;
    DESCRIBE(GardenSounds, (Component), source, taken, dropped, refused, putAway)
};

}
