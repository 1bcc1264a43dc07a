/*
 * Links a slider to one stored mixer level: creation and reset move the slider to the stored
 * level, and SetVolume converts a slider value to decibels, applies it and saves it.
 */
#include "core/audio/VolumeControlSlider.h"

#include "core/audio/VolumePrefsManager.h"
#include "engine/object/SceneObject.h"
#include "engine/storage/Preferences.h"

namespace Kelvex::Audio {

void VolumeControlSlider::OnCreated() {
    slider = Object().Find<Slider>();
    LoadVolume();
    slider->SetRange(MIN_VALUE, MAX_VALUE);
}

void VolumeControlSlider::LoadVolume() {
    slider->SetValue(VolumePrefsManager::MixerVolumeToSliderValue(VolumePrefsManager::StoredVolume(parameterName)));
}

void VolumeControlSlider::SetVolume(float value) {
    // The lower bound keeps the logarithm finite: 0.001 becomes -60 decibels, while 0 would give
    // minus infinity.
    float level = VolumePrefsManager::SliderValueToMixerVolume(std::max(value, MIN_VALUE));
    AudioMixer::SetParameter(parameterName, level);
    VolumePrefsManager::SaveVolume(parameterName, level);
}

void VolumeControlSlider::ResetToDefaultValues() {
    Preferences::Now().Delete(parameterName);
    LoadVolume();
}

REGISTER_TYPE(VolumeControlSlider)

}
