/*
 * Checks that music is heard again on the home screen after a spelling game's silence, runs on
 * while the screens change, and goes quiet on mute.
 */
#include <gtest/gtest.h>

#include "core/audio/SimpleMixer.h"
#include "engine/object/World.h"
#include "engine/sound/AudioSource.h"
#include "tools/look/Child.h"

using Kelvex::Audio::SimpleMixer;

TEST(HomeMusicTest, PlaysOnWhateverTheHomeScreenShowsUntilTheAppIsMuted) {
    Child child;
    child.ComeHome();
    SimpleMixer::Instance().DisableAudioForSpellingGame();
    child.GoTo("vovez");
    child.WaitToSee("City");
    auto music = Engine::World::Now().Find("Music")->Find<Engine::AudioSource>();
    EXPECT_GT(music->volume, 0) << "after a game without music";
    float before = music->Position();
    child.Press("ToGames");
    child.Wait(1);
    child.Press("Back");
    child.Wait(1);
    // Music that stopped or started afresh on the way would fall short of the two seconds waited.
    EXPECT_GT(music->Position(), before + 2);
    SimpleMixer::Instance().ToggleMute();
    EXPECT_EQ(music->volume, 0);
}
