/*
 * Runs the mixer, its sources and the sound manager inside an engine that the tests step by hand.
 * The fixture supplies a small main mixer and an empty first scene, Add makes a source on a given
 * channel, and Pass advances frames of 0.1 seconds. The expected volumes depend on how many frames
 * have passed, since fades move on in OnFrame.
 */
#include <gtest/gtest.h>

#include "core/audio/GenericAudioManager.h"
#include "core/audio/VolumePrefsManager.h"
#include "engine/content/Library.h"
#include "engine/frame/Machine.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"

using namespace Kelvex::Audio;

namespace {

struct AudioTest : testing::Test {
    void SetUp() override {
        using Thing = BundleFile::Thing;
        Json mixer = {{"type", "AudioMixer"}, {"fields", {{"groups", Json::array()}}}};
        // There is no Question group, so sources on that channel fall back to Master.
        for (auto name : {"Master", "World", "Music"}) mixer["fields"]["groups"].push_back({{"name", name}});
        Library::Now().Open("core", BundleFile::Read(BundleFile::Write({Thing::Of("MainAudioMixer", "data", mixer)})), true);
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        app.emplace(Engine::Setup{.firstScene = "empty", .dataFolder = testing::TempDir() + "audio", .driven = true});
        // Removes a level left in the data folder by another test, such as the one that stores
        // -20.
        Preferences::Now().Delete("MusicVolume");
    }
    SimpleMixerSource& Add(AudioChannel channel, float volume = 1) {
        auto& object = SceneObject::Create();
        object.Add<AudioSource>().volume = volume;
        // The object stays inactive while the channel is set, because OnCreated reads both channel
        // and volume and registers with them.
        object.SetActive(false);
        auto& source = object.Add<SimpleMixerSource>();
        source.Channel = channel;
        object.SetActive(true);
        return source;
    }
    void Pass(int frames) {
        while (frames-- > 0) app->Frame(0.1);
    }
    SimpleMixer& Mixer() { return SimpleMixer::Instance(); }
    std::optional<Machine> app;
};

TEST_F(AudioTest, MuteAndSpellingGamesSilenceMusicAndWorldOnly) {
    auto& music = Add(AudioChannel::Music, 0.5f);
    auto& question = Add(AudioChannel::Question);
    EXPECT_EQ(music.Source()->group, "Music");
    EXPECT_EQ(question.Source()->group, "Master") << "no group of its own";
    // No game has audio yet, so this changes the flag and the mixer parameter but not the source's
    // factor.
    Mixer().ToggleMute();
    EXPECT_EQ(music.ActualVolume(), 0.5f) << "no game has enabled its audio yet";
    Mixer().EnableAudioForNonSpellingGame();
    // Enabling starts a fade of zero length, which needs one frame to reach the source. The factor
    // is 0 because the app is still muted.
    Pass(1);
    EXPECT_EQ(music.Source()->volume, 0);
    Mixer().ToggleMute();
    // Needs no frame: ToggleMute updates the sources itself.
    EXPECT_EQ(music.Source()->volume, 0.5f);
    music.SetDesiredVolume(0.25f);
    EXPECT_EQ(music.Source()->volume, 0.25f);
    music.SetDesiredVolume(0.5f, 0.2f);
    // The glide takes two frames of 0.1 seconds; the third leaves room for rounding.
    Pass(3);
    EXPECT_EQ(music.Source()->volume, 0.5f);
    Mixer().DisableAudioForSpellingGame();
    Pass(1);
    EXPECT_EQ(music.ActualVolume(), 0);
    EXPECT_EQ(question.ActualVolume(), 1);
    // The fade ends at 1, but the music channel's own factor is still 0, and the product stays 0.
    Mixer().FadeInNonQuestionAudio(0);
    Pass(1);
    EXPECT_EQ(music.ActualVolume(), 0) << "the game has no music";
}

TEST_F(AudioTest, MutingReachesButtonsToo) {
    Pass(1);
    // This test adds no source, so the effect is seen in the mixer's WorldVolume parameter: -80
    // counts as a factor of exactly 0.
    Mixer().ToggleMute();
    EXPECT_EQ(AudioMixer::Factor("World"), 0);
    Mixer().ToggleMute();
    EXPECT_GT(AudioMixer::Factor("World"), 0);
}

TEST_F(AudioTest, WhatDronesRestsWhileTimeStands) {
    auto &engine = Add(AudioChannel::World), &shot = Add(AudioChannel::World), &music = Add(AudioChannel::Music);
    // Of the three, just the engine both loops and is on the World channel. The shot does not
    // loop, and the music is on another channel.
    engine.Source()->loop = music.Source()->loop = true;
    Time::SetScale(0);
    Pass(1);
    EXPECT_EQ(engine.ActualVolume(), 0);
    EXPECT_EQ(shot.ActualVolume(), 1);
    EXPECT_EQ(music.ActualVolume(), 1);
    Time::SetScale(1);
    Pass(1);
    EXPECT_EQ(engine.ActualVolume(), 1);
}

TEST_F(AudioTest, OneFadeServesAllChannelsAndItsEndGoesOnScaling) {
    auto& world = Add(AudioChannel::World);
    auto& music = Add(AudioChannel::Music);
    Mixer().FadeOutWorldAudio(0.4f, 0.3f);
    // Two frames are half of the 0.4 seconds: 1 - 0.7 * 0.5 = 0.65.
    Pass(2);
    EXPECT_NEAR(world.ActualVolume(), 0.65f, 1e-5);
    EXPECT_NEAR(Add(AudioChannel::Question).ActualVolume(), 0.65f, 1e-5) << "registered during the fade";
    // Ignored, since the fade-out still runs; the next two frames therefore complete that one at
    // 0.3.
    Mixer().FadeInWorldAudio(0.4f, 0.3f);
    Pass(2);
    EXPECT_NEAR(world.ActualVolume(), 0.3f, 1e-5) << "a fade-in waits for no running fade";
    EXPECT_EQ(music.ActualVolume(), 1);
    // The older music source was outside the world fade and kept 1, but a new one is multiplied by
    // the last target, 0.3.
    EXPECT_NEAR(Add(AudioChannel::Music).ActualVolume(), 0.3f, 1e-5) << "registered after the fade";
    Mixer().FadeInWorldAudio(0.4f, 0.3f);
    Pass(1);
    // A fade-out does not check for a running fade, so it replaces the fade-in and finishes within
    // one frame.
    Mixer().FadeOutNonQuestionAudio(0.1f);
    Pass(1);
    EXPECT_EQ(music.ActualVolume(), 0);
}

TEST_F(AudioTest, StoredLevelsReachTheMixer) {
    // Stored before the first source asks for its group, since that request schedules the loading
    // of levels.
    Preferences::Now().SetFloat("MusicVolume", -20);
    Add(AudioChannel::Music);
    Pass(2);
    EXPECT_EQ(AudioMixer::Parameter("MusicVolume"), -20);
    // Nothing is stored for World, so it gets the default: 20 * log10(0.5).
    EXPECT_EQ(AudioMixer::Parameter("WorldVolume"), -6.0206003f);
    EXPECT_NEAR(VolumePrefsManager::MixerVolumeToSliderValue(-20), 0.1f, 1e-6);
    EXPECT_NEAR(VolumePrefsManager::MixerVolumeToSliderValue(VolumePrefsManager::StoredVolume("other")), 0.5f, 1e-6);
}

TEST_F(AudioTest, AManagerMakesASourceForEachGoodEntry) {
    using namespace Common::Components::Audio;
    auto original = SceneObject::Make("Sound");
    auto& source = original->Add<GenericAudioSource>();
    source.simpleMixerSource = original->Add<SimpleMixerSource>();
    // Adding the mixer source also brought the audio source that it needs as a companion.
    source.audioSource = original->Find<AudioSource>();
    auto clip = std::make_shared<AudioClip>();

    auto& object = SceneObject::Create("Sounds");
    object.SetActive(false);
    auto& manager = object.Add<GenericAudioManager>();
    manager.audioSourceTemplate = source;
    // "quiet" has volume 0 and "lost" has no clip, so just "jump" and "tune" get a child. "jump"
    // takes the default channel, World.
    manager.sounds = {{"jump", clip}, {"quiet", clip, AudioChannel::Music, 0}, {"lost", nullptr}, {"tune", clip, AudioChannel::Music}};
    object.SetActive(true);
    ASSERT_EQ(object.ChildCount(), 2);
    EXPECT_EQ(object.Child(0).Name(), "Sound: jump (World)");
    EXPECT_EQ(object.Child(1).Name(), "Sound: tune (Music)");
    // "quiet" is in the table without a source and "nothing" is not in it; both must pass without
    // a crash.
    for (auto name : {"jump", "quiet", "nothing"}) manager.Play(name);
}

}
