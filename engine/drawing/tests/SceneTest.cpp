/*
 * Draws small scenes into a screen of 160 by 120 and checks single pixels, mostly by comparing
 * them with each other or with the pure blue ground, so that exact shades hardly matter. The
 * fixture sets up an empty world with one camera that looks along z from (0, 0.5, -4), and Draw
 * renders a frame and captures it. Time stands still unless a test begins a frame itself and then
 * runs the parts of the world it needs. The last two tests need neither screen nor world: they
 * measure the triangles that BuildShape returns.
 */
#include <gtest/gtest.h>

#include "engine/animation/Net.h"
#include "engine/base/ProcessWide.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/DrawGroup.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/Marks.h"
#include "engine/drawing/Outline.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Ribbon.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Sky.h"
#include "engine/object/Layers.h"
#include "engine/object/Search.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace {

struct SceneTest : testing::Test {
    // Old process-wide values go first, so nothing from an earlier test is left; the world has to
    // be open before the camera is created in it.
    SceneTest() {
        ProcessWideValues::EmptyAll();
        Screen::Now().Open({.size = {160, 120}});
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        camera = SceneObject::Create("Camera").Add<Camera>();
        camera->Object().SetPosition({0, 0.5f, -4});
        camera->ground = CameraGround::Colour;
        camera->colour = {0, 0, 1, 1};
    }
    ~SceneTest() override {
        // The world closes before the process-wide values are emptied, so its objects end while
        // those are still there.
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    Shape& Add(ShapePart part, Vec3 at = Vec3(0)) {
        auto& shape = SceneObject::Create("Thing").Add<Shape>();
        shape.parts = {part};
        shape.Object().SetPosition(at);
        return shape;
    }
    Picture Draw() {
        Drawing::RenderFrame();
        return Screen::Now().Capture();
    }
    Ref<Camera> camera;
};

// The sun stands up and to the right: (90, 75) is on the lit side of the ball and (58, 42) on the
// far one. Without gloss no bright spot disturbs the colour at the lit point.
TEST_F(SceneTest, ASunlitBallShowsItsColourAndIsDarkerAwayFromTheSun) {
    auto& ball = Add({.kind = ShapeKind::Ball, .radius = 0.8f, .colour = {0.96f, 0.27f, 0.36f}, .gloss = 0},
                     {0, 0.5f, 0});
    auto seen = Draw();
    Colour lit = seen.At(90, 75), shaded = seen.At(58, 42), beside = seen.At(5, 60);
    EXPECT_NEAR(lit.r, 0.96f, 0.06f);
    EXPECT_NEAR(lit.g, 0.27f, 0.12f);
    EXPECT_NEAR(lit.b, 0.36f, 0.12f);
    EXPECT_LT(shaded.r, lit.r - 0.15f);
    EXPECT_EQ(beside, (Colour{0, 0, 1, 1}));

    // Its own material changes it alone, and only what changed is drawn anew.
    auto& twin = Copy(ball.Object());
    twin.SetPosition({5, 0, 0});
    // The copy still shares the mesh and has no material of its own, so the green can reach the
    // first ball alone. There its red falls from about 0.96 to below 0.25.
    ball.OwnMaterial().Set("_Color", Colour{0, 1, 0, 1});
    EXPECT_LT(Draw().At(90, 75).r, 0.25f);
    EXPECT_EQ(twin.Find<Shape>()->DrawnMesh(), ball.DrawnMesh());
    EXPECT_TRUE(twin.Find<Shape>()->materials.empty());
}

/// It shows nothing of what was there before, though it is as large again and the scene stands still.
TEST_F(SceneTest, AScreenThatWasTurnedAndTurnedBackIsDrawnAnew) {
    Add({.kind = ShapeKind::Ball, .radius = 0.8f});
    Colour ground = Draw().At(5, 60);
    EXPECT_EQ(ground, camera->colour);
    // Exchanging width and height twice ends at the same size, so comparing sizes before and after
    // would not reveal that the screen's contents were lost.
    Int2 size = Screen::Now().Size();
    Screen::Now().Resize({size.y, size.x});
    Screen::Now().Resize(size);
    EXPECT_EQ(Draw().At(5, 60), ground);
}

TEST_F(SceneTest, ThingsShadeTheGroundWhereTheyTouchItAndThrowShadowsAwayFromTheSun) {
    camera->Object().SetPosition({0, 6, -6});
    camera->Object().SetEuler({45, 0, 0});
    // An outline is built upright, so a quarter turn about x lays this thin square down as a
    // floor, 10 by 10.
    Add({.kind = ShapeKind::Outline,
         .height = 0.004f,
         .points = {{{-5, -5, 0}, {5, -5, 0}, {5, 5, 0}, {-5, 5, 0}}},
         .bevel = 0.0f,
         .turn = {90, 0, 0},
         .tint = Tint::None});
    auto& box = Add({.kind = ShapeKind::Box, .size = {1, 1.5f, 1}});
    // Reads the last frame without drawing one, so each change below needs its own RenderFrame
    // before the next look.
    auto at = [&](Vec3 place) {
        Vec3 pixel = camera->WorldToScreen(place);
        return Screen::Now().Capture().At(int(pixel.x), int(pixel.y)).g;
    };
    Drawing::RenderFrame();
    float open = at({1.5f, 0, -1.5f});
    // The box ends at z = -0.5. This point, 0.06 in front of it, is on the sunny side and can be
    // dark from contact alone; the next lies behind the box to the left, where the shadow falls.
    EXPECT_LT(at({0, 0, -0.56f}), open - 0.05f) << "contact shade";
    EXPECT_LT(at({-1, 0, 1.1f}), open - 0.05f) << "shadow";
    EXPECT_NEAR(at({-1.5f, 0, -1}), open, 0.04f);
    // Another thing moves on while the box has long stood still; then the box goes too.
    auto& ball = Add({.kind = ShapeKind::Ball, .radius = 0.2f}, {2.5f, 0.2f, 0});
    // Fifteen frames in which just the ball moves. The box's shadow must last through them and
    // still let go once the box itself moves.
    for (int i = 0; i < 15; ++i) {
        ball.Object().SetPosition({2.5f, 0.2f, 0.1f * float(i)});
        Drawing::RenderFrame();
    }
    EXPECT_LT(at({-1, 0, 1.1f}), open - 0.05f) << "a kept shadow";
    box.Object().SetPosition({1.2f, 0, 0});
    Drawing::RenderFrame();
    EXPECT_NEAR(at({-1, 0, 1.1f}), open, 0.04f);
    // The box went 1.2 to the right, and so did the dark place: from x = -1 to 0.2.
    EXPECT_LT(at({0.2f, 0, 1.1f}), open - 0.05f) << "a shadow that went along";
    box.throwsShadow = false;
    Drawing::RenderFrame();
    EXPECT_NEAR(at({0.2f, 0, 1.1f}), open, 0.04f);
}

TEST_F(SceneTest, CamerasTurnPointsBothWaysAndKnowTheirPartOfTheScreen) {
    // The right half of the screen, 80 by 120 pixels with its middle at (120, 60). A point to the
    // right of and below the camera's axis must therefore land beyond x = 120 and under y = 60.
    camera->view = {0.5f, 0, 0.5f, 1};
    camera->Object().SetEuler({10, 20, 0});
    for (bool flat : {false, true}) {
        camera->orthographic = flat;
        Vec3 place = camera->Object().PointToWorld({0.4f, -0.3f, 7});
        Vec3 pixel = camera->WorldToScreen(place);
        // The third value is the distance ahead of the camera, 7 here, both in perspective and
        // flat. ScreenToWorld needs it to find the way back to the same place.
        EXPECT_NEAR(pixel.z, 7, 1e-4f);
        EXPECT_GT(pixel.x, 120);
        EXPECT_LT(pixel.y, 60);
        EXPECT_LT(glm::distance(camera->ScreenToWorld(pixel), place), 1e-3f);
        Ray ray = camera->RayThrough(Vec2(pixel));
        // The cross product with the ray's direction measures how far the place lies beside the
        // ray, so it has to be nearly zero.
        EXPECT_LT(glm::length(glm::cross(place - ray.from, ray.along)), 1e-2f);
    }
    EXPECT_FLOAT_EQ(camera->Aspect(), 80.0f / 120);
    EXPECT_EQ(Camera::Main(), camera);
}

TEST_F(SceneTest, ACameraDrawsOnceOnATextureWithNothingBehind) {
    // Switched off, the camera takes no part in ordinary frames; DrawNow draws it all the same,
    // onto its target.
    camera->SetOn(false);
    camera->ground = CameraGround::Nothing;
    auto portrait = LiveTexture::Make({64, 64});
    camera->target = portrait;
    Add({.kind = ShapeKind::Ball, .radius = 0.5f, .colour = {1, 1, 1}}, {0, 0.5f, 0});
    camera->DrawNow();
    auto seen = portrait->Read();
    // Nothing as the ground leaves an opacity of 0 at the corner, while the ball, on the camera's
    // axis, gives 1 in the middle.
    EXPECT_EQ(seen.At(2, 2).a, 0);
    EXPECT_EQ(seen.At(32, 32).a, 1);
    EXPECT_GT(seen.At(32, 32).g, 0.8f);
}

TEST_F(SceneTest, MaterialsPutPicturesOnThingsAndLetThemShineThrough) {
    // Red on the left and green on the right. Point filtering keeps the border between them sharp,
    // and no tint keeps both colours pure.
    Picture halves({2, 1}, {1, 0, 0});
    halves.Set(1, 0, {0, 1, 0});
    auto texture = Texture::Make(halves, false);
    texture->SetFilter(TextureFilter::Point);
    texture->SetWrap(TextureWrap::Repeat);
    auto& sign =
        Add({.kind = ShapeKind::Box, .size = {2, 2, 0.1f}, .bevel = 0.0f, .tint = Tint::None}, {0, -0.5f, 0});
    sign.OwnMaterial().Set("_MainTex", texture);
    auto seen = Draw();
    EXPECT_GT(seen.At(60, 60).r, seen.At(60, 60).g + 0.3f);
    EXPECT_GT(seen.At(100, 60).g, seen.At(100, 60).r + 0.3f);
    // Twice across now, so the left half of the sign holds a whole picture, and (70, 60) falls
    // into its green part. At half opacity the blue ground comes through there too.
    sign.OwnMaterial().tiling = {2, 1};
    sign.OwnMaterial().Set("_Color", Colour{1, 1, 1, 0.5f});
    seen = Draw();
    EXPECT_GT(seen.At(70, 60).g, seen.At(70, 60).r + 0.1f);
    EXPECT_GT(seen.At(70, 60).b, 0.4f) << "the blue behind it";

    sign.Object().SetLayer(Layers::Use("Signs"));
    // The mask is read as scene data would give it: each layer but this one. The sign must vanish
    // and leave the bare ground.
    KindOf<LayerMask>().Read(Json{{"allBut", {"Signs"}}}, &camera->layers, Reader());
    EXPECT_EQ(Draw().At(70, 60), (Colour{0, 0, 1, 1}));
}

// From the front: a white box, a green picture and a red one, all across the middle of the screen.
// Each step changes one thing and asks who wins there.
TEST_F(SceneTest, LayersAndOrdersDecideWhatLiesOver) {
    auto picture = [&](Colour colour, float away) -> SpriteRenderer& {
        auto& sprite = SceneObject::Create("Picture").Add<SpriteRenderer>();
        sprite.sprite = std::make_shared<Sprite>(Texture::Make(Picture({4, 4}, colour), false));
        sprite.height = 2;
        sprite.Object().SetPosition({0, 0.5f, away});
        return sprite;
    };
    auto& red = picture({1, 0, 0}, 1);
    auto& green = picture({0, 1, 0}, 0);
    auto& box = Add({.kind = ShapeKind::Box, .size = {1, 1, 1}, .colour = {1, 1, 1}}, {0, 0, -1});
    // White has as much green as red, so it counts as not red, just as green does.
    auto isRed = [&] { auto seen = Draw().At(80, 60); return seen.r > seen.g + 0.3f; };
    EXPECT_FALSE(isRed());
    box.Object().SetActive(false);
    EXPECT_FALSE(isRed()) << "green is nearer";
    // An order of 1 against 0 outweighs the distance, though red is farther away than green.
    red.drawOrder = 1;
    EXPECT_TRUE(isRed());
    green.drawLayer = 1;
    EXPECT_FALSE(isRed()) << "layers count before the order";
    red.drawLayer = 2;
    box.Object().SetActive(true);
    // The box is solid and nearer but still in layer 0, so layer 2 has to be drawn over it in
    // spite of its depth. Layer 3 then brings the box back on top.
    EXPECT_TRUE(isRed()) << "over a nearer solid thing";
    box.drawLayer = 3;
    EXPECT_FALSE(isRed());
}

TEST_F(SceneTest, MasksCutAndGroupsHideOrFadeAsAWhole) {
    // One wide and centred at x = -0.5, the mask covers the left half of the thing it cuts. Its
    // group is not shown, so it works as a mask without being seen itself.
    auto& mask = Add({.kind = ShapeKind::Box, .size = {1, 3, 0.1f}, .colour = {0, 1, 0}}, {-0.5f, -1, 1});
    auto& group = mask.Object().Add<DrawGroup>();
    group.shown = false;
    auto& ball = Add({.kind = ShapeKind::Box, .size = {2, 2, 0.5f}, .colour = {1, 0, 0}}, {0, -0.5f, 0});
    Colour blue{0, 0, 1, 1};
    auto isSeen = [&](const Picture& seen, int x) { return !(seen.At(x, 60) == blue); };
    ball.shownBy = &mask;
    auto seen = Draw();
    // The pixel at 60 lies behind the mask and the one at 100 beside it: `shownBy` keeps the first
    // and `hiddenBy` keeps the second.
    EXPECT_TRUE(isSeen(seen, 60) && !isSeen(seen, 100));
    ball.shownBy = nullptr, ball.hiddenBy = &mask;
    seen = Draw();
    EXPECT_TRUE(!isSeen(seen, 60) && isSeen(seen, 100));
    ball.hiddenBy = nullptr;

    // A red box in a green one: only the green one's face and the blue ground show.
    ball.Object().SetParent(&mask.Object());
    auto& whole = Add({.kind = ShapeKind::Box, .size = {3, 3, 3}, .colour = {0, 1, 0}}, {0, -1, 1});
    auto& inner = Add({.kind = ShapeKind::Box, .size = {1, 1, 1}, .colour = {1, 0, 0}}, {0, 0, 1});
    inner.Object().SetParent(&whole.Object());
    // Half the opacity for both boxes together. Were each faded by itself, the inner red would
    // show in the middle at 80 but not at 60; faded as a whole, both pixels have the same red, and
    // about half of the blue comes through.
    whole.Object().Add<DrawGroup>().opacity = 0.5f;
    // Both ways of drawing have to fade the group alike, with antialiasing and without.
    for (auto quality : {Drawing::Quality::Full, Drawing::Quality::NoAntialiasing}) {
        Drawing::SetQuality(quality);
        auto middle = Draw().At(80, 60), side = Draw().At(60, 60);
        EXPECT_NEAR(middle.r, side.r, 0.05f);
        EXPECT_NEAR(middle.b, 0.5f, 0.2f);
        EXPECT_GT(middle.g, 0.3f);
        EXPECT_LT(middle.g, 0.7f);
    }
    Drawing::SetQuality(Drawing::Quality::Full);
}

// Two groups at the same depth. Taken one by one, the red group's small white picture, of order 1,
// would lie over the green group's large one, of order 0. With `together` set, that order counts
// inside its own group alone.
TEST_F(SceneTest, WhatStaysTogetherLiesOverAnotherAsAWhole) {
    // Each has a small picture over a large one.
    auto add = [&](Colour colour) -> DrawGroup& {
        auto& group = SceneObject::Create("Figure").Add<DrawGroup>();
        group.together = true;
        for (int order : {0, 1}) {
            auto& picture = SceneObject::Create("Part", &group.Object()).Add<SpriteRenderer>();
            picture.sprite = std::make_shared<Sprite>(Texture::White());
            picture.colour = order ? Colour{1, 1, 1, 1} : colour;
            picture.height = order ? 0.5f : 2;
            picture.drawOrder = order;
        }
        group.Object().SetPosition({0, 0.5f, 0});
        return group;
    };
    auto &red = add({1, 0, 0, 1}), &green = add({0, 1, 0, 1});
    green.Object().SetPosition({0.6f, 0.5f, 0});
    // Where the red one's small picture is.
    EXPECT_EQ(Draw().At(80, 60), (Colour{0, 1, 0, 1}));
    red.drawOrder = 1;
    EXPECT_EQ(Draw().At(80, 60), (Colour{1, 1, 1, 1}));
    // The group's colour is multiplied into what its members show: black times white is black.
    red.colour = {0, 0, 0, 1};
    EXPECT_EQ(Draw().At(80, 60), (Colour{0, 0, 0, 1}));
}

TEST_F(SceneTest, ADamagedThingHasMoreAndMoreCracks) {
    auto& cube = Add({.kind = ShapeKind::Box, .size = {1.6f, 1.6f, 1.6f}, .colour = {1, 0.7f, 0.75f}}, {0, 0.2f, 0});
    // Counts dark pixels in a window of 40 by 30 on the cube's face. Its own red is 1, so red
    // below 0.6 means a crack and not shading.
    auto dark = [&](float damage) {
        cube.OwnMaterial().Set("_Threshold", damage);
        auto seen = Draw();
        int count = 0;
        for (int x = 60; x < 100; ++x)
            for (int y = 50; y < 80; ++y) count += seen.At(x, y).r < 0.6f;
        return count;
    };
    int whole = dark(0), hurt = dark(0.5f), broken = dark(1);
    EXPECT_EQ(whole, 0);
    EXPECT_GT(hurt, 10);
    // Full damage must bring at least a third more dark pixels than half of it, not merely deepen
    // the same cracks.
    EXPECT_GT(broken, hurt * 4 / 3);
}

TEST_F(SceneTest, FlatThingsKeepTheirLightAndPaintReplacesTheirColour) {
    auto& cube = Add({.kind = ShapeKind::Ball, .radius = 0.8f, .colour = {1, 0.6f, 0.2f}}, {0, 0.5f, 0});
    auto solid = Draw().At(90, 75);
    // A scale of zero leaves a matrix without an inverse, which is the usual way to turn normals.
    // The light must still come out within 0.15 of that on the solid ball.
    cube.Object().SetLocalScale({1, 1, 0});
    auto flat = Draw().At(90, 75);
    EXPECT_NEAR(flat.r, solid.r, 0.15f);
    EXPECT_NEAR(flat.g, solid.g, 0.15f);
    // The paint goes onto the flat ball. An orange one could not become this green if the paint
    // were multiplied with it, as its own green is just 0.6.
    cube.OwnMaterial().Set("_PaintColor", Colour{0.2f, 0.8f, 0.3f, 1});
    auto painted = Draw().At(90, 75);
    EXPECT_GT(painted.g, painted.r + 0.3f);
    EXPECT_GT(painted.g, 0.7f);
}

TEST_F(SceneTest, PortraitsLookTheSameByDayAndByNight) {
    auto& ball = Add({.kind = ShapeKind::Ball, .radius = 0.8f, .colour = {1, 0.8f, 0.6f}}, {0, 0.5f, 0});
    auto& sky = SceneObject::Create("Sky").Add<Sky>();
    Drawing::SetShared("_PortraitFixedAmbient", {0.35f, 0.35f, 0.38f, 1});
    Drawing::SetShared("_PortraitKeyLightDirection", {0.4f, 0.6f, -0.7f, 0});
    Drawing::SetShared("_PortraitKeyLightColor", {1, 0.95f, 0.9f, 1});
    // The first index tells whether the lighting is fixed, the second whether it is night.
    Colour seen[2][2];
    for (bool fixed : {false, true}) {
        if (fixed) ball.OwnMaterial().Set("PORTRAIT_FIXED_LIGHTING", 1.0f);
        for (auto mood : {Mood::Day, Mood::Night}) {
            sky.mood = mood;
            seen[fixed][mood == Mood::Night] = Draw().At(90, 75);
        }
    }
    EXPECT_GT(seen[0][0].r, seen[0][1].r + 0.05f);
    // Exactly equal: with fixed lighting nothing of the mood may reach the ball. The line before
    // shows that the same change of mood is visible without it.
    EXPECT_EQ(seen[1][0], seen[1][1]);
    EXPECT_GT(seen[1][0].r, 0.7f);
}

TEST_F(SceneTest, ThingsInTheAirShadeWhateverIsBelow) {
    camera->Object().SetPosition({0, 5, -5});
    camera->Object().SetEuler({45, 0, 0});
    Add({.kind = ShapeKind::Box, .size = {6, 0.5f, 6}}, {0, -0.5f, 0});
    auto& ball = Add({.kind = ShapeKind::Ball, .radius = 0.5f}, {0.5f, 3, -0.3f});
    // Takes away the sun's shadow, so that `shadesBelow` is the one thing that can darken the
    // floor under the ball.
    ball.throwsShadow = false;
    auto below = [&] {
        // The floor's top is at y = 0, and this point on it lies straight below the ball's centre.
        Vec3 pixel = camera->WorldToScreen({0.5f, 0, -0.3f});
        return Draw().At(int(pixel.x), int(pixel.y)).g;
    };
    float open = below();
    ball.shadesBelow = true;
    EXPECT_LT(below(), open - 0.08f);
}

TEST_F(SceneTest, MarksLieOnFloorAndWallUntilThereAreTooMany) {
    camera->Object().SetPosition({0, 2, -4});
    camera->Object().SetEuler({15, 0, 0});
    Add({.kind = ShapeKind::Box, .size = {6, 1, 6}}, {0, -1, 0});
    Add({.kind = ShapeKind::Box, .size = {6, 3, 1}}, {0, 0, 2.5f});
    auto& marks = SceneObject::Create("Paint").Add<Marks>();
    // With room for two marks, a third must push out the first.
    marks.most = 2;
    // Draws a frame at each call, so it sees marks laid just before.
    auto at = [&](Vec3 point) {
        Vec3 pixel = camera->WorldToScreen(point);
        return Draw().At(int(pixel.x), int(pixel.y));
    };
    auto white = std::make_shared<Sprite>(Texture::Make(Picture({4, 4}, {1, 1, 1, 1})));
    // Both points lie on the surfaces: the floor's top is at -1 + 1 = 0 and the wall's front at
    // 2.5 - 0.5 = 2. A red mark there lowers the green.
    Vec3 floor(-1, 0, 0), wall(1, 1, 2);
    marks.Lay(white, floor, {0, 1, 0}, 0.8f, 30, {1, 0, 0, 1});
    marks.Lay(white, wall, {0, 0, -1}, 0.8f, 0, {1, 0, 0, 1});
    EXPECT_LT(at(floor).g, 0.3f);
    EXPECT_LT(at(wall).g, 0.3f);
    marks.Lay(white, {1, 0, 0}, {0, 1, 0}, 0.8f, 0, {1, 0, 0, 1});
    EXPECT_GT(at(floor).g, 0.5f) << "the oldest one has gone";
    EXPECT_LT(at(wall).g, 0.3f);
    // The newest lies on top, whatever its picture. After a clearing the oldest goes first as before.
    auto other = std::make_shared<Sprite>(Texture::Make(Picture({4, 4}, {1, 1, 1, 1})));
    marks.Clear();
    // Red and blue marks take turns at one place, and the colour that is missing in the newer one
    // tells which lies on top. More than two are laid, so old ones are pushed out on the way.
    for (int i = 0; i < 3; ++i) {
        marks.Lay(white, floor, {0, 1, 0}, 0.8f, 0, {1, 0, 0, 1});
        EXPECT_LT(at(floor).b, 0.3f) << i;
        marks.Lay(other, floor, {0, 1, 0}, 0.8f, 0, {0, 0, 1, 1});
        EXPECT_LT(at(floor).r, 0.3f) << i;
    }
}

TEST_F(SceneTest, ANetGivesWayToABallAndHangsAsBefore) {
    auto& net = SceneObject::Create("Net").Add<Net>();
    auto& ball = SceneObject::Create("Ball").Add<SpringCollider>();
    ball.radius = 0.8f;
    net.colliders = {ball};
    // The size at rest, taken before the ball touches anything; all later sizes are measured
    // against it.
    auto still = net.WorldBounds();
    float widest = 0;
    // Moves the ball first and then runs the late part of the frame, in which the net has to
    // answer. Nothing is drawn: the bounds tell enough.
    auto frame = [&](float height) {
        ball.Object().SetPosition({0, height, 0});
        Time::BeginFrame(1.0 / 30);
        World::Now().RunStarts();
        World::Now().RunLateFrames();
        widest = std::max(widest, net.WorldBounds().size.x);
    };
    // The ball sinks through the net in about 27 steps, and `widest` keeps the greatest bulge,
    // which may last a single frame.
    for (float height = 1; height > -3; height -= 0.15f) frame(height);
    EXPECT_GT(widest, still.size.x + 0.1f);
    // Five seconds at 30 frames each, with the ball far below, give the net time to come to rest.
    for (int i = 0; i < 150; ++i) frame(-3);
    EXPECT_LT(glm::distance(net.WorldBounds().size, still.size), 0.01f);
    // A jump this far in one frame must carry the net along as it hangs; lagging behind would
    // stretch its bounds.
    net.Object().SetPosition({50, 0, 0});
    frame(-3);
    EXPECT_LT(glm::distance(net.WorldBounds().size, still.size), 0.01f) << "it does not fly there";
}

TEST_F(SceneTest, PicturesArePaintedOnATextureOverWhatIsThere) {
    auto card = LiveTexture::Make({64, 64});
    // Clears the texture first; where nobody paints, its opacity is still 0 at the end.
    Drawing::Fill(*card);
    Drawing::PaintOn(*card, [](Painter& painter) { painter.Plain({0, 0, 32, 64}, {1, 0, 0}); });
    // Covers the upper left quarter's left half. The red at (24, 48) shows that a second painting
    // does not wipe out the first.
    Drawing::PaintOn(*card, [](Painter& painter) { painter.Plain({0, 32, 16, 32}, {0, 1, 0}); });
    auto seen = card->Read();
    EXPECT_EQ(seen.At(24, 48), (Colour{1, 0, 0}));
    EXPECT_EQ(seen.At(8, 48), (Colour{0, 1, 0}));
    EXPECT_EQ(seen.At(48, 48).a, 0);
}

TEST_F(SceneTest, MoodsAndLampsFadeAndASpotlightColoursWhatItMeets) {
    auto frames = [](float seconds) {
        // Steps of a tenth of a second, counted by rounding: 0.6 seconds are 6 frames, whatever
        // the float makes of 0.6 times 10.
        for (int i = int(std::lround(seconds * 10)); i-- > 0;) {
            Time::BeginFrame(0.1);
            World::Now().RunStarts();
            World::Now().RunFrames();
        }
    };
    camera->ground = CameraGround::Sky;
    auto& day = SceneObject::Create("Day").Add<Sky>();
    day.fade = 1;
    auto& night = SceneObject::Create("Night");
    night.SetActive(false);
    night.Add<Sky>().mood = Mood::Night;
    night.Find<Sky>()->fade = 1;
    auto sky = [&] { return Draw().At(5, 115).g; };
    float light = sky();
    night.SetActive(true);
    // Switching a sky on changes nothing at once. With a fade of 1 second, 0.5 seconds lead part
    // of the way and 0.6 more go past its end.
    EXPECT_NEAR(sky(), light, 0.01f);
    frames(0.5f);
    float between = sky();
    EXPECT_LT(between, light - 0.05f);
    frames(0.6f);
    float dark = sky();
    EXPECT_LT(dark, between - 0.05f);
    night.SetActive(false);
    // Without the night the day comes back, and it takes the same fade to do so.
    frames(1.1f);
    EXPECT_NEAR(sky(), light, 0.01f);

    Add({.kind = ShapeKind::Box, .size = {2, 2, 0.2f}, .colour = {0.5f, 0.5f, 0.5f}, .tint = Tint::None}, {0, -0.5f, 0});
    // Taken without the lamp, so that what it adds can be told apart. The lamp hangs to the right,
    // and its narrow beam must leave the left pixel as it was.
    float left = Draw().At(60, 60).r, right = Draw().At(100, 60).r;
    auto& lamp = SceneObject::Create("Spotlight").Add<Lamp>();
    lamp.Object().SetPosition({0.6f, 0.5f, -2});
    lamp.colour = {1, 0, 0}, lamp.angle = 20;
    auto seen = Draw();
    EXPECT_GT(seen.At(100, 60).r, right + 0.02f);
    EXPECT_NEAR(seen.At(60, 60).r, left, 0.01f) << "outside its beam";
    // The box is not in this layer, so the lamp may no longer light it although the beam still
    // meets it.
    lamp.layers = LayerMask(1u << Layers::Use("Others"));
    EXPECT_NEAR(Draw().At(100, 60).r, right, 0.01f) << "not for this layer";
}

/// Whether many samples do it or a filter: from line to line an edge moves by parts of a pixel.
TEST_F(SceneTest, SlantedEdgesAreSmooth) {
    auto& board = Add({.kind = ShapeKind::Box, .size = {8, 8, 0.1f}, .colour = {1, 0, 0}, .glow = 1});
    board.Object().SetPosition({4, -3.5f, 0});
    for (float slant : {4.0f, 8.0f})
        for (bool finest : {false, true}) {
            board.Object().SetEuler({0, 0, slant});
            Drawing::CurrentSettings().finestEdges = finest;
            // Moves the camera by far less than a pixel, so that the scene differs from the last
            // round even where the slant stays the same.
            camera->Object().SetPosition(camera->Object().Position() + Vec3(0, 1e-4f, 0));
            auto seen = Draw();
            // How many pixels of a row the board covers, with parts of pixels counted. Dividing by
            // the red at x = 150, inside the board, takes the lighting out.
            auto covered = [&](int y) {
                float sum = 0;
                for (int x = 0; x < 160; ++x) sum += seen.At(x, y).r / seen.At(150, y).r;
                return sum;
            };
            float roughest = 0, step = std::tan(glm::radians(slant));
            // From row to row a straight edge moves by the tangent of its slant, 0.07 at 4
            // degrees. A jagged one stays put and then jumps by a whole pixel, which is off by
            // 0.93 and far over the limit.
            for (int y = 40; y < 80; ++y) roughest = std::max(roughest, std::abs(std::abs(covered(y + 1) - covered(y)) - step));
            EXPECT_LT(roughest, 0.4f) << slant << finest;
        }
}

TEST_F(SceneTest, AScreenOfManyLinesShowsTheSamePicture) {
    Add({.kind = ShapeKind::Ball, .radius = 0.8f, .colour = {0.96f, 0.27f, 0.36f}, .gloss = 0}, {0, 0.5f, 0});
    auto few = Draw();
    // Nine times as large both ways, so pixel (90, 75) of the small picture is found at (810,
    // 675).
    Screen::Now().Resize({1440, 1080});
    for (auto quality : {Drawing::Quality::Full, Drawing::Quality::FewerLines}) {
        Drawing::SetQuality(quality);
        auto many = Draw();
        EXPECT_NEAR(many.At(90 * 9, 75 * 9).r, few.At(90, 75).r, 0.05f);
        // Twenty pixels from the far corner: a picture drawn with fewer lines must still be spread
        // over the whole screen.
        EXPECT_EQ(many.At(1420, 1060), (Colour{0, 0, 1, 1}));
    }
    Drawing::SetQuality(Drawing::Quality::Full);
    Screen::Now().Resize({160, 120});
}

TEST_F(SceneTest, WaterMovesAndATrailShowsWhereAThingWas) {
    camera->Object().SetPosition({0, 3, -3});
    camera->Object().SetEuler({45, 0, 0});
    auto& pond = Add({.kind = ShapeKind::Tube, .radius = 3, .height = 0.02f, .water = 0.5f});
    auto differs = [&](const Picture& a, const Picture& b) {
        int count = 0;
        // Compares one row across the middle of the pond. Nothing but the time changes between the
        // two pictures.
        for (int x = 40; x < 120; ++x) count += a.At(x, 60) != b.At(x, 60);
        return count;
    };
    auto first = Draw();
    Time::BeginFrame(0.5);
    EXPECT_GT(differs(first, Draw()), 2);
    Destroy(pond.Object());
    // Destroying takes effect here; afterwards the trail has the bare blue ground behind it, whose
    // red is exactly 0.
    World::Now().RunDestruction();

    auto& trail = SceneObject::Create("Comet").Add<Trail>();
    trail.colour = {1, 1, 0}, trail.width = 0.5f;
    auto step = [&](float x) {
        trail.Object().SetPosition({x, 0, 0});
        Time::BeginFrame(0.1);
        World::Now().RunStarts();
        World::Now().RunLateFrames();
    };
    // Five frames lead from x = 0 to 1, so 0.8 lies on the trail and 1.6 beyond it.
    for (int i = 0; i <= 4; ++i) step(0.25f * float(i));
    auto at = [&](Vec3 place) {
        Vec3 pixel = camera->WorldToScreen(place);
        return Draw().At(int(pixel.x), int(pixel.y)).r;
    };
    EXPECT_GT(at({0.8f, 0, 0}), 0.5f);
    EXPECT_EQ(at({1.6f, 0, 0}), 0);
    trail.SetLays(false);
    // Stands at x = 2 for 0.8 seconds without laying. What was laid has to fade in that time, and
    // the jump from 1 to 2 must leave nothing behind.
    for (int i = 0; i < 8; ++i) step(2);
    EXPECT_EQ(at({0.8f, 0, 0}), 0);
}

TEST_F(SceneTest, ParticlesFlyBounceAndEndAndTellWhereTheyAre) {
    // Sits on the same object as the particle system and counts what the system reports.
    struct Hears : Component, IParticleEvents {
        int hits = 0, triggers = 0;
        void OnParticleCollision(SceneObject&) override { ++hits; }
        void OnParticleTrigger() override { ++triggers; }
    };
    auto& floor = SceneObject::Create("Floor");
    floor.SetPosition({0, -1.5f, 0});
    floor.SetLocalScale({20, 1, 20});
    auto& object = SceneObject::Create("Burst");
    auto& hears = object.Add<Hears>();
    auto& system = object.Add<ParticleSystem>();
    system.burst = 10, system.rate = 0, system.life = {1, 1}, system.gravity = 9.81f,
    system.size = {0.3f, 0.3f};
    system.obstacles = system.volumes = {floor};
    system.reports = {.on = true, .entering = true};
    // The burst is there at once, before any frame has run.
    system.Restart();
    EXPECT_EQ(system.Particles().size(), 10u);
    Vec3 pixel = camera->WorldToScreen(Vec3(0));
    EXPECT_GT(Draw().At(int(pixel.x), int(pixel.y)).r, 0.5f);
    World::Now().RunStarts();
    // These 29 frames make 0.97 seconds, just under the life of 1: the particles still exist,
    // though no more are to come. The 0.1 seconds after that take them past their end.
    for (int frame = 0; frame < 29; ++frame) {
        Time::BeginFrame(1.0 / 30);
        World::Now().RunFrames();
    }
    EXPECT_TRUE(system.IsAlive());
    EXPECT_FALSE(system.IsPlaying());
    EXPECT_GE(hears.hits, 5);
    // The floor's top is at y = -1; a tenth of slack is left for sinking in.
    for (auto& particle : system.Particles()) EXPECT_GT(particle.place.y, -1.1f);
    Time::BeginFrame(0.1);
    World::Now().RunFrames();
    EXPECT_FALSE(system.IsAlive());
    // Spent as it is, the system must start again when its rate alone changes, without a Restart.
    system.rate = 30;
    World::Now().RunFrames();
    EXPECT_TRUE(system.IsAlive()) << "a clip gave it a rate";
}

TEST(Shapes, ARoadHasFewTrianglesAndRoundEdges) {
    // A quarter of a circle, as a spline gives it.
    constexpr float bend = 12, length = bend * 1.5707963f;
    ShapePart road{.kind = ShapeKind::Band, .height = 0.02f, .width = 2.6f, .bevel = 0.01f}, kerb = road;
    // Points 0.75 apart, 26 in all, and the same ones for road and kerbs. The kerbs follow them
    // 1.4 to the side.
    for (float way = 0; way <= length; way += 0.75f) road.points.list.emplace_back(bend * std::cos(way / bend), 0, bend * std::sin(way / bend));
    kerb.points = road.points, kerb.width = 0.24f, kerb.height = 0.1f, kerb.aside = 1.4f, kerb.bevel.reset();
    auto data = BuildShape(std::array{road});
    auto all = BuildShape(std::array{road, kerb, kerb});
    EXPECT_LT(float(all.triangles.size()) / 3 / length, 100);
    for (std::size_t i = 0; i < data.triangles.size(); i += 3) {
        Vec3 a = data.vertices[data.triangles[i]].position, b = data.vertices[data.triangles[i + 1]].position;
        // Looks at triangle edges whose two ends both lie on the road's outer edge, at a radius of
        // 12 + 1.3.
        if (std::abs(glm::length(Vec2(a.x, a.z)) - bend - 1.3f) > 0.02f || std::abs(glm::length(Vec2(b.x, b.z)) - bend - 1.3f) > 0.02f) continue;
        Vec3 middle = (a + b) * 0.5f;
        // The middle of a straight piece lies inside the circle by its length squared over eight
        // radii. The limit of 0.016 thus allows pieces of about 1.3: long enough to save
        // triangles, short enough to look round.
        EXPECT_GT(glm::length(Vec2(middle.x, middle.z)), bend + 1.3f - 0.016f);
    }
}

TEST(Shapes, FaceOutwardsAndFillTheSizeTheyAreGiven) {
    // An L of area 3, with one corner pointing inwards at (1, 1).
    std::vector<Vec3> points{{0, 0, 0}, {2, 0, 0}, {2, 1, 0}, {1, 1, 0}, {1, 2, 0}, {0, 2, 0}};
    for (auto kind :
         {ShapeKind::Box, ShapeKind::Ball, ShapeKind::Tube, ShapeKind::Capsule, ShapeKind::Cone,
          ShapeKind::Outline, ShapeKind::Star, ShapeKind::Border, ShapeKind::Path, ShapeKind::Pine}) {
        ShapePart part{.kind = kind, .size = {2, 2, 2}, .radius = 1, .height = 2};
        part.points.list = points;
        auto data = BuildShape(std::array{part});
        ASSERT_FALSE(data.triangles.empty()) << int(kind);
        // The volume inside is positive when all faces look out.
        double volume = 0;
        for (std::size_t i = 0; i < data.triangles.size(); i += 3) {
            Vec3 a = data.vertices[data.triangles[i]].position,
                 b = data.vertices[data.triangles[i + 1]].position,
                 c = data.vertices[data.triangles[i + 2]].position;
            // Each triangle forms a pyramid with the origin, and its volume counts as negative
            // when the face looks the other way. Summed over a closed surface, these give the
            // volume inside, wherever the origin lies.
            volume += glm::dot(a, glm::cross(b, c)) / 6;
        }
        EXPECT_GT(volume, 0.1) << int(kind);
        // Slightly under the sharp-edged values, since bevels and flat triangles take something
        // away: 8 for the box, 3 times 2 for the outline and 4.19 for the ball.
        static std::map<ShapeKind, double> known{
            {ShapeKind::Box, 7.2}, {ShapeKind::Outline, 5.7}, {ShapeKind::Ball, 4.0}};
        if (known.contains(kind)) {
            EXPECT_NEAR(volume, known[kind], 0.4) << int(kind);
        }
    }
    // Six corners make four triangles, even with one corner turned inwards, and so twelve indices.
    EXPECT_EQ(Triangulate(std::array{Vec2(0, 0), Vec2(2, 0), Vec2(2, 1), Vec2(1, 1), Vec2(1, 2), Vec2(0, 2)})
                  .size(),
              12u);
}

}
