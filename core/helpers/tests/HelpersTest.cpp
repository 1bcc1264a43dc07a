/*
 * Tests the helpers in an app that the fixture starts with an empty scene and steps by hand.
 * Destruction, delayed calls and pointer input take effect as frames pass, so these tests run
 * app->Frame before they check the outcome. The rounding and colour tests need no app and stand
 * outside the fixture.
 */
#include <gtest/gtest.h>

#include "core/helpers/InputUtil.h"
#include "core/helpers/RectTransformExtensions.h"
#include "core/helpers/TransformExtensions.h"
#include "core/helpers/UIExtensions.h"
#include "core/helpers/VectorExtensions.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Machine.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"

using namespace Kelvex::GamesFramework::Utils;

namespace {

// Gives each test its own app and a root object; Child hangs new objects below that root unless it
// is given another parent.
struct HelpersTest : testing::Test {
    std::optional<Machine> app;
    SceneObject* root;

    void SetUp() override {
        // The scene must be provided before the app starts, as the setup names it as the first
        // one.
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        app.emplace(Engine::Setup{.firstScene = "empty", .driven = true});
        app->Frame(0.1);
        root = &SceneObject::Create("Root");
    }
    SceneObject& Child(const char* name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent ? parent : root);
    }
    // Joins the names with spaces, so that one comparison checks both which objects are there and
    // their order.
    std::string Names(const std::vector<Ref<SceneObject>>& objects) {
        std::string names;
        for (auto& object : objects) names += (names.empty() ? "" : " ") + object->Name();
        return names;
    }
};

TEST_F(HelpersTest, WalkingTheTree) {
    auto &a = Child("A"), &b = Child("B");
    Child("Deep", &a);
    Child("B1", &b).SetActive(false);
    // A and B come before Deep, which lies one level lower. B1 is listed although it is inactive.
    EXPECT_EQ(Names(TransformExtensions::GetAllChildren(*root)), "A B Deep B1");
    // A was in the list beforehand, so its child Deep is not added.
    EXPECT_EQ(Names(TransformExtensions::GetAllChildren(b, {a})), "A B1");
    EXPECT_EQ(TransformExtensions::FindDeepChild(*root, "Deep")->Parent(), &a);
    // This one shares its name with the object below A and must win as the direct child.
    auto& direct = Child("Deep");
    EXPECT_EQ(TransformExtensions::FindDeepChild(*root, "Deep"), &direct);
    EXPECT_FALSE(TransformExtensions::FindDeepChild(*root, "Lost"));
    // Counts A, B and the new Deep; the Deep below A is no direct child of the root.
    EXPECT_EQ(TransformExtensions::ActiveChildCount(*root), 3);
    // B has a child, but B1 was deactivated above.
    EXPECT_EQ(TransformExtensions::ActiveChildCount(b), 0);

    TransformExtensions::DestroyChildrenExcept(*root, "B");
    // All three are still there, because the frame in which they were destroyed has not ended.
    EXPECT_EQ(root->ChildCount(), 3);
    app->Frame(0.1);
    // B1 stays with its parent: only direct children are compared with the surviving name.
    EXPECT_EQ(Names(TransformExtensions::GetAllChildren(*root)), "B B1");
    TransformExtensions::DestroyChildren(*root);
    app->Frame(0.1);
    EXPECT_EQ(root->ChildCount(), 0);
}

TEST_F(HelpersTest, ComponentsAreAddedOnce) {
    auto& added = SceneObjectExtension::GetOrAddComponent<Spline>(*root);
    // The lookup by a type known at run time must find the very component that the template added.
    EXPECT_EQ(&SceneObjectExtension::GetOrAddComponent(*root, *Type::Named("Spline")), &added);
    EXPECT_TRUE(dynamic_cast<Rectangle*>(&SceneObjectExtension::GetOrAddComponent(*root, *Type::Named("Rectangle"))));
    // One Spline and one Rectangle; a second Spline would make it three.
    EXPECT_EQ(root->ComponentCount(), 2);
}

TEST_F(HelpersTest, DelayedCallsEndWithTheirObject) {
    int calls = 0;
    auto &stays = Child("stays"), &goes = Child("goes");
    // Shared by three delayed calls, of which only the first may run: the second loses its active
    // object and the third is stopped.
    auto count = [&] { ++calls; };
    DelayedCallExtensions::Invoke(stays.Add<Spline>(), count, 0.25f);
    DelayedCallExtensions::Invoke(goes.Add<Spline>(), count, 0.25f);
    // Stopping this routine must not end the other one that waits on the same component.
    DelayedCallExtensions::Invoke(*stays.Find<Spline>(), count, 0.25f).Stop();
    app->Frame(0.1);
    goes.SetActive(false);
    EXPECT_EQ(calls, 0);
    // Together with the frame above this makes 0.6 seconds, well past the delay of 0.25.
    for (int i = 0; i < 5; ++i) app->Frame(0.1);
    EXPECT_EQ(calls, 1);
}

TEST_F(HelpersTest, EdgesAndSizesOfRectangles) {
    using namespace RectTransformExtensions;
    auto& off = Child("off").Add<Rectangle>();
    // No canvas lies above this rectangle yet, so there is no scale to measure by.
    EXPECT_EQ(GetWidthAndHeight(off), Vec2(0));
    auto& canvas = Child("Canvas");
    canvas.Add<Canvas>();
    auto& rect = Child("on", &canvas).Add<Rectangle>();
    rect.Fill();
    SetLeft(rect, 10);
    SetTop(rect, 20);
    SetRight(rect, 30);
    SetBottom(rect, 40);
    EXPECT_EQ(GetLeft(rect), 10);
    EXPECT_EQ(GetRight(rect), 30);
    // The top edge takes 20 and the bottom edge 40 from the canvas's height of 720.
    EXPECT_EQ(GetHeight(rect), 720 - 60);
    auto size = Rectangle::Of(canvas)->Size();
    auto bounds = UIExtensions::TransformBoundsTo(rect, canvas);
    // The canvas's own space starts in its middle, so its left edge lies at minus half the width
    // and the rectangle's 10 further in.
    EXPECT_NEAR(bounds.Min().x, 10 - size.x / 2, 0.01);
    EXPECT_NEAR(bounds.Max().y, size.y / 2 - 20, 0.01);
    // An empty reference as the source must give empty bounds.
    EXPECT_EQ(UIExtensions::TransformBoundsTo({}, canvas).size, Vec3(0));
}

TEST_F(HelpersTest, ScrollingToAnElement) {
    auto& canvas = Child("Canvas");
    canvas.Add<Canvas>();
    // Makes a rectangle 100 wide with the given height, moved up or down by y from its anchored
    // place.
    auto element = [&](const char* name, SceneObject& parent, float height, float y) -> Rectangle& {
        auto& rect = Child(name, &parent).Add<Rectangle>();
        rect.SetSize({100, height});
        rect.SetAnchoredPosition({0, y});
        return rect;
    };
    auto& view = element("View", canvas, 200, 0).Object().Add<ScrollView>();
    auto& content = element("Content", view.Object(), 1000, 0);
    view.SetContent(content);
    // Last reaches from -450 to -500 and so touches the lower end of the content, which is 1000
    // high.
    auto &middle = element("Middle", content.Object(), 50, -100), &last = element("Last", content.Object(), 50, -475);
    auto seenAt = [&](Rectangle& rect) { return UIExtensions::TransformBoundsTo(rect, view.Object()).centre.y; };
    // The second round starts with the target already in the middle and must leave it there.
    for (int i = 0; i < 2; ++i) {
        UIExtensions::ScrollToCenter(view, middle);
        EXPECT_NEAR(seenAt(middle), 0, 0.1);
    }
    UIExtensions::ScrollToCenter(view, last);
    // The content can rise by at most (1000 - 200) / 2 = 400 from its central place, so Last gets
    // from -475 to -75 and no further.
    EXPECT_NEAR(seenAt(last), -75, 0.1);
    // Content as high as the view leaves no way to scroll, and the position must still come out as
    // a finite number.
    content.SetSize({100, 200});
    UIExtensions::ScrollToCenter(view, middle);
    EXPECT_TRUE(std::isfinite(view.NormalisedPosition(1)));
    // Axes run from 0 to 2, so 3 is the first one refused.
    EXPECT_THROW(UIExtensions::NormalizeScrollDistance(view, 3, 1), std::out_of_range);
}

TEST_F(HelpersTest, PointerInTheWorldAtAnObjectsDepth) {
    auto& eye = Child("Eye");
    eye.SetPosition({5, 1, -10});
    eye.Add<Camera>();
    auto& ball = Child("Ball");
    ball.SetPosition({0, 0, 2});
    // Projects a known world point to a pixel, so that the helper has to find the way back. It
    // takes the depth from Ball, 2 - (-10) = 12 in front of the camera.
    Input::FeedPointer(Vec2(eye.Find<Camera>()->WorldToScreen({6, 2, 2})));
    app->Frame(0.1);
    Vec3 under = InputUtil::MouseWorldPosition(ball);
    EXPECT_NEAR(glm::distance(under, Vec3(6, 2, 2)), 0, 0.02);
}

TEST(VectorExtensions, RoundingAndColours) {
    // Times 10, the first and last lie halfway at 2.5 and -2.5 and go to the even 2 and -2; 3.5
    // goes to 4.
    EXPECT_EQ(Vector3Extensions::Round({0.25f, 0.35f, -0.25f}, 10), Vec3(0.2f, 0.4f, -0.2f));
    EXPECT_EQ(Vector3Extensions::SmoothStep(Vec3(1), Vec3(3), 0.5f), Vec3(2));
    // A t beyond 1 stops at the end point.
    EXPECT_EQ(Vector3Extensions::SmoothStep(Vec3(1), Vec3(3), 2), Vec3(3));
    EXPECT_TRUE(MathsUtil::IsOdd(-3));
    EXPECT_TRUE(MathsUtil::IsEven(-4));

    Colour blue{0x33 / 255.0f, 0x66 / 255.0f, 0x99 / 255.0f, 1};
    // The 7F above the six colour digits is dropped.
    EXPECT_EQ(ColourUtil::ColourFromHex(0x7F336699), blue);
    EXPECT_EQ(ColourUtil::ColourFromHex("0x 336699 "), blue);
    // These are letters outside base 16, no text, a bare prefix, nine digits and a sign.
    for (auto text : {"0xZZ", "", "0x", "0x123456789", "0x-1"})
        EXPECT_EQ(ColourUtil::ColourFromHex(text), (Colour{0, 0, 0, 1})) << text;
    EXPECT_EQ(ColourUtil::Darken({1, 0.5f, 0, 0.2f}, 0.5f), (Colour{0.5f, 0.25f, 0, 1}));
    // Hue and brightness stay, so the 1 is kept while 0.5 and 0 move halfway towards it.
    EXPECT_EQ(ColourUtil::Lighten({1, 0.5f, 0, 0.2f}, 0.5f), (Colour{1, 0.75f, 0.5f, 1}));
}

}
