/*
 * Checks how a text picks its letter size for its box, tells its listeners before it renders and
 * finds links at points of the screen. The setup opens the assets once the app is there and before
 * a test makes its first text.
 */
#include "engine/ui/Text.h"

#include "engine/content/Assets.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

struct TextTest : UiTest {
    void SetUp() override {
        UiTest::SetUp();
        Assets::Open();
    }
};

TEST_F(TextTest, ChoosesTheLargestSizeThatFits) {
    auto& text = With<Text>("text", *canvas, {300, 100}, {{"text", "Well done, all of you!"}});
    text.SetAutoSize(10, 200);
    float size = text.Size();
    EXPECT_GT(size, 25);
    EXPECT_LE(text.TakenSize().x, 300);
    EXPECT_LE(text.TakenSize().y, 100);
    text.Box().SetSize({600, 200});
    EXPECT_NEAR(text.Size(), 2 * size, 1.5f);
    size = text.Size();
    // With 0 and 0 the size stays as last found, although one short word leaves room for larger
    // letters.
    text.SetAutoSize(0, 0);
    text.SetText("Well");
    EXPECT_EQ(text.Size(), size);
}

TEST_F(TextTest, TellsBeforeItRendersAndFollowsWhatThatChanges) {
    auto& row = With<HorizontalGroup>("row", *canvas, {800, 100});
    auto& text = With<Text>("text", row.Object(), {10, 10}, {{"text", "One"}});
    auto& room = text.Object().Add<LayoutElement>();
    room.preferredWidth = 0;
    int told = 0;
    text.beforeRendering.Add([&] {
        ++told;
        // The new width reaches the box within the same frame, yet marking the layout here does
        // not make the text tell again.
        room.minWidth = text.PreferredWidth();
        Layout::Mark(text.Object());
    });
    Frame();
    Frame();
    EXPECT_EQ(told, 1);
    EXPECT_FLOAT_EQ(text.Box().Size().x, text.PreferredWidth());
    text.SetText("Twenty-two");
    Frame();
    EXPECT_EQ(told, 2);
    EXPECT_FLOAT_EQ(text.Box().Size().x, text.PreferredWidth());
}

TEST_F(TextTest, LinksAreFoundUnderTheFinger) {
    auto& text = With<Text>("text", *canvas, {400, 60}, {{"text", "<link=\"https://help.example\">Help</link>"}});
    EXPECT_EQ(text.LinkAtScreenPoint({640, 360}), "https://help.example");
    // The box reaches from 440 to 840, so 460 is inside it but left of the word.
    EXPECT_EQ(text.LinkAtScreenPoint({460, 360}), "");
}

}
