/*
 * Finds the main mixer and its groups, and moves volume levels between the preferences and the
 * mixer. The first use of the shared state also schedules LoadVolume, which sets one parameter for
 * each group. Mixer and groups are cached once found.
 */
#include "core/audio/VolumePrefsManager.h"

#include <cmath>
#include <map>

#include "core/tasks/PersistentTaskRunner.h"
#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/storage/Preferences.h"

namespace Kelvex::Audio::VolumePrefsManager {

namespace {

struct State {
    AssetRef<AudioMixer> mixer;
    std::map<std::string, std::optional<AudioGroup>> groups;
    // Delayed because LoadVolume calls Mixer, which uses this same state and so needs its
    // construction to be finished.
    State() { Core::Tasks::PersistentTaskRunner::WaitForSeconds(0.001f, LoadVolume); }
};
ProcessWide<State> state;

}

AssetRef<AudioMixer> Mixer() {
    if (!state->mixer) state->mixer = Assets::Find<AudioMixer>(MAIN_MIXER_PATH);
    if (!state->mixer)
        Log::Warning("We are expected to have a mixer in the Resources folder in order for this to work");
    return state->mixer;
}

void LoadVolume() {
    auto mixer = Mixer();
    if (!mixer) return;
    for (auto& group : mixer->groups) {
        std::string key = group.name + "Volume";
        float level = StoredVolume(key);
        Log::Info(Format("Parameter : {0} Volume: {1}", {key, level}));
        AudioMixer::SetParameter(key, level);
    }
}

std::optional<AudioGroup> TryGetGroup(const std::string& groupName) {
    // Only a group that was found counts as known. A failed search leaves an empty entry, so the
    // next request searches and warns again.
    if (auto known = state->groups.find(groupName); known != state->groups.end() && known->second)
        return known->second;
    auto mixer = Mixer();
    if (!mixer) return {};
    auto& found = state->groups[groupName];
    for (auto& group : mixer->groups)
        if (!found && group.name == groupName) found = group;
    if (!found) Log::Warning("Main audio mixer should have a " + groupName + " group");
    return found;
}

float StoredVolume(const std::string& parameterName) {
    // The default slider value of 0.5 becomes about -6.02 decibels.
    return Preferences::Now().GetFloat(parameterName, SliderValueToMixerVolume(DEFAULT_VOLUME));
}

void SaveVolume(const std::string& parameterName, float dbValue) {
    Preferences::Now().SetFloat(parameterName, dbValue);
    Preferences::Now().Save();
}

// The value must be above 0. This and the next function are inverses: 0.1 gives -20, and -20 gives
// 0.1.
float SliderValueToMixerVolume(float value) { return 20 * std::log10(value); }
float MixerVolumeToSliderValue(float level) { return std::pow(10.0f, level / 20); }

}
