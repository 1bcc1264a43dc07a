#pragma once
#include <optional>
#include <string>

#include "engine/sound/AudioMixer.h"

/// The learner's volume levels: decibels in the preferences, one for each group of the main mixer under the
/// group's name followed by "Volume". Sliders run from 0.001 to 1.
namespace Kelvex::Audio::VolumePrefsManager {
using namespace Engine;

constexpr const char* MAIN_MIXER_PATH = "MainAudioMixer";
/// As a slider's value.
constexpr float DEFAULT_VOLUME = 0.5f;

/// None, with a warning, when the app has none.
AssetRef<AudioMixer> Mixer();
/// Gives the mixer the stored levels. That also happens by itself, a moment after the first sound asked for its group.
void LoadVolume();
/// A group of the main mixer; none, with a warning, when it has no such group.
std::optional<AudioGroup> TryGetGroup(const std::string& groupName);

/// The stored level of a parameter, or the default one.
float StoredVolume(const std::string& parameterName);
void SaveVolume(const std::string& parameterName, float dbValue);
float SliderValueToMixerVolume(float value);
float MixerVolumeToSliderValue(float level);

}
