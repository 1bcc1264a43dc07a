/*
 * Declares the two volume changes, open to other code as well as bound to the bear's events, and
 * the single fade they share.
 */
#pragma once
#include "engine/animation/Animate.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// The music holds its breath while the bear is up.
class SnowTreasureMusicManager : public Component {
public:
    void SetToQuietVolume(float transitionDuration, Callback<> onComplete = {});
    void SetToNormalVolume(float transitionDuration);
    void OnStarted() override;

private:
    void Quieten();
    void Normalise();
    void ChangeVolume(float volume, float duration, Callback<> onComplete = {});

    Ref<AudioSource> musicSource;
    // Empty until OnStarted has read the mixer; SetToNormalVolume needs it filled.
    std::optional<float> _defaultVolume;
    Animation _change;
    DESCRIBE(SnowTreasureMusicManager, (Component), musicSource)
};

}
