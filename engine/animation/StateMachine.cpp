/*
 * Chooses which clips a state plays for a mixing value, and with what weight; Length averages
 * their lengths by the same weights.
 */
#include "engine/animation/StateMachine.h"

namespace Engine {

void MachineState::ForClips(float mixed, const std::function<void(const AnimationClip&, float)>& use) const {
    if (mix.empty()) {
        if (clip) use(*clip, 1);
        return;
    }
    // Needs the parts in rising order of at. With parts at 1 and 3, a value of 1.5 gives them 0.75
    // and 0.25; outside the range the nearest end plays alone.
    auto above = std::find_if(mix.begin(), mix.end(), [&](auto& part) { return part.at > mixed; });
    if (above == mix.begin() || above == mix.end()) {
        auto& alone = above == mix.begin() ? mix.front() : mix.back();
        if (alone.clip) use(*alone.clip, 1);
        return;
    }
    auto below = above - 1;
    float weight = (mixed - below->at) / (above->at - below->at);
    if (below->clip) use(*below->clip, 1 - weight);
    if (above->clip && weight > 0) use(*above->clip, weight);
}

float MachineState::Length(float mixed) const {
    float length = 0;
    ForClips(mixed, [&](auto& clip, float weight) { length += clip.Length() * weight; });
    return length;
}

REGISTER_TYPE(MachineTransition)
REGISTER_TYPE(MixedClip)
REGISTER_TYPE(MachineState)
REGISTER_TYPE(MachineLayer)
REGISTER_TYPE(StateMachine)

}
