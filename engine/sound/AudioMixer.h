#pragma once
#include <string>
#include <vector>

#include "engine/describe/Type.h"

namespace Engine {

/// A group of sounds that share a level.
struct AudioGroup {
    std::string name;
    DESCRIBE(AudioGroup, (), name)
};

/// The groups that sounds are routed to. Each has a level in dB, the parameter `<group>Volume`: 0 is full,
/// -80 and below silent. The level of "Master" counts for every sound.
///
///     AudioMixer::SetParameter("MusicVolume", -6);
class AudioMixer : public DataAsset {
public:
    std::vector<AudioGroup> groups;

    static void SetParameter(const std::string& name, float level);
    static float Parameter(const std::string& name);
    /// What the levels make of a sound in that group, from 0 to 1; an empty name means no group.
    static float Factor(const std::string& group);

    DESCRIBE(AudioMixer, (), groups)
};

}
