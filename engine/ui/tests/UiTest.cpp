/*
 * Checks where rectangles and groups lie, who hears fingers and the mouse, and what comes to be
 * painted. The tests of input put elements on the fixture's canvas, feed positions in pixels from
 * the lower left corner and run frames before they look at what the listeners heard. On the screen
 * of 1280 x 720 a unit of the canvas is one pixel, so an element left in the centre lies around
 * 640, 360. Elements made later on the same canvas lie above earlier ones, which some tests use to
 * cover a button.
 */
#include "engine/camera/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Renderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

TEST_F(UiTest, RectanglesFollowTheirAnchorsAndTheScreen) {
    auto& corner = Element("corner", *canvas, {200, 88});
    corner.SetPivot({1, 0});
    corner.SetAnchors({1, 0}, {1, 0});
    corner.SetAnchoredPosition({-40, 40});
    // Pivot and anchors are both the lower right corner, so the right edge is at 1280 - 40 = 1240
    // and the left one at 1240 - 200 = 1040.
    EXPECT_EQ(Vec2(corner.WorldCorners()[0]), Vec2(1040, 40));
    auto& filling = Element("filling", corner.Object(), {0, 0});
    filling.Fill({10, 10, 10, 10});
    // The margins of 10 come off on both sides: 200 - 20 and 88 - 20.
    EXPECT_EQ(filling.Size(), Vec2(180, 68));

    Screen::Now().Resize({720, 1280});
    Frame();
    EXPECT_EQ(Vec2(corner.WorldCorners()[3]), Vec2(680, 40));
    Screen::Now().Resize({640, 360});
    Frame();
    // Here the canvas is scaled by a half: the right edge is at 640 - 40 / 2 = 620, the top at (40
    // + 88) / 2 = 64.
    EXPECT_EQ(Vec2(corner.WorldCorners()[2]), Vec2(620, 64));
    corner.Object().SetLocalPosition({0, 0, 0});
    // The local position counts from the middle of the canvas, the anchored one from the anchor.
    // The middle is 640 units left of the lower right corner and 360 above it, whatever the scale.
    EXPECT_EQ(corner.AnchoredPosition(), Vec2(-640, 360));
}

TEST_F(UiTest, GroupsShareTheirRoom) {
    auto& row = Element("row", *canvas, {500, 100});
    row.Object().Add<HorizontalGroup>().spacing = 20;
    auto& fixed = Element("fixed", row.Object(), {100, 50});
    auto& wide = Element("wide", row.Object(), {10, 50});
    wide.Object().Add<LayoutElement>().flexibleWidth = 1;
    Frame();
    EXPECT_EQ(fixed.Size().x, 100);
    // The flexible one gets what is left: 500 - 100 - 20 of spacing = 380.
    EXPECT_EQ(wide.Size().x, 380);
    EXPECT_EQ(wide.WorldCorners()[0].x - row.WorldCorners()[0].x, 120);
    auto& third = Element("third", row.Object(), {80, 50});
    Frame();
    // A third child costs its own 80 and a second gap of 20: 380 - 100 = 280.
    EXPECT_EQ(wide.Size().x, 280);
    third.Object().SetActive(false);
    Frame();
    // An inactive child takes up neither width nor spacing.
    EXPECT_EQ(wide.Size().x, 380);
}

TEST_F(UiTest, ButtonsAreClickedWhereTheyStand) {
    auto& rect = Element("button", *canvas, {200, 88});
    auto& plate = rect.Object().Add<Plate>();
    plate.SetLook(PlateLook::Blue);
    auto& button = rect.Object().Add<Button>();
    int clicks = 0;
    button.onClick.Add([&] { ++clicks; });
    auto tap = [&](Vec2 at) {
        // Both ends of the touch come before the next frame, so a tap shorter than a frame has to
        // count as well.
        Input::FeedTouch({0, TouchPhase::Began, at});
        Input::FeedTouch({0, TouchPhase::Ended, at});
        Frame();
        Frame();
        Frame();
    };
    tap({640, 360});
    EXPECT_EQ(clicks, 1);
    tap({100, 100});
    EXPECT_EQ(clicks, 1);
    // The cover is made later and lies above the button. Its plate catches the tap, although
    // nothing on it listens.
    auto& cover = Element("cover", *canvas, {400, 400});
    cover.Object().Add<Plate>();
    tap({640, 360});
    EXPECT_EQ(clicks, 1);
    cover.Object().SetActive(false);
    button.SetInteractable(false);
    tap({640, 360});
    EXPECT_EQ(clicks, 1);
}

TEST_F(UiTest, AnyFingerPressesWhatIsUnderIt) {
    std::string clicked;
    for (int i : {0, 1}) {
        auto& rect = Element("button", *canvas, {200, 88});
        // The buttons reach from 540 to 740 and from 840 to 1040, so x alone tells which one a
        // finger is on.
        rect.SetAnchoredPosition({float(i) * 300, 0});
        rect.Object().Add<Plate>();
        rect.Object().Add<Button>().onClick.Add([&clicked, i] { clicked += std::to_string(i); });
    }
    auto finger = [&](int number, TouchPhase phase, Vec2 at) {
        Input::FeedTouch({number, phase, at});
        Frame();
    };
    // The other hand rests in the scene.
    finger(0, TouchPhase::Began, {100, 100});
    EXPECT_TRUE(Pointers::BeganInScene());
    finger(1, TouchPhase::Began, {940, 360});
    EXPECT_FALSE(Pointers::BeganInScene(1));
    finger(1, TouchPhase::Ended, {940, 360});
    // Taking the string and leaving an empty one makes each check see only the clicks since the
    // last.
    EXPECT_EQ(std::exchange(clicked, ""), "1");
    // Two fingers on one button press it once.
    finger(1, TouchPhase::Began, {600, 360});
    // 600 and 680 are both on button 0. One click comes of the two fingers, and the tap after them
    // shows that no press was left behind.
    finger(2, TouchPhase::Began, {680, 360});
    finger(1, TouchPhase::Ended, {600, 360});
    finger(2, TouchPhase::Ended, {680, 360});
    EXPECT_EQ(std::exchange(clicked, ""), "0");
    finger(2, TouchPhase::Began, {680, 360});
    finger(2, TouchPhase::Ended, {680, 360});
    EXPECT_EQ(std::exchange(clicked, ""), "0");
    finger(0, TouchPhase::Ended, {100, 100});
    // A finger whose end got lost does not keep a button down for good.
    finger(1, TouchPhase::Began, {640, 360});
    // The same finger begins again without having ended, now beside the buttons. Its first press
    // must not click, nor keep finger 0 from clicking below.
    finger(1, TouchPhase::Began, {100, 100});
    finger(1, TouchPhase::Ended, {100, 100});
    finger(0, TouchPhase::Began, {640, 360});
    finger(0, TouchPhase::Ended, {640, 360});
    EXPECT_EQ(std::exchange(clicked, ""), "0");
    // The mouse has gone on to the other button before the frame begins.
    Input::FeedPointer({640, 360});
    Input::FeedButton(0, true);
    // The mouse button goes up at 645, still on button 0. The click belongs there, although the
    // pointer is at 940 by the time a frame runs.
    Input::FeedPointer({645, 360});
    Input::FeedButton(0, false);
    Input::FeedPointer({940, 360});
    Pass(0.2f);
    EXPECT_EQ(clicked, "0");
    EXPECT_EQ(Input::PointerPosition(), Vec2(940, 360));
}

// The second tap of two quick ones is for what the first one pressed, not for what it uncovered or brought.
TEST_F(UiTest, WhoTapsTwicePressesOneThing) {
    std::string clicked;
    auto button = [&](const char* name, SceneObject& parent, float x = 0) -> SceneObject& {
        auto& rect = Element(name, parent, {200, 88});
        rect.SetAnchoredPosition({x, 0});
        rect.Object().Add<Plate>();
        rect.Object().Add<Button>().onClick.Add([&clicked, name] { clicked += name; });
        return rect.Object();
    };
    // The order matters: the panel covers "settings" and "beside", its "close" lies right above
    // "settings", and "news" would lie on top of them all but is still inactive.
    button("settings ", *canvas);
    button("beside ", *canvas, 300);
    auto& panel = Element("panel", *canvas, {800, 600}).Object();
    panel.Add<Plate>();
    auto& close = button("close ", panel);
    auto& news = button("news ", *canvas);
    news.SetActive(false);
    close.Find<Button>()->onClick.Add([&] { panel.SetActive(false); });
    Tap({640, 360});
    // The panel has gone by now and "settings" is under the finger, but this tap comes too soon
    // after the first and is dropped. The next one is elsewhere and counts at once.
    Tap({640, 360});
    Tap({940, 360});
    EXPECT_EQ(std::exchange(clicked, ""), "close beside ");
    Pass(0.5f);
    Tap({640, 360});
    Tap({640, 360});
    EXPECT_EQ(std::exchange(clicked, ""), "settings settings ") << "a counter can be tapped quickly";
    news.SetActive(true);
    // "news" has just come up where the last taps were. The tap goes neither to it nor to
    // "settings" below.
    Tap({640, 360});
    EXPECT_EQ(std::exchange(clicked, ""), "");
    // After 15 frames a tap at the same place is a new one.
    Pass(0.5f);
    Tap({640, 360});
    EXPECT_EQ(clicked, "news ");
}

TEST_F(UiTest, DragsAreAsLongOnEveryScreen) {
    struct Wheel : Component, IPointerDrag {
        Vec2 way{0};
        void OnPointerDrag(PointerEvent& event) override { way += event.UnitsMoved(); }
    };
    for (int scale : {1, 3}) {
        Screen::Now().Resize(Int2(640, 360) * scale);
        Frame();
        auto& rect = Element("wheel", *canvas, {700, 700});
        rect.Object().Add<Plate>();
        auto& wheel = rect.Object().Add<Wheel>();
        Vec2 middle = Vec2(320, 180) * float(scale);
        Touch(middle, TouchPhase::Began);
        // The finger moves 90 pixels at a canvas scale of 0.5, then 270 at 1.5. Both are 180
        // units.
        Touch(middle + Vec2(90, 0) * float(scale), TouchPhase::Moved);
        Touch(middle + Vec2(90, 0) * float(scale), TouchPhase::Ended);
        EXPECT_EQ(wheel.way, Vec2(180, 0)) << scale;
        Destroy(rect.Object());
        Frame();
    }
}

TEST_F(UiTest, TheMouseGoesAwayWhenAFingerComes) {
    struct Listener : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick {
        std::string story;
        // Each entry is a sign, the pointer's number and a space. The mouse has negative numbers,
        // so "--2" means that pointer -2 left.
        void Tell(char what, const PointerEvent& event) { story += what + std::to_string(event.pointer) + " "; }
        void OnPointerEnter(PointerEvent& event) override { Tell('+', event); }
        void OnPointerExit(PointerEvent& event) override { Tell('-', event); }
        void OnPointerDown(PointerEvent& event) override { Tell('v', event); }
        void OnPointerUp(PointerEvent& event) override { Tell('^', event); }
        void OnPointerClick(PointerEvent& event) override { Tell('!', event); }
    };
    auto& rect = Element("pad", *canvas, {200, 200});
    rect.Object().Add<Plate>();
    auto& listener = rect.Object().Add<Listener>();
    Input::FeedPointer({640, 360});
    Frame();
    // Mouse button 1 is told as pointer -2, which enters and leaves with its press, while -1 goes
    // on hovering.
    Input::FeedButton(1, true);
    Input::FeedButton(1, false);
    Pass(0.1f);
    EXPECT_EQ(std::exchange(listener.story, ""), "+-1 +-2 v-2 ^-2 !-2 --2 ");
    Tap({600, 360});
    Frame();
    // The mouse leaves before the finger enters, so the two never hover together.
    EXPECT_EQ(std::exchange(listener.story, ""), "--1 +0 v0 ^0 !0 -0 ");
    Touch({600, 360}, TouchPhase::Began);
    Touch({600, 360}, TouchPhase::Cancelled);
    // A cancelled touch still goes up and leaves, so nothing stays pressed, but it is no click.
    EXPECT_EQ(std::exchange(listener.story, ""), "+0 v0 ^0 -0 ");
    Input::FeedPointer({650, 360});
    Frame();
    EXPECT_EQ(listener.story, "+-1 ");
}

/// Counts how often cameras look at it.
struct Watched : Renderer {
    // Mutable because Show is const.
    mutable int looks = 0;
    Bounds WorldBounds() const override { return {Vec3(0), Vec3(1)}; }
    void Show(SceneView&, const Bounds&) const override { ++looks; }
};

TEST_F(UiTest, ASceneBehindAnOpaqueScreenIsHardlyEverDrawn) {
    auto& camera = SceneObject::Create("Eye").Add<Camera>();
    camera.Object().SetPosition({0, 0, -5});
    camera.ground = CameraGround::Colour, camera.colour = {0, 0, 1, 1};
    auto& thing = SceneObject::Create("Thing").Add<Watched>();
    auto looks = [&](int frames) {
        // A frame runs before the counting, so that changes made by the test have taken hold.
        // After it the picture is only drawn again and again.
        Frame();
        int before = thing.looks;
        for (int i = 0; i < frames; ++i) Drawing::RenderFrame();
        return thing.looks - before;
    };
    EXPECT_EQ(looks(60), 60);
    // A radius of 0 makes the plate cover the corners too; the pixel looked at is at 5, 5.
    auto& wall = With<Plate>("Wall", *canvas, {0, 0}, {{"look", "Custom"}, {"style", {{"radius", 0}, {"top", "FF0000"}, {"base", "FF0000"}}}});
    wall.Box().Fill({0, 0, 0, 0});
    EXPECT_LE(looks(1), 1);
    EXPECT_EQ(Screen::Now().Capture().At(5, 5), (Colour{1, 0, 0, 1}));
    EXPECT_LE(looks(60), 8);
    // As soon as anything shows through or beside it, all is there again.
    wall.SetOpacity(0.5f);
    EXPECT_EQ(looks(60), 60);
    // Half red over the camera's blue leaves half of the blue.
    EXPECT_NEAR(Screen::Now().Capture().At(5, 5).b, 0.5f, 0.02f);
    wall.SetOpacity(1);
    EXPECT_LE(looks(60), 8);
    // This leaves a strip 10 units wide uncovered, and the pixel at 5, 5 lies in it.
    wall.Box().Fill({10, 0, 0, 0});
    EXPECT_EQ(looks(60), 60);
    EXPECT_EQ(Screen::Now().Capture().At(5, 5), (Colour{0, 0, 1, 1}));
}

TEST_F(UiTest, PaintsAPlateInItsPlace) {
    auto& rect = Element("button", *canvas, {200, 88});
    rect.Object().Add<Plate>().SetLook(PlateLook::Blue);
    Frame();
    Screen::Now().Use();
    Painter painter;
    painter.Begin(Screen::Now().Size());
    // The white ground has to come before the interface, or it would hide the plate.
    painter.Plain({0, 0, 1280, 720}, {1, 1, 1, 1});
    Ui::Paint(painter);
    painter.End();
    auto picture = Screen::Now().Capture();
    auto middle = picture.At(640, 360), outside = picture.At(100, 100);
    EXPECT_GT(middle.b, 0.8f);
    // White is as blue as the plate, so only the missing red shows that the plate was painted.
    EXPECT_LT(middle.r, 0.4f);
    EXPECT_GT(outside.r, 0.99f);
}

}
