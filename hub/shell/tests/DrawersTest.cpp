/*
 * Checks the drawers, their lock and the width copying together on a small canvas. The fixture
 * builds one scrim, one button and two drawers that take 0.3 and 0.6 seconds; the tests open and
 * close them, let time pass and look at states, places and the button.
 */
#include "engine/ui/tests/UiFixture.h"
#include "hub/shell/VovezDrawerSlider.h"

using namespace Kelvex::Vovez;

namespace {

/// A quick drawer from the left and a slow one from the right, over one scrim, and a button that they lock.
struct DrawersTest : UiTest {
    VovezDrawerSlider *left, *right;
    Rectangle* leftPlace;
    Button* button;

    void SetUp() override {
        UiTest::SetUp();
        auto& all = Element("all", *canvas, {1280, 720}).Object();
        With<Image>("scrim", all, {1280, 720}).Object().SetActive(false);
        button = &With<Button>("button", all, {100, 100});
        With<VovezDrawerLock>("lock", all, {1, 1}, {{"buttons", {"button"}}});
        left = &Drawer("left", all, 1, 0.3f);
        right = &Drawer("right", all, -1, 0.6f);
        leftPlace = Rectangle::Of(*left->Object().Parent());
        Frame();
    }
    VovezDrawerSlider& Drawer(const std::string& name, SceneObject& all, int direction, float seconds) {
        auto& place = Element((name + " place").c_str(), all, {400, 720});
        auto& drawer = Element(name.c_str(), place.Object(), {400, 720});
        // Far off on its closed side; the first frame lets CopyWidthToChild bring it to its own
        // width aside, -400 on the left and 400 on the right.
        drawer.SetAnchoredPosition({-3000.0f * float(direction), 0});
        Add<CopyWidthToChild>(place.Object(), {{"child", name}, {"direction", direction}});
        return Add<VovezDrawerSlider>(drawer.Object(), {{"direction", direction}, {"_container", "all"}, {"_drawer", name},
                                                        {"_scrim", "scrim"}, {"_animationTime", seconds}});
    }
    static float PlaceOf(VovezDrawerSlider* drawer) { return Rectangle::Of(drawer->Object())->AnchoredPosition().x; }
};

TEST_F(DrawersTest, ButtonsStayOffUntilTheSlowestDrawerStands) {
    left->Open();
    right->Open();
    // At 0.45 seconds the left one, with 0.3, stands, while the right one, with 0.6, still moves
    // and holds the lock.
    Pass(0.45f);
    EXPECT_EQ(left->State(), OpenCloseState::Open);
    EXPECT_FALSE(button->IsInteractable());
    // A tap meanwhile changes nothing.
    right->Close();
    Pass(0.3f);
    EXPECT_EQ(right->State(), OpenCloseState::Open);
    EXPECT_TRUE(button->IsInteractable());
    EXPECT_FLOAT_EQ(PlaceOf(right), 0);
}

TEST_F(DrawersTest, TurningTheDeviceNeitherOpensNorClosesADrawer) {
    EXPECT_FLOAT_EQ(PlaceOf(left), -400);
    leftPlace->SetSize({700, 720});
    Frame();
    EXPECT_FLOAT_EQ(PlaceOf(left), -700);
    left->Open();
    Frame();
    // The move starts from the new width of 700. Had it kept the old 400, the drawer could not be
    // beyond -500.
    EXPECT_LT(PlaceOf(left), -500);
    Pass(0.5f);
    leftPlace->SetSize({400, 720});
    Frame();
    EXPECT_FLOAT_EQ(PlaceOf(left), 0);
    left->Close();
    Pass(0.5f);
    EXPECT_FLOAT_EQ(PlaceOf(left), -400);
}

}
