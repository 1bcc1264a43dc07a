/*
 * Holds a touch on a scroll arrow and reads how far the content has moved. The fixture builds a
 * view 400 high with content 1400 high and an arrow that points down. The arrow stays with its
 * parent, so the tests don't cover LeaveParent.
 */
#include "engine/ui/tests/UiFixture.h"
#include "framework/loading/ScrollButton.h"

using namespace Kelvex::Games::Loading;

namespace {

struct ScrollButtonTest : UiTest {
    ScrollView* view;
    Rectangle* content;
    Button* button;

    void SetUp() override {
        UiTest::SetUp();
        view = &With<ScrollView>("view", *canvas, {300, 400}, {{"horizontal", false}});
        content = &Element("content", view->Object(), {300, 1400});
        // Anchored and pivoted at the top, so y is 0 at the start and grows as the view scrolls
        // down.
        content->SetAnchors({0.5f, 1}, {0.5f, 1});
        content->SetPivot({0.5f, 1});
        content->SetAnchoredPosition({0, 0});
        view->SetContent(*content);
        auto& rect = Element("arrow", *canvas, {80, 80});
        rect.SetAnchoredPosition({300, 0});
        rect.Object().Add<Plate>();
        button = &rect.Object().Add<Button>();
        Add<ScrollButton>(rect.Object(), {{"_button", "arrow"}, {"_parentRect", "view"}, {"_direction", {0, -1}}, {"_separateFromParent", false}});
        Frame();
    }
    float HeldFor(float seconds) {
        Touch({940, 360}, TouchPhase::Began);
        Pass(seconds);
        Touch({940, 360}, TouchPhase::Ended);
        return content->AnchoredPosition().y;
    }
};

TEST_F(ScrollButtonTest, ScrollsWhileItIsHeldAndNoFurtherThanTheEnd) {
    float soon = HeldFor(0.3f);
    // At the default 1000 units a second 0.3 s give about 300; the bounds leave room for the
    // length of frames.
    EXPECT_GT(soon, 200);
    EXPECT_LT(soon, 500);
    Pass(0.5f);
    // Nothing moves after the release.
    EXPECT_FLOAT_EQ(content->AnchoredPosition().y, soon);
    // The end is at 1400 - 400 = 1000, though three seconds would reach much further.
    EXPECT_NEAR(HeldFor(3), 1000, 1);
}

TEST_F(ScrollButtonTest, DoesNothingWhenOffOrWhenAllIsInSight) {
    button->SetInteractable(false);
    EXPECT_FLOAT_EQ(HeldFor(0.3f), 0);
    button->SetInteractable(true);
    // 380 is less than the view's 400, so there is nothing to scroll.
    content->SetSize({300, 380});
    Frame();
    float before = content->AnchoredPosition().y;
    EXPECT_FLOAT_EQ(HeldFor(0.3f), before);
}

}
