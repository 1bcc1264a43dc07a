/*
 * Checks playback, volume groups and the reading of sounds. `SetUp` builds a world with one source
 * that holds a silent two-second clip. The playback tests start it, move time on by hand with
 * `Pass` and ask the source what came of it. Damaged and cut-off sound bytes must end in a
 * `ReadError` or a clip of sane length.
 */
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/content/BundleFile.h"
#include "engine/describe/Kind.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/SoundOutput.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace {

/// A quiet WAV file, 8000 samples a second.
std::string Wav(float seconds) {
    auto number = [](unsigned value, int bytes) {
        std::string text;
        // Lowest byte first, as WAV wants its numbers: 8000 is 0x1F40 and gives 40 1F 00 00.
        for (int i = 0; i < bytes; ++i) text += char(value >> 8 * i);
        return text;
    };
    // Two bytes a sample on one channel, so two seconds make 32000 bytes.
    unsigned size = unsigned(seconds * 8000) * 2;
    return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(8000, 4) + number(16000, 4) + number(2, 2) + number(16, 2) + "data" + number(size, 4) +
           std::string(size, '\0');
}

struct SoundTest : testing::Test {
    void SetUp() override {
        // Emptied before anything else is set up, so that no value of an earlier test is still
        // there.
        ProcessWideValues::EmptyAll();
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        source = SceneObject::Create("Speaker").Add<AudioSource>();
        source->clip = AudioClip::Read("beep", Wav(2));
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    void Pass(double seconds) {
        // The frame's time must be set before the update that moves the sounds on by it.
        Time::BeginFrame(seconds);
        SoundOutput::Now().Update();
    }
    Ref<AudioSource> source;
};

TEST_F(SoundTest, AClipMovesWithTheRealClockAtItsPitchAndEnds) {
    // With game time at a standstill the clip must still move. It gets to 0.5, then at double
    // pitch to 0.5 + 0.5 * 2 = 1.5, and the last quarter second takes it to its end at 2.
    Time::SetScale(0);
    source->Play();
    Pass(0.5);
    EXPECT_FLOAT_EQ(source->Position(), 0.5f);
    source->pitch = 2;
    Pass(0.5);
    EXPECT_FLOAT_EQ(source->Position(), 1.5f);
    Pass(0.25);
    EXPECT_FALSE(source->IsPlaying());
    source->pitch = 1;
    source->loop = true;
    source->SetPosition(1.5f);
    source->PlayDelayed(1);
    Pass(1);
    EXPECT_TRUE(source->IsPlaying());
    // The first second went to the delay. This one leads from 1.5 to 2.5, which the loop wraps
    // round to 0.5.
    Pass(1);
    EXPECT_FLOAT_EQ(source->Position(), 0.5f);
}

TEST_F(SoundTest, OneShotsOverlapAndDeactivationEndsEverything) {
    source->PlayOneShot(AudioClip::Read("short", Wav(1)));
    source->PlayOneShot(source->clip, 0.5f);
    // The one-second shot is over by now, while the two-second one still sounds.
    Pass(1.5);
    EXPECT_TRUE(source->IsPlaying());
    source->Object().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
    source->playWhenActivated = true;
    source->Object().SetActive(true);
    EXPECT_TRUE(source->IsPlaying());
}

/// One that was cut off on its way may claim to last for ever.
TEST_F(SoundTest, ACutSoundIsRefusedOrShorter) {
    auto file = BundleFile::Open(Assets::BesideProgram() + "/app/ui.bundle");
    int sounds = 0;
    for (auto& entry : file->Entries()) {
        if (entry.kind != "sound") continue;
        ++sounds;
        try {
            // Leaves off the last twentieth of the bytes, so the header is whole but promises more
            // than follows.
            auto clip = AudioClip::Read("cut", std::string(entry.bytes.begin(), entry.bytes.end() - std::ptrdiff_t(entry.bytes.size() / 20)));
            EXPECT_LT(clip->Length(), 1000) << entry.name;
            clip->Unpack();
        } catch (const ReadError&) {
        }
    }
    // Without this the test would pass on a bundle that has no sounds.
    EXPECT_GT(sounds, 0);
}

TEST_F(SoundTest, GroupsScaleBelowTheMaster) {
    AudioMixer::SetParameter("MasterVolume", -20);
    AudioMixer::SetParameter("MusicVolume", -20);
    // Decibels become factors: -20 is 0.1, and group times master gives 0.01. "World" has only the
    // master's 0.1.
    EXPECT_NEAR(AudioMixer::Factor("Music"), 0.01f, 1e-6);
    EXPECT_NEAR(AudioMixer::Factor("World"), 0.1f, 1e-6);
    AudioMixer::SetParameter("MusicVolume", -80);
    EXPECT_EQ(AudioMixer::Factor("Music"), 0);
}

TEST_F(SoundTest, UnreadableSoundsSayTheirNameAndAMissingDeviceEndsNothing) {
    Log::ExpectError("No sound device: the app is silent");
    EXPECT_THROW(AudioClip::Read("broken", "no sound at all"), ReadError);
    // It promises two weeks.
    const char damaged[42] = "fLaC\x80\0\0\x22\x10\0\x10\0\0\0\0\0\0\0\x0B\xB8\0\xFF\xFF\xFF\xFF\xFF";
    // The size is passed along because the bytes contain zeros, at which a plain C string would
    // end.
    EXPECT_THROW(AudioClip::Read("endless", std::string(damaged, sizeof damaged)), ReadError);
    EXPECT_EQ(source->clip->Unpack().size(), 16000u);
    Time::Drive(false);
    source->Play();
    SoundOutput::Now().Update();
    EXPECT_TRUE(source->IsPlaying());
}

}
