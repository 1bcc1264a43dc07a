/*
 * Checks the camera components in a running engine: a test sets up objects, lets frames pass, and
 * reads where the camera or the scenery has come to. The fixture starts with an empty scene and
 * adds one camera and one bare thing. Frames run in fixed steps, so the course of a glide can be
 * worked out by hand. Two tests ask the camera directly, without a frame.
 */
#include <gtest/gtest.h>

#include "engine/camera/CameraPlace.h"
#include "engine/camera/Endless.h"
#include "engine/camera/FollowCamera.h"
#include "engine/camera/OrbitCamera.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Machine.h"
#include "engine/input/Input.h"
#include "engine/physics/SolidColliders.h"
#include "engine/scenes/Scenes.h"

using namespace Engine;

namespace {

struct CameraPlacesTest : testing::Test {
    CameraPlacesTest() {
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        app.emplace(Engine::Setup{.firstScene = "empty", .screen = {640, 360}, .driven = true});
        camera = SceneObject::Create("Camera").Add<Camera>();
        thing = SceneObject::Create("Thing");
    }
    void Pass(float seconds) {
        // Twenty frames to a second: 0.05 is one frame, 0.5 is ten. Rounding keeps a float just
        // under a whole number from losing a frame.
        for (int frames = int(std::lround(seconds * 20)); frames-- > 0;) app->Frame(0.05);
    }
    CameraPlace& Place(Vec3 at, int priority) {
        auto& place = SceneObject::Create("Place").Add<CameraPlace>();
        place.Object().SetPosition(at);
        place.priority = priority;
        place.glide = 1;
        return place;
    }
    Vec3 Eye() { return camera->Object().Position(); }
    std::optional<Machine> app;
    Ref<Camera> camera;
    Ref<SceneObject> thing;
};

TEST_F(CameraPlacesTest, TheHighestPriorityHasTheCameraWhichGlidesThere) {
    auto& wide = Place({0, 5, 0}, 0);
    Pass(0.05f);
    EXPECT_EQ(Eye(), Vec3(0, 5, 0)) << "a scene begins at its place";
    auto& close = Place({10, 5, 0}, 1);
    close.fieldOfView = 60;
    Pass(0.5f);
    // Ten frames of a one-second glide make a part of 0.5, which the easing leaves at 0.5, so x is
    // about 5.
    EXPECT_NEAR(Eye().x, 5, 1);
    EXPECT_GT(camera->fieldOfView, 40);
    Pass(0.6f);
    EXPECT_EQ(Eye(), Vec3(10, 5, 0));
    EXPECT_FALSE(CameraPlace::IsGliding());
    wide.SetPriority(2);
    Pass(0.5f);
    // Turned round half-way, and then the one that it was going to is gone.
    float half = Eye().x;
    Destroy(wide.Object());
    Pass(0.05f);
    // The glide back begins from where the camera is: after one frame its part is 0.05, eased to
    // about 0.007, so it has hardly moved.
    EXPECT_NEAR(Eye().x, half, 1);
    Pass(1.1f);
    EXPECT_EQ(Eye(), Vec3(10, 5, 0));
    EXPECT_EQ(camera->fieldOfView, 60);
}

TEST_F(CameraPlacesTest, AFollowerStaysBehindItsThingAndInFrontOfWalls) {
    auto& follower = camera->Object().Add<FollowCamera>();
    follower.target = thing;
    follower.offset = {0, 1, -6}, follower.looksAt = {0, 1, 0};
    Pass(0.1f);
    EXPECT_LT(glm::distance(Eye(), Vec3(0, 1, -6)), 1e-3f);
    thing->SetEuler({0, 90, 0});
    Pass(2);
    EXPECT_LT(glm::distance(Eye(), Vec3(-6, 1, 0)), 0.05f);
    auto& wall = SceneObject::Create("Wall");
    wall.SetPosition({-3, 1, 0});
    wall.Add<BoxCollider>().SetSize({0.2f, 8, 8});
    Pass(0.1f);
    // The wall's near face is at -2.9 and the ball of 0.2 stops with its middle at about -2.7, in
    // front of it.
    EXPECT_GT(Eye().x, -2.9f) << "at once";
    Destroy(wall);
    Pass(3);
    EXPECT_LT(Eye().x, -5.9f);
    Destroy(*thing);
    Pass(0.1f);
}

TEST_F(CameraPlacesTest, AnOrbitTurnsUnderOneFingerAndZoomsWithTwo) {
    camera->Object().SetPosition({0, 2, -5});
    auto& orbit = camera->Object().Add<OrbitCamera>();
    orbit.target = thing;
    Pass(0.05f);
    EXPECT_LT(glm::distance(Eye(), Vec3(0, 2, -5)), 1e-3f) << "from where it stands";
    auto touch = [&](int finger, TouchPhase phase, Vec2 at) { Input::FeedTouch({finger, phase, at}); };
    touch(0, TouchPhase::Began, {100, 100});
    Pass(0.05f);
    touch(0, TouchPhase::Moved, {190, 100});
    Pass(0.05f);
    // 90 of 360 pixels at 200 degrees across make 50. The frame before, with the finger just
    // landed, only noted where it was.
    EXPECT_NEAR(orbit.yaw, 50, 0.5f) << "a quarter of the short side";
    float yaw = orbit.yaw, distance = orbit.distance;
    touch(1, TouchPhase::Began, {290, 100});
    Pass(0.05f);
    touch(1, TouchPhase::Moved, {390, 100});
    Pass(0.05f);
    // The spread grew from 100 to 200 pixels, which halves the distance.
    EXPECT_NEAR(orbit.distance, distance / 2, 0.1f);
    touch(0, TouchPhase::Ended, {190, 100});
    Pass(0.1f);
    // The finger that is left is at 390 and the first was at 190; taken as one pull, that would
    // turn by some 111 degrees.
    EXPECT_EQ(orbit.yaw, yaw) << "nothing jumps when a finger goes";
    touch(1, TouchPhase::Ended, {390, 100});
    Pass(0.1f);
}

TEST_F(CameraPlacesTest, WhatATurnedScreenChangesAboutTheCameraStays) {
    camera->leastWidth = 16;
    Place({0, 5, 0}, 0).fieldOfView = 60;
    Pass(0.1f);
    // Stands for a turned screen: the value differs from what the place gave last, so it counts as
    // the camera's own from now on.
    camera->leastWidth = 8;
    Pass(0.1f);
    EXPECT_EQ(camera->leastWidth, 8);
    EXPECT_EQ(camera->fieldOfView, 60);
    auto& close = Place({0, 1, 0}, 1);
    close.leastWidth = 2;
    Pass(1.2f);
    EXPECT_EQ(camera->leastWidth, 2);
    Destroy(close.Object());
    Pass(1.2f);
    // The camera's own 8 comes back, neither the 2 of the place that is gone nor the 16 from the
    // start.
    EXPECT_EQ(camera->leastWidth, 8);
}

TEST_F(CameraPlacesTest, NarrowScreensStillShowTheLeastWidth) {
    camera->leastWidth = 10;
    camera->subjectDistance = 10;
    for (bool flat : {false, true}) {
        camera->orthographic = flat;
        camera->view = {0, 0, 1, 1};
        float wide = flat ? camera->HalfHeight() : camera->FieldOfView();
        // At 10 metres, 35 degrees show about 6.3 of height and so 11.2 of width on 640 by 360,
        // more than the 10 asked for.
        EXPECT_EQ(wide, flat ? 5 : 35) << "there is room enough";
        camera->view = {0, 0, 0.25f, 1};
        EXPECT_NEAR(camera->WorldToView({5, 0, 10}).x, 1, 1e-4f);
        EXPECT_NEAR(camera->WorldToView({-5, 0, 10}).x, 0, 1e-4f);
    }
}

TEST_F(CameraPlacesTest, LongPhonesShowAllThatShorterOnesDo) {
    camera->portraitFieldOfView = 60;
    for (bool flat : {false, true}) {
        camera->orthographic = flat;
        Screen::Now().Resize({720, 1280});
        Vec3 corner = camera->ViewToWorld({0, 0, 10});
        Screen::Now().Resize({720, 1600});
        Vec3 seen = camera->WorldToView(corner);
        EXPECT_NEAR(seen.x, 0, 1e-4f);
        // The 320 rows more are shared by both ends: 160 of 1600 is 0.1.
        EXPECT_NEAR(seen.y, 0.1f, 1e-4f) << "what is more is above and below";
    }
}

TEST_F(CameraPlacesTest, SceneryComesAgainInFrontAndFarLayersGoAlong) {
    auto& row = SceneObject::Create("Row");
    for (int i = 0; i < 4; ++i) SceneObject::Create("Tree").SetParent(&row);
    for (int i = 0; i < 4; ++i) row.Child(i).SetLocalPosition({1, 0, 10.0f * float(i)});
    row.Add<Endless>();
    auto& hills = SceneObject::Create("Hills");
    hills.Add<Parallax>().follows = 0.75f;
    Pass(0.05f);
    // Small steps, a far jump and a way back, so that rounds of many lengths and negative ones are
    // tried.
    for (float z : {3.0f, 26.0f, 1000.0f, -500.0f}) {
        camera->Object().SetPosition({4, 0, z});
        Pass(0.05f);
        std::set<int> places;
        for (int i = 0; i < 4; ++i) {
            float ahead = row.Child(i).Position().z - z;
            EXPECT_GE(ahead, -5);
            EXPECT_LE(ahead, 35);
            places.insert(int(std::lround(row.Child(i).Position().z / 10)));
        }
        EXPECT_EQ(places.size(), 4u);
    }
    // Worked out from the start and not added up: 0.75 of (4, 0, -500), whatever came between.
    EXPECT_EQ(hills.Position(), Vec3(3, 0, -375));
}

}
