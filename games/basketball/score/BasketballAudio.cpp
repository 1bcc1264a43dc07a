/*
 * Finds a sound by its object's name and plays it now or after a delay.
 */
#include "games/basketball/score/BasketballAudio.h"

#include "engine/animation/Animate.h"
#include "engine/log/Log.h"

namespace Kelvex::Games::Basketball {

void BasketballAudio::DelayAudio(const std::string& name, float delay) {
    // Searches from the back, so of two sources with the same name the later one plays.
    auto found = std::find_if(audioSourcesGO.rbegin(), audioSourcesGO.rend(), [&](auto& source) { return source->Object().Name() == name; });
    if (found == audioSourcesGO.rend()) return Log::Error("AudioString spelt incorrectly");
    if (delay > 0) Animate::Call(*this, delay, {found->Get(), &AudioSource::Play});
    else (*found)->Play();
}

REGISTER_TYPE(BasketballAudio)

}
