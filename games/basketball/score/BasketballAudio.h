#pragma once
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

/// All sounds of the court, by the names of their objects.
class BasketballAudio : public Component {
public:
    void PlayAudio(const std::string& name) { DelayAudio(name, 0); }
    /// After so many seconds of the game.
    void DelayAudio(const std::string& name, float delay);

private:
    std::vector<Ref<AudioSource>> audioSourcesGO;
    DESCRIBE(BasketballAudio, (Component), audioSourcesGO)
};

}
