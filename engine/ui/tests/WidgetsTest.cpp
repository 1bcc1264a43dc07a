/*
 * Checks toggles, sliders, scroll views, canvases in their three places, switches on the painted
 * overlay and panels that pop up. The tests feed touches, run frames of a thirtieth of a second
 * and compare what listeners heard or where things came to lie. The scroll tests share one setup,
 * a tall content with a button in it, so that a touch may turn out to be a click or a drag.
 */
#include "engine/camera/Camera.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Drawing.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Appear.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

struct WidgetsTest : UiTest {};

TEST_F(WidgetsTest, TogglesTellOnlyOfChanges) {
    auto& toggle = With<Toggle>("toggle", *canvas, {100, 100});
    toggle.Object().Add<Plate>();
    std::string heard;
    toggle.onChanged.Add([&](bool on) { heard += on ? '1' : '0'; });
    Tap({640, 360});
    EXPECT_TRUE(toggle.IsChosen());
    toggle.SetValue(true);
    toggle.SetSilently(false);
    Tap({640, 360});
    Tap({640, 360});
    // The first tap gives 1. Setting the value it already has tells nobody, nor does the silent
    // change to off, so the next two taps give 1 and 0.
    EXPECT_EQ(heard, "110");
    toggle.SetInteractable(false);
    Tap({640, 360});
    EXPECT_EQ(heard, "110");
}

TEST_F(WidgetsTest, AClickIsHeardBeyondItsScene) {
    auto& toggle = With<Toggle>("toggle", *canvas, {100, 100});
    toggle.Object().Add<Plate>();
    toggle.sound = Assets::Find<AudioClip>("press");
    ASSERT_TRUE(toggle.sound);
    // The listener asks for another scene during the click. The sound must not end with the
    // toggle, so it is looked for on an object apart from it.
    toggle.onChanged.Add([](bool) { Scenes::Load("empty"); });
    Touch({640, 360}, TouchPhase::Began);
    Touch({640, 360}, TouchPhase::Ended);
    Frame();
    ASSERT_TRUE(World::Now().Find("Interface sounds"));
    EXPECT_TRUE(World::Now().Find("Interface sounds")->Find<AudioSource>()->IsPlaying());
}

TEST_F(WidgetsTest, SlidersFollowTheFingerWithinTheirRange) {
    auto& slider = With<Slider>("slider", *canvas, {400, 40}, {{"range", {0, 10}}, {"wholeNumbers", true}});
    slider.Object().Add<TouchArea>();
    std::vector<float> heard;
    slider.onChanged.Add([&](float value) { heard.push_back(value); });
    Touch({640 - 200 + 120, 360}, TouchPhase::Began);
    Touch({640 - 200 + 161, 360}, TouchPhase::Moved);
    Touch({640 - 200 + 165, 360}, TouchPhase::Moved);
    Touch({1200, 100}, TouchPhase::Moved);
    Touch({1200, 100}, TouchPhase::Ended);
    // The slider reaches from 440 to 840. 120 / 400 of the range is 3, while 161 and 165 both
    // round to 4 and are told once. At 1200 the finger is far off the slider but still holds it,
    // and the value stops at 10.
    EXPECT_EQ(heard, (std::vector<float>{3, 4, 10}));
    slider.SetSilently(-5);
    EXPECT_EQ(slider.Value(), 0);
    slider.SetValue(NAN);
    // NAN is not taken for a value, and nobody is told.
    EXPECT_EQ(heard.size(), 3u);
}

struct ScrollTest : UiTest {
    ScrollView* view;
    Rectangle* content;
    ScrollBar* bar;
    Button* button;
    int clicks = 0;

    void SetUp() override {
        UiTest::SetUp();
        view = &With<ScrollView>("view", *canvas, {300, 400});
        view->horizontal = false;
        content = &Element("content", view->Object(), {300, 1400});
        // Hung up by its top edge, the content has an anchored y that says how far it is scrolled:
        // 0 at the top, 1400 - 400 = 1000 at the bottom.
        content->SetAnchors({0.5f, 1}, {0.5f, 1});
        content->SetPivot({0.5f, 1});
        content->SetAnchoredPosition({0, 0});
        view->SetContent(*content);
        // The button covers the upper 300 units of the view, so a touch at 640, 400 is on it as
        // well as on the content.
        auto& rect = Element("button", *content, {280, 300});
        rect.Object().Add<Plate>();
        rect.SetAnchors({0.5f, 1}, {0.5f, 1});
        rect.SetPivot({0.5f, 1});
        rect.SetAnchoredPosition({0, 0});
        button = &rect.Object().Add<Button>();
        button->onClick.Add([this] { ++clicks; });
        Frame();
    }
    // Any Element declared here hides the fixture's own, so this one passes it on beside the
    // overload for rectangles.
    Rectangle& Element(const char* name, SceneObject& parent, Vec2 size) { return UiTest::Element(name, parent, size); }
    Rectangle& Element(const char* name, Rectangle& parent, Vec2 size) { return Element(name, parent.Object(), size); }
};

TEST_F(ScrollTest, ADragScrollsGlidesAndComesToRestAtTheEnd) {
    EXPECT_EQ(view->NormalisedPosition(1), 1);
    Tap({640, 400});
    EXPECT_EQ(clicks, 1);
    Touch({640, 400}, TouchPhase::Began);
    // The finger goes up by 100, but its first 20 only start the drag, so the content follows by
    // 80.
    for (int i = 1; i <= 5; ++i) Touch({640, 400 + 20 * i}, TouchPhase::Moved);
    // From where the finger was when the drag began.
    EXPECT_NEAR(content->AnchoredPosition().y, 80, 0.5f);
    Touch({640, 500}, TouchPhase::Ended);
    // The press began on the button, but the drag took it over, so no second click comes.
    EXPECT_EQ(clicks, 1);
    float let = content->AnchoredPosition().y;
    Frame();
    // Let go, the content keeps gliding in the finger's direction.
    EXPECT_GT(content->AnchoredPosition().y, let + 5);
    view->Stop();
    let = content->AnchoredPosition().y;
    Frame();
    EXPECT_EQ(content->AnchoredPosition().y, let);

    Touch({640, 300}, TouchPhase::Began);
    Touch({640, 700}, TouchPhase::Moved);
    // The finger goes down by 680, much further than there is to scroll. The content gives way
    // beyond its top end, but by less than the finger asks.
    Touch({640, 20}, TouchPhase::Moved);
    EXPECT_LT(content->AnchoredPosition().y, -20);
    EXPECT_GT(content->AnchoredPosition().y, -300);
    Touch({640, 20}, TouchPhase::Ended);
    for (int i = 0; i < 60; ++i) Frame();
    // Within two seconds it has come back to its end.
    EXPECT_NEAR(content->AnchoredPosition().y, 0, 0.01f);
}

TEST_F(ScrollTest, ADragThatCannotScrollLeavesTheClick) {
    auto drag = [&](Vec2 to) {
        Touch({640, 400}, TouchPhase::Began);
        Touch(to, TouchPhase::Moved);
        Touch(to, TouchPhase::Ended);
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(drag({640, 440}), 0);
    // This one goes 40 sideways and only 10 up. The view does not scroll sideways, so the button
    // keeps its press.
    EXPECT_EQ(drag({680, 410}), 1);
    content->SetSize({300, 400});
    // The content is now just as high as the view, so the same way up that scrolled before has
    // nothing to move and clicks.
    EXPECT_EQ(drag({640, 440}), 1);
}

TEST_F(ScrollTest, PositionsAreSetFromZeroToOne) {
    view->SetNormalisedPosition(1, 0);
    EXPECT_EQ(content->AnchoredPosition().y, 1000);
    view->SetNormalisedPosition({0.3f, 0.5f});
    // The content is as wide as the view, so 0.3 moves nothing sideways. Half of 1000 is 500.
    EXPECT_EQ(content->AnchoredPosition(), Vec2(0, 500));
    view->SetNormalisedPosition(1, NAN);
    EXPECT_EQ(content->AnchoredPosition().y, 500);
    content->SetSize({300, 200});
    view->SetNormalisedPosition(1, 0.5f);
    for (int i = 0; i < 60; ++i) Frame();
    // Content lower than its view has nowhere to scroll to and settles at the top.
    EXPECT_NEAR(content->AnchoredPosition().y, 0, 0.01f);
}

TEST_F(ScrollTest, ContentKeepsItsPlaceWhileItsWindowPopsOpen) {
    view->SetNormalisedPosition(1, 0.5f);
    // For three frames the view has no extent at all. The content must neither be taken to its end
    // nor lose its place at 500.
    view->Object().SetLocalScale(0);
    for (int i = 0; i < 3; ++i) Frame();
    view->Object().SetLocalScale(1);
    EXPECT_EQ(content->AnchoredPosition().y, 500);
}

struct CanvasesTest : UiTest {};

TEST_F(CanvasesTest, ElementsAnswerWhereverTheirCanvasHangs) {
    auto& eye = SceneObject::Create("eye");
    eye.SetPosition({0, 2, -10});
    eye.SetEuler({10, 20, 0});
    auto& camera = eye.Add<Camera>();
    for (auto place : {CanvasPlace::Overlay, CanvasPlace::Camera, CanvasPlace::World}) {
        auto& board = With<Canvas>("board", SceneObject::Create("holder"), {1280, 720}, {{"place", int(place)}}).Object();
        if (place == CanvasPlace::World) {
            // 1280 units become 5.12 of the world, small enough for the camera to see.
            board.SetLocalScale(0.004f);
            board.SetPosition({3, 1, 2});
            board.SetEuler({0, 30, 0});
        }
        auto& rect = Element("button", board, {100, 60});
        rect.SetAnchoredPosition({-300, 200});
        rect.Object().Add<Plate>();
        int clicks = 0;
        rect.Object().Add<Button>().onClick.Add([&] { ++clicks; });
        Frame();
        auto seen = [&](Vec2 point) {
            auto world = rect.Object().PointToWorld({point, 0});
            // World positions on an overlay are already pixels; on the other two canvases the
            // camera has to project them.
            return place == CanvasPlace::Overlay ? Vec2(world) : Vec2(camera.WorldToScreen(world));
        };
        if (place == CanvasPlace::Camera) {
            // The button's middle is 300 left of and 200 above 640, 360, however the camera is
            // turned.
            EXPECT_NEAR(glm::distance(seen({0, 0}), Vec2(340, 560)), 0, 0.1f);
        }
        Tap(seen({48, 28}));
        EXPECT_EQ(clicks, 1) << int(place);
        // The button is 100 wide, so 48 from its middle is just inside and 54 just outside.
        Tap(seen({54, 28}));
        EXPECT_EQ(clicks, 1) << int(place);
        // The parent is this round's holder, so the board goes with it. The button counts into a
        // variable of this round and must not outlive it.
        Destroy(*board.Parent());
        // Sooner, a tap at the same place would be taken for the second one of two.
        Pass(0.5f);
    }
}

TEST_F(CanvasesTest, ThePaintedOverlayHasSwitches) {
    struct Tool : Component, IOverlayPainter {
        bool on = false;
        // The switch keeps no state: each painting hands in the present one and takes back what a
        // tap made of it.
        void OnPaintOverlay(Overlay& overlay) override { on = overlay.Toggle({25, 40, 200, 30}, on, "Slow"); }
    };
    auto& tool = canvas->Add<Tool>();
    for (Vec2 at : {Vec2(100, 720 - 55), Vec2(100, 55)}) {
        Input::FeedTouch({0, TouchPhase::Began, at});
        Frame();
        Drawing::RenderFrame();
        Touch(at, TouchPhase::Ended);
        // Overlay rectangles count from the top, so the switch's middle is 55 below the upper
        // edge. The first tap turns it on; the second, 55 above the lower edge, must miss, or it
        // would turn it off again.
        EXPECT_TRUE(tool.on);
    }
    tool.SetOn(false);
    Drawing::RenderFrame();
}

TEST_F(CanvasesTest, APanelPopsUpWhileTheGameIsPaused) {
    Time::SetScale(0);
    auto& panel = With<Appear>("panel", *canvas, {300, 200}).Object();
    panel.Add<Plate>();
    // The panel is small and invisible before any frame has run, so it never flashes up at full
    // size.
    EXPECT_FLOAT_EQ(panel.LocalScale().x, 0.9f);
    EXPECT_EQ(panel.Find<CanvasGroup>()->opacity, 0);
    // The game's time stands still, so the movement has to go by a time that ignores the scale.
    Pass(0.3f);
    EXPECT_EQ(panel.LocalScale(), Vec3(1));
    EXPECT_EQ(panel.Find<CanvasGroup>()->opacity, 1);
    panel.Find<Appear>()->Leave();
    Pass(0.2f);
    EXPECT_FALSE(panel.IsActive());
    // Leaving ends with the full scale restored on the inactive panel.
    EXPECT_EQ(panel.LocalScale(), Vec3(1));
}

}
