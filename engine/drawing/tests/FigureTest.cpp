/*
 * Renders a limb of two bones into a small screen and checks single pixels to see that meshes
 * carried by bones bend, change bodies, grow thin and throw shadows. The fixture empties the
 * process-wide values, opens a screen, a world and a camera, and keeps `bones` as the pattern that
 * figures name as their skeleton. A body gets its own copy of them to pose. IsThere reads what was
 * last rendered, so a change shows only after another RenderFrame.
 */
#include "engine/drawing/Figure.h"

#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Screen.h"
#include "engine/maths/Rotation.h"
#include "engine/object/Search.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace {

/// A limb along x with its joint at the origin, seen from the front.
struct FigureTest : testing::Test {
    FigureTest() {
        ProcessWideValues::EmptyAll();
        Screen::Now().Open({.size = {160, 120}});
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        camera = SceneObject::Create("Camera").Add<Camera>();
        camera->Object().SetPosition({0, 0, -4});
        camera->ground = CameraGround::Colour;
        camera->colour = {0, 0, 1, 1};
        // Owned by the fixture. The arm begins at x = -1 and the forearm 1 farther on, which puts
        // the joint at the origin.
        bones = SceneObject::Make("Arm");
        bones->SetLocalPosition({-1, 0, 0});
        bones->Add<Bone>();
        auto& forearm = bones->Adopt(SceneObject::Make("Forearm"));
        forearm.SetLocalPosition({1, 0, 0});
        forearm.Add<Bone>().soft = 0.4f;
    }
    ~FigureTest() override {
        World::Now().CloseAll();
        bones.reset();
        ProcessWideValues::EmptyAll();
    }
    Figure& Add(float radius, SceneObject* parent = nullptr) {
        auto& figure = SceneObject::Create("Figure", parent).Add<Figure>();
        figure.skeleton = *bones;
        figure.parts = {{.kind = ShapeKind::Path,
                         .radius = radius,
                         .points = {{{-1, 0, 0}, {-0.5f, 0, 0}, {0, 0, 0}, {0.5f, 0, 0}, {1, 0, 0}}},
                         .tint = Tint::None,
                         .bone = "Arm"}};
        return figure;
    }
    // Posing the copied bones leaves the pattern in `bones` straight.
    SceneObject& AddBody() {
        auto& body = Add(0.2f).Object();
        Copy(*bones, &body);
        return body;
    }
    // The ground is pure blue, so red above 0.3 means that something covers the pixel.
    bool IsThere(Vec3 place) {
        Vec3 pixel = camera->WorldToScreen(place);
        return Screen::Now().Capture().At(int(pixel.x), int(pixel.y)).r > 0.3f;
    }
    Ref<Camera> camera;
    std::unique_ptr<SceneObject> bones;
};

TEST_F(FigureTest, ABentLimbIsAsThickAtItsJointAsElsewhere) {
    auto& body = AddBody();
    Drawing::RenderFrame();
    EXPECT_TRUE(IsThere({0.9f, 0, 0}));
    body.Below("Forearm")->SetLocalEuler({0, 0, 120});
    Drawing::RenderFrame();
    EXPECT_FALSE(IsThere({0.9f, 0, 0}));
    // `outside` points along the middle of the bend on its outer side. With a radius of 0.2, an
    // elbow that keeps its thickness covers 0.17 and leaves 0.25 free; one that caves in would
    // miss the first.
    Vec3 along = FromEuler({0, 0, 120}) * Vec3(1, 0, 0), outside = FromEuler({0, 0, 60}) * Vec3(0, -1, 0);
    EXPECT_TRUE(IsThere(along * 0.9f));
    EXPECT_TRUE(IsThere(outside * 0.17f)) << "the elbow";
    EXPECT_FALSE(IsThere(outside * 0.25f));
    EXPECT_TRUE(body.Find<Figure>()->WorldBounds().Contains(along * 1.2f));
}

TEST_F(FigureTest, ClothesFollowTheBonesOfWhateverBodyTheyHangBelow) {
    auto& body = AddBody();
    // Another body: its elbow is farther up.
    body.Below("Forearm")->SetLocalPosition({1, 0.5f, 0});
    auto& sleeve = Add(0.3f, &body);
    Drawing::RenderFrame();
    // The raised forearm lies at y = 0.5. A point 0.25 above it is inside the sleeve's 0.3 but
    // outside the body's 0.2, so it shows the sleeve alone.
    EXPECT_TRUE(IsThere({0.9f, 0.75f, 0}));
    EXPECT_FALSE(IsThere({0.9f, 0, 0}));
    auto& other = AddBody();
    other.SetPosition({0, -1, 0});
    sleeve.Object().SetParent(&other, Keep::LocalPose);
    Drawing::RenderFrame();
    EXPECT_FALSE(IsThere({0.9f, 0.75f, 0}));
    // The second body's forearm lies at y = -1, and the point 0.25 above it must now be covered.
    EXPECT_TRUE(IsThere({0.9f, -0.75f, 0}));
}

TEST_F(FigureTest, ClothesThinTheBodyAndHideItsSkin) {
    auto& figure = *AddBody().Find<Figure>();
    figure.parts[0].thinnedBy = "Arms";
    figure.parts.push_back(
        {.kind = ShapeKind::Ball, .radius = 0.3f, .at = {1, 0, 0}, .slot = 2, .bone = "Forearm"});
    // An opacity of zero hides the ball, yet its slot still counts: slots 0 to 2 make three.
    figure.OwnMaterial(2).Set("_Color", Colour{1, 1, 1, 0});
    figure.Rebuild();
    EXPECT_EQ(figure.DrawnMesh()->SlotCount(), 3);
    Drawing::RenderFrame();
    EXPECT_TRUE(IsThere({-0.5f, 0.17f, 0}));
    EXPECT_FALSE(IsThere({1, 0.25f, 0}));
    float wide = figure.DrawnMesh()->Box().size.x;
    figure.thinned["Arms"] = 50;
    figure.Rebuild();
    // The ball reaches x = 1.3, past the limb, so thinning can change the width at the left end
    // alone.
    EXPECT_NEAR(figure.DrawnMesh()->Box().size.x, wide - 0.005f, 1e-4f);
    // At 100 the limb is gone altogether, while the ball, opaque now, comes into sight.
    figure.thinned["Arms"] = 100;
    figure.Rebuild();
    figure.OwnMaterial(2).Set("_Color", Colour{1, 1, 1, 1});
    Drawing::RenderFrame();
    EXPECT_FALSE(IsThere({-0.5f, 0.05f, 0})) << "nobody sees it below the clothes";
    EXPECT_TRUE(IsThere({1, 0.25f, 0}));
}

TEST_F(FigureTest, AStiffPartLooksLikeAShapeOnThatBoneWithItsShadow) {
    camera->Object().SetPosition({0, 4, -4});
    camera->Object().SetEuler({45, 0, 0});
    auto& floor = SceneObject::Create("Floor").Add<Shape>();
    floor.parts = {{.kind = ShapeKind::Box, .size = {6, 0.1f, 6}, .at = {0, -1, 0}}};
    ShapePart part{.kind = ShapeKind::Box,
                   .size = {1, 0.2f, 0.4f},
                   .bevel = 0.0f,
                   .at = {0.5f, 0, 0},
                   .bone = "Forearm",
                   .stiff = true,
                   .shade = 0.0f};
    auto& body = AddBody();
    auto& figure = *body.Find<Figure>();
    figure.parts = {part};
    auto& forearm = *body.Below("Forearm");
    forearm.SetLocalEuler({10, 20, 50});
    Drawing::RenderFrame();
    auto bent = Screen::Now().Capture();
    figure.SetOn(false);
    auto& stiff = SceneObject::Create("Stiff").Add<Shape>();
    stiff.parts = {part};
    // The forearm's joint is at the origin, so its rotation is all the plain shape needs to stand
    // in the same place. Up to four of the 19200 pixels may differ.
    stiff.Object().SetRotation(forearm.Rotation());
    Drawing::RenderFrame();
    auto shape = Screen::Now().Capture();
    int different = 0;
    for (int y = 0; y < 120; ++y)
        for (int x = 0; x < 160; ++x)
            if (std::abs(bent.At(x, y).g - shape.At(x, y).g) > 0.1f) ++different;
    EXPECT_LT(different, 5);
}

}
