/*
 * Runs the motion components in a scene for set times and compares the result with values worked
 * out by hand. Where chance plays a part, the tests check bounds or count different results in a
 * set instead.
 */
#include "core/motion/FieldOfViewStretcher.h"
#include "core/motion/ObjectAimer.h"
#include "core/motion/ObjectMotions.h"
#include "core/motion/Randomizers.h"
#include "core/motion/SceneGravity.h"
#include "engine/maths/Vectors.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Kelvex::GamesFramework::Utils;

struct MotionTest : UiTest {};

TEST_F(MotionTest, ThingsSwingAndPulseAboutWhereTheyBegan) {
    auto& thing = SceneObject::Create("thing");
    thing.SetLocalPosition({1, 2, 3});
    // At pi radians a second the sine is 1 after half a second and -1 after one and a half. So z
    // goes from 3 to 5 and then to 1, while the scale first reaches 1.5.
    Add<ObjectBouncer>(thing, {{"BounceAmplitude", 2}, {"BounceRate", glm::pi<float>()}, {"BounceAxis", "Z"}});
    Add<ObjectPulser>(thing, {{"PulseAmplitude", 0.5f}, {"PulseRate", glm::pi<float>()}});
    Pass(0.5f);
    EXPECT_NEAR(thing.LocalPosition().z, 5, 0.001f);
    EXPECT_EQ(Vec2(thing.LocalPosition()), Vec2(1, 2));
    EXPECT_NEAR(thing.LocalScale().y, 1.5f, 0.001f);
    Pass(1);
    EXPECT_NEAR(thing.LocalPosition().z, 1, 0.001f);
}

TEST_F(MotionTest, AChaserComesNearAndNeverBeyond) {
    auto& target = SceneObject::Create("target");
    target.SetPosition({10, 0, 0});
    target.SetEuler({0, 90, 0});
    auto& dog = SceneObject::Create("dog");
    Add<ObjectChaser>(dog, {{"Target", "target"}, {"ChaseFacing", true}});
    Pass(1);
    // The default limit of 45 degrees a second allows half of the 90 degree turn in the first
    // second.
    EXPECT_NEAR(dog.Euler().y, 45, 0.1f);
    Pass(1);
    EXPECT_GT(dog.Position().x, 9);
    for (int i = 0; i < 200; ++i) {
        Frame();
        EXPECT_LE(dog.Position().x, 10);
    }
}

TEST_F(MotionTest, AnAimerFollowsAndGlancesRoundATargetThatStandsStill) {
    auto& fly = SceneObject::Create("fly");
    fly.SetPosition({0, 0, 10});
    auto& eye = SceneObject::Create("eye");
    auto& aimer = Add<ObjectAimer>(eye, {{"lookSpeed", 0.5f}});
    // Measures from the world's origin, which is right only while the eye stands there. The later
    // loop moves the eye and so subtracts its position.
    auto off = [&] { return Angle(eye.Forward(), fly.Position()); };
    fly.SetPosition({10, 0, 0});
    aimer.AimAt(fly);
    // No time has passed yet: a new target is faced at once, and only later turns take time.
    EXPECT_LT(off(), 0.1f);
    std::set<float> glances;
    for (int i = 0; i < 6; ++i) {
        Pass(0.6f);
        // A glance goes at most 1 aside on each axis. At a distance of 10 that is about 9 degrees
        // at worst, so 12 leaves some room.
        EXPECT_LT(off(), 12);
        glances.insert(off());
    }
    // Each pass of 0.6 seconds outlasts a turn of 0.5, so new glances keep starting and the angles
    // differ.
    EXPECT_GT(glances.size(), 3u);
    // The target now moves every frame, so each turn is replaced by a new one after a single frame
    // and must still make headway.
    for (int i = 0; i < 60; ++i) {
        fly.SetPosition({10 - 0.1f * float(i), 0, 0.1f * float(i)});
        Frame();
    }
    EXPECT_LT(off(), 12);
    // One that is carried past what stands still keeps looking there, without falling behind.
    fly.SetPosition({0, 0, 10});
    Pass(3);
    for (int i = 0; i < 90; ++i) {
        eye.SetPosition({0.2f * float(i), 0, 0});
        Frame();
        EXPECT_LT(Angle(eye.Forward(), fly.Position() - eye.Position()), 12) << i;
    }
    eye.SetPosition(Vec3(0));
    aimer.Deactivate();
    // The turn under way may finish first; only after that must the eye hold still.
    Pass(3);
    auto last = eye.Forward();
    Pass(2);
    EXPECT_EQ(eye.Forward(), last);
}

TEST_F(MotionTest, OneSeedGivesAllDevicesTheSame) {
    std::vector<Json> colours;
    for (int i = 0; i < 50; ++i) colours.push_back(Json::array({i / 50.0, 0, 0, 1}));
    std::set<float> reds;
    for (int seed : {7, 7, 7, 8}) {
        auto& object = SceneObject::Create("gem");
        auto& renderer = object.Add<Shape>();
        // Adding the component has already picked a colour by chance, which the seeded call must
        // override.
        Add<ColourRandomizer>(object, {{"_colors", colours}}).Randomize(seed);
        reds.insert(renderer.MaterialAt(0)->ColourOf("_Color").r);
    }
    // The three objects with seed 7 share one red and seed 8 gives another, so the set holds two.
    EXPECT_EQ(reds.size(), 2u);
    auto& plain = SceneObject::Create("plain");
    auto& renderer = plain.Add<MeshRenderer>();
    auto mesh = renderer.mesh = std::make_shared<Mesh>();
    // Both lists are empty here: the mesh must stay, and no material may appear.
    plain.Add<ColourRandomizer>();
    plain.Add<MeshRandomizer>().Randomize(3);
    EXPECT_EQ(renderer.mesh, mesh);
    EXPECT_FALSE(renderer.MaterialAt(0));
}

TEST_F(MotionTest, AStretchedViewComesBackAndASecondStretchProlongsIt) {
    auto& eye = SceneObject::Create("eye");
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 35, camera.portraitFieldOfView = 60;
    auto& stretcher = eye.Add<FieldOfViewStretcher>();
    // With the game's time stopped, only real time can drive the stretch.
    Time::SetScale(0);
    Pass(0.5f);
    EXPECT_EQ(camera.fieldOfView, 35);
    stretcher.StretchFieldOfView(10, 0.5f, 2);
    // Halfway through the half second the angle is 40, then it holds 45, as the timeout comes 2
    // seconds after the call. The portrait angle keeps its lead of 60 - 35 = 25.
    for (auto [seconds, degrees] : std::vector<std::pair<float, float>>{{0.25f, 40}, {0.35f, 45}, {0.9f, 45}}) {
        Pass(seconds);
        EXPECT_NEAR(camera.fieldOfView, degrees, 0.7f);
        EXPECT_NEAR(camera.portraitFieldOfView, degrees + 25, 0.7f);
    }
    // Called 1.5 seconds in, this moves the end to 3.5, while its 90 degrees and 9 seconds are
    // ignored. At 3.4 the view is still wide; the way back takes 0.5 and is over by 4.1.
    stretcher.StretchFieldOfView(90, 9, 2);
    Pass(1.9f);
    EXPECT_EQ(camera.fieldOfView, 45);
    Pass(0.7f);
    EXPECT_EQ(camera.fieldOfView, 35);

    stretcher.StretchFieldOfView(10, 1, 5);
    Pass(0.5f);
    float before = camera.fieldOfView;
    stretcher.ResetFieldOfView(1);
    Frame();
    // The reset comes at about 40, halfway out. Had it started from the full 45, this frame would
    // show a jump.
    EXPECT_NEAR(camera.fieldOfView, before, 0.5f);
    Pass(1);
    EXPECT_EQ(camera.fieldOfView, 35);
}

TEST_F(MotionTest, GravityIsItsScenesOwn) {
    auto earth = Physics::Now().gravity;
    auto& moon = SceneObject::Create("moon");
    Add<SceneGravity>(moon, {{"_gravity", {0, -1.6f, 0}}});
    EXPECT_EQ(Physics::Now().gravity, Vec3(0, -1.6f, 0));
    Destroy(moon);
    // Destroying takes effect at the end of the frame, so one must pass before gravity is back.
    Frame();
    EXPECT_EQ(Physics::Now().gravity, earth);
}

}
