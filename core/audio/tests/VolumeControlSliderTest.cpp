#include "core/audio/VolumeControlSlider.h"

#include <gtest/gtest.h>

#include "core/tests/SetFields.h"
#include "engine/frame/Machine.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/AudioMixer.h"
#include "engine/storage/Preferences.h"

using namespace Engine;

TEST(VolumeControlSlider, RemembersItsLevel) {
    Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
    Machine app({.firstScene = "empty", .dataFolder = testing::TempDir() + "slider", .driven = true});
    Preferences::Now().SetFloat("MusicVolume", -20);
    auto& object = SceneObject::Create("Music");
    object.SetActive(false);
    auto& control = object.Add<Kelvex::Audio::VolumeControlSlider>();
    auto slider = object.Find<Slider>();
    SetFields(control, {{"parameterName", "MusicVolume"}});
    object.SetActive(true);
    EXPECT_NEAR(slider->Value(), 0.1f, 1e-6);
    control.SetVolume(1);
    EXPECT_EQ(AudioMixer::Parameter("MusicVolume"), 0);
    EXPECT_EQ(Preferences::Now().GetFloat("MusicVolume", -1), 0);
    control.ResetToDefaultValues();
    EXPECT_NEAR(slider->Value(), 0.5f, 1e-6);
}
