/*
 * Tests what can be asked of colliders: rays, moving balls, overlaps, nearest points and touching,
 * and then pointer presses that reach them through the camera. AskAround takes the library as a
 * template argument, so solid and flat things must give the same answers to one list of questions.
 * It runs no step, so answers must follow at once from what was added or moved. Hits are written
 * into the caller's array and a count is returned.
 */
#include "engine/camera/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/PointerHooks.h"
#include "engine/maths/Rotation.h"
#include "engine/physics/Body.h"
#include "engine/physics/FlatColliders.h"
#include "engine/physics/SolidColliders.h"
#include "engine/ui/Image.h"
#include "engine/ui/tests/UiFixture.h"

using namespace Engine;

namespace {

struct QuestionsTest : UiTest {
    static Collider& AddBall(bool flat, const char* name, Vec3 at, bool trigger = false) {
        auto& object = SceneObject::Create(name);
        object.SetPosition(at);
        Collider& ball =
            flat ? static_cast<Collider&>(object.Add<FlatCircle>()) : object.Add<SphereCollider>();
        ball.SetTrigger(trigger);
        return ball;
    }
    // Joins the names in the order of the hits, so one comparison checks who was found and in
    // which order.
    static std::string Names(std::span<const Hit> hits) {
        std::string names;
        for (auto& hit : hits) names += hit.Object().Name();
        return names;
    }

    template <class Ask>
    void AskAround(bool flat) {
        // Three balls of radius 0.5 in a row: a solid one, a trigger, and a solid one on layer 9.
        auto& a = AddBall(flat, "a", {2, 0, 0});
        AddBall(flat, "b", {4, 0, 0}, true);
        auto& c = AddBall(flat, "c", {6, 0, 0});
        c.Object().SetLayer(9);
        std::array<Hit, 4> hits;
        auto all = [&](int count) { return Names({hits.data(), std::size_t(count)}); };

        // The direction has length 2, yet the distance is 2 - 0.5 = 1.5 in world units, so its
        // length must not count.
        auto first = Ask::Ray(Vec3(0), {2, 0, 0}, 9);
        ASSERT_TRUE(first);
        EXPECT_EQ(first->Object().Name(), "a");
        EXPECT_NEAR(first->distance, 1.5f, 0.01f);
        EXPECT_NEAR(first->normal.x, -1, 0.01f);
        EXPECT_FALSE(Ask::Ray(Vec3(0), {1, 0, 0}, 1.4f));
        EXPECT_FALSE(Ask::Ray(Vec3(0), {1, 0, 0}, 9, {.layers = 0}));
        EXPECT_EQ(Ask::Ray(Vec3(0), {1, 0, 0}, 9, {.layers = 1u << 9})->Object().Name(), "c");
        EXPECT_EQ(Ask::Ray(Vec3(0), {1, 0, 0}, 9, {.triggers = true, .except = &a.Object()})->Object().Name(),
                  "b");
        // Asked from the far end, so the nearest comes first. With room for a single hit, the next
        // line must still get the nearest one.
        EXPECT_EQ(all(Ask::RayAll({9, 0, 0}, {-1, 0, 0}, 9, hits, {.triggers = true})), "cba");
        EXPECT_EQ(all(Ask::RayAll({9, 0, 0}, {-1, 0, 0}, 9, {hits.data(), 1}, {.triggers = true})), "c");
        // The radii add up to 0.8 and the path runs 0.7 above the centre, so they meet sqrt(0.64 -
        // 0.49), about 0.387, before x = 2.
        EXPECT_NEAR(Ask::Ball({0, 0.7f, 0}, 0.3f, {1, 0, 0}, 9)->distance, 1.613f, 0.03f)
            << "a ray would miss it";

        // The surfaces of a and b are both 0.5 from x = 3: a radius of 0.6 reaches them, 0.45 does
        // not.
        EXPECT_EQ(all(Ask::InBall({3, 0, 0}, 0.6f, hits, {.triggers = true})), "ab");
        EXPECT_EQ(all(Ask::InBall({3, 0, 0}, 0.45f, hits, {.triggers = true})), "");
        // Turned by 90 degrees the long side lies along x. At a height of 1 it passes above the
        // balls, whose tops are at 0.5.
        EXPECT_EQ(all(Ask::InBox({4, 1, 0}, {0.2f, 3, 1}, FromEuler({0, 0, 90}), hits)), "");
        // Reaches from 2.4 to 5.6 and so just into a, which ends at 2.5, and c, which begins at
        // 5.5. The trigger b lies in the middle but was not asked for.
        EXPECT_EQ(all(Ask::InBox({4, 0, 0}, {0.2f, 3.2f, 1}, FromEuler({0, 0, 90}), hits)), "ac");

        // Moves count at once.
        a.Object().SetPosition({0, 7, 0});
        EXPECT_EQ(Ask::Ray({0, 9, 0}, {0, -1, 0}, 9)->Object().Name(), "a");
        EXPECT_NEAR(a.NearestPoint({0, 9, 0}).y, 7.5f, 0.01f);
        EXPECT_NEAR(a.WorldBounds().Max().x, 0.5f, 0.01f);
        // The radius grows to 1.5, which puts the top at 8.5, half a unit below the start of the
        // ray.
        a.Object().SetLocalScale(3);
        EXPECT_NEAR(Ask::Ray({0, 9, 0}, {0, -1, 0}, 9)->distance, 0.5f, 0.01f);
        a.Object().SetActive(false);
        EXPECT_FALSE(Ask::Ray({0, 9, 0}, {0, -1, 0}, 5));
    }
};

TEST_F(QuestionsTest, SolidThingsAnswer) { AskAround<Solid>(false); }
TEST_F(QuestionsTest, FlatThingsAnswer) { AskAround<Flat>(true); }

TEST_F(QuestionsTest, TouchingMeansTouching) {
    auto add = [&](const char* name, Vec3 at, std::vector<ShapePart> parts) -> MeshCollider& {
        auto& object = SceneObject::Create(name);
        object.SetPosition(at);
        object.Add<Shape>().parts = std::move(parts);
        return object.Add<MeshCollider>();
    };
    // Legs, a plate, and a teddy that stands a centimetre above it, as what was put down does.
    ShapePart leg{.size = {0.1f, 0.7f, 0.1f}, .at = {-0.5f, 0, 0}, .copies = 2, .copyAt = {1, 0, 0}};
    // The plate fills the heights from 0.7 to 0.8; the teddy's lowest point is its own origin.
    auto& table = add("table", Vec3(0), {leg, {.size = {1.2f, 0.1f, 0.8f}, .at = {0, 0.7f, 0}}});
    auto& teddy =
        add("teddy", {0, 0.81f, 0}, {{.kind = ShapeKind::Ball, .radius = 0.15f, .at = {0, 0.15f, 0}}});
    std::array<Hit, 4> hits;
    EXPECT_EQ(teddy.FindTouching(hits), 0);
    teddy.Object().SetPosition({0, 0.79f, 0});
    EXPECT_EQ(Names({hits.data(), std::size_t(teddy.FindTouching(hits))}), "table");
    // Here the teddy fills 0.2 to 0.5, between the legs. A table taken as one convex hull would
    // wrongly touch it.
    teddy.Object().SetPosition({0, 0.2f, 0});
    EXPECT_EQ(teddy.FindTouching(hits), 0) << "there is room below the table";
    teddy.Object().SetLocalScale(0.1f);
    // Now only 0.03 high and wholly inside the plate, so no surfaces cross; being inside must
    // count as touching as well.
    teddy.Object().SetPosition({0, 0.74f, 0});
    EXPECT_EQ(table.FindTouching(hits), 1) << "and none inside its plate";
}

struct Presses : Component, IPointerDown, IPointerDrag {
    std::string heard;
    void OnPointerDown(PointerEvent&) override { heard += "down "; }
    void OnPointerDrag(PointerEvent&) override { heard += "drag "; }
};

TEST_F(QuestionsTest, PointersPressThingsBehindTheInterface) {
    auto& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.Object().SetPosition({0, 0, -5});
    for (bool flat : {false, true}) {
        auto& ball = AddBall(flat, "ball", Vec3(0));
        auto& presses = ball.Object().Add<Presses>();
        // Nearer to the camera than the ball, but without a listener, so the press must go on to
        // what lies behind.
        AddBall(flat, "zone", {0, 0, -1}, true);
        Touch({640, 360}, TouchPhase::Began);
        Touch({700, 360}, TouchPhase::Moved);
        Touch({700, 360}, TouchPhase::Ended);
        EXPECT_EQ(presses.heard, "down drag ") << "nobody listens on the zone before it";
        Touch({1000, 360}, TouchPhase::Began);
        Touch({1000, 360}, TouchPhase::Ended);
        EXPECT_EQ(presses.heard, "down drag ");
        ball.Object().SetLocalScale(0.1f);
        // 50 pixels beside the centre and off the shrunken ball; only the flat one is still
        // pressed there.
        Touch({690, 360}, TouchPhase::Began);
        Touch({690, 360}, TouchPhase::Ended);
        EXPECT_EQ(presses.heard, flat ? "down drag down " : "down drag ")
            << "small flat things are easier to press";
        // Brings both rounds back to the same text, as the flat one has heard one press more.
        presses.heard = "down drag ";
        auto& cover = With<Image>("Cover", *canvas, {400, 400});
        // Lets the interface take in the new image before it is touched; it covers the middle of
        // the screen and must keep the press from the ball.
        Frame();
        Touch({640, 360}, TouchPhase::Began);
        Touch({640, 360}, TouchPhase::Ended);
        EXPECT_EQ(presses.heard, "down drag ");
        Destroy(cover.Object());
        Destroy(ball.Object());
        Destroy(*World::Now().Find("zone"));
        Frame();
    }
}

}
