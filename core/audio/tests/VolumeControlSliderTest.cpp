/*
 * Follows one level through a slider's life: read from the preferences at creation, changed
 * through SetVolume, then reset to the default.
 */
#include "core/audio/VolumeControlSlider.h"

#include <gtest/gtest.h>

#include "engine/frame/Machine.h"
#include "engine/object/tests/SetFields.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/AudioMixer.h"
#include "engine/storage/Preferences.h"

using namespace Engine;

TEST(VolumeControlSlider, RemembersItsLevel) {
    Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
    Machine app({.firstScene = "empty", .dataFolder = testing::TempDir() + "slider", .driven = true});
    // Must be stored before the control is created, which reads it: -20 decibels puts the slider
    // at 0.1.
    Preferences::Now().SetFloat("MusicVolume", -20);
    auto& object = SceneObject::Create("Music");
    auto& control = AddWith<Kelvex::Audio::VolumeControlSlider>(object, {{"parameterName", "MusicVolume"}});
    auto slider = object.Find<Slider>();
    EXPECT_NEAR(slider->Value(), 0.1f, 1e-6);
    control.SetVolume(1);
    EXPECT_EQ(AudioMixer::Parameter("MusicVolume"), 0);
    // Full volume is 0 decibels. The fallback of -1 tells a stored 0 from a missing entry.
    EXPECT_EQ(Preferences::Now().GetFloat("MusicVolume", -1), 0);
    control.ResetToDefaultValues();
    EXPECT_NEAR(slider->Value(), 0.5f, 1e-6);
}
