/*
 * Keeps levels by name for the whole process and turns them into the factor for a sound's volume.
 */
#include "engine/sound/AudioMixer.h"

#include <cmath>

#include "engine/base/ProcessWide.h"

namespace Engine {

namespace {
ProcessWide<std::map<std::string, float>> levels;
}

void AudioMixer::SetParameter(const std::string& name, float level) { (*levels)[name] = level; }

float AudioMixer::Parameter(const std::string& name) {
    auto found = levels->find(name);
    return found == levels->end() ? 0 : found->second;
}

// Levels add up in dB: -6 for the master and -14 for the group make -20, a factor of 0.1. One
// never set counts as 0.
float AudioMixer::Factor(const std::string& group) {
    float level = Parameter("MasterVolume");
    if (!group.empty() && group != "Master") level += Parameter(group + "Volume");
    return level <= -80 ? 0 : std::min(1.0f, std::pow(10.0f, level / 20));
}

REGISTER_TYPE(AudioGroup)
REGISTER_TYPE(AudioMixer)

}
