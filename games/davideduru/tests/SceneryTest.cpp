/*
 * Checks clouds, sound rolloff and component copying in a small world built by hand. Frame runs
 * one frame in order, starts first and destruction last, so a component added just before it is
 * started and updated in the same call.
 */
#include "engine/camera/Camera.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/tests/PhysicsFixture.h"
#include "games/davideduru/scenery/CopyComponentExtensions.h"
#include "games/davideduru/scenery/Scenery.h"
#include "games/davideduru/scenery/WebglAudioRolloff.h"

using namespace Engine;
using namespace Kelvex::Games::DavidEduru;

namespace {

struct LlamaSceneryTest : PhysicsTest {
    // The test gives the length of each frame itself.
    LlamaSceneryTest() { Time::Drive(true); }
    static void Frame(double seconds = 0.1) {
        Time::BeginFrame(seconds);
        World::Now().RunStarts();
        World::Now().RunFrames();
        World::Now().RunLateFrames();
        World::Now().RunDestruction();
    }
};

TEST_F(LlamaSceneryTest, CloudsComeInAtTheOtherMargin) {
    Create("Left", {-10, 0, 0});
    Create("Right", {10, 0, 0});
    for (float way : {1.0f, -1.0f}) {
        // From 9.5 at speed 1, a frame of 0.1 leads to 9.6 and one of 0.5 to 10.1, past the margin
        // at 10, so the cloud lands on -10. The second pass mirrors this, and height and depth
        // must stay.
        auto& cloud = Create("Cloud", {9.5f * way, 5, 7}).Add<CloudMovement>();
        SetFields(cloud, {{"marginLeft", "Left"}, {"marginRight", "Right"}, {"speed", way}});
        Frame();
        EXPECT_NEAR(cloud.Object().Position().x, 9.6f * way, 1e-4f);
        Frame(0.5);
        EXPECT_EQ(cloud.Object().Position(), Vec3(-10 * way, 5, 7));
    }
}

TEST_F(LlamaSceneryTest, ASoundIsAsSoftAsItIsFarToTheSide) {
    Create("Camera", {0, 0, -20}).Add<Camera>();
    auto& truck = Create("Truck", {7, 0, 0});
    auto& sound = truck.Add<AudioSource>();
    sound.volume = 0.8f;
    sound.pitch = 1.5f;
    // The curve falls from 1 to 0 over 10 metres, so the truck at 7 gets 0.3, less than its own
    // 0.8. The camera's depth of -20 doesn't count.
    SetFields(truck.Add<WebglAudioRolloff>(), {{"volumeCurve", {"linear", {0, 1}, {10, 0}}}});
    Frame();
    ASSERT_TRUE(truck.Child("AudioSourceCopy"));
    auto copy = truck.Child("AudioSourceCopy")->Find<AudioSource>();
    EXPECT_FALSE(sound.IsOn());
    EXPECT_EQ(copy->pitch, 1.5f);
    EXPECT_NEAR(copy->volume, 0.3f, 1e-4f);
    // Now the sound's own volume is below the curve's 0.3 and must win, though the component is
    // switched off.
    sound.volume = 0.2f;
    Frame();
    EXPECT_EQ(copy->volume, 0.2f);

    // Without a sound there is nothing to do, and only like is copied from like.
    auto& silent = Create("Stone", Vec3(0)).Add<WebglAudioRolloff>();
    Frame();
    EXPECT_FALSE(silent.IsOn());
    EXPECT_EQ(CopyComponentExtensions::GetCopyOf(silent, sound), nullptr);
}

}
