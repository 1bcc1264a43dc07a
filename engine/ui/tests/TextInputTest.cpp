/*
 * Drives lines of text through fed input and whole frames, then checks what they hold, which one
 * is being edited and what onEndEdit told. The fixture makes two lines from a template, the second
 * a password, and tests may make more; all of them write their ended edits into one shared list.
 * The helpers feed input first and then run a frame, because the lines take it in only during a
 * frame.
 */
#include "engine/ui/TextInput.h"

#include "engine/content/Assets.h"
#include "engine/ui/Layout.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

struct TextInputTest : UiTest {
    std::vector<std::string> edits;
    TextInput *name, *password;

    void SetUp() override {
        UiTest::SetUp();
        Assets::Open();
        name = &Make(200);
        password = &Make(-200);
        password->SetPassword(true);
    }
    TextInput& Make(float y) {
        auto& object = Copy(*Assets::FindTemplate("TextInput"), canvas);
        Rectangle::Of(object)->SetAnchoredPosition({0, y});
        auto& input = *object.Find<TextInput>();
        input.onEndEdit.Add([&](const std::string& text) { edits.push_back(text); });
        return input;
    }
    void Click(Vec2 at) {
        Input::FeedPointer(at);
        Input::FeedButton(0, true);
        // Press and release need a frame each, as the click comes only with the release.
        Frame();
        Input::FeedButton(0, false);
        Frame();
    }
    void Type(const std::string& text) {
        Input::FeedText(text);
        Frame();
    }
    void Press(Key key) {
        Input::FeedKey(key, true);
        // Return also arrives as a typed character, which must not end up in any text.
        if (key == Key::Return) Input::FeedText("\r");
        Frame();
        Input::FeedKey(key, false);
        Frame();
    }
};

TEST_F(TextInputTest, ReturnHandsOnToTheNextLine) {
    int returns = 0;
    name->onEndEdit.Add([&](const std::string&) {
        // Counts only if the key still reads as gone down inside the handler. The password's later
        // end by a click leaves the count at 1.
        returns += Input::KeyWentDown(Key::Return);
        if (name->WasDone()) password->Activate();
    });
    // No line is being edited yet, so this must not turn up in the name.
    Type("lost");
    Click({640, 560});
    Type("Siân <b>");
    EXPECT_TRUE(edits.empty());
    Press(Key::Return);
    EXPECT_EQ(edits, std::vector<std::string>{"Siân <b>"});
    EXPECT_EQ(returns, 1);
    EXPECT_FALSE(name->IsEditing());
    ASSERT_TRUE(password->IsEditing());
    // Editing began here in the very frame of Return, whose typed character belongs to the name.
    EXPECT_EQ(password->GetText(), "");

    Type("ŷes");
    EXPECT_EQ(password->label->GetText(), "•••");
    password->SetPassword(false);
    EXPECT_EQ(password->label->GetText(), "ŷes");
    EXPECT_FALSE(password->hint->IsActive());
    Click({100, 100});
    EXPECT_EQ(edits.back(), "ŷes");
    EXPECT_FALSE(password->WasDone());
    EXPECT_EQ(returns, 1);
}

/// A school code is asked for as soon as the name is known to need one.
TEST_F(TextInputTest, TabGoesOnToTheNextLineThatCanBeReached) {
    auto& covered = Make(-300);
    auto& cover = Element("Cover", *canvas, {600, 90});
    cover.SetAnchoredPosition({0, -300});
    // Lies over the line at -300, so Tab must pass that line by although it is live.
    cover.Object().Add<Image>();
    auto& column = With<VerticalGroup>("Column", *canvas, {440, 300}).Object();
    auto* school = &Make(0);
    for (auto* line : {name, password, school}) line->Object().SetParent(&column);
    school->Object().SetActive(false);
    // The school line appears only while Tab is leaving the name, so the next line has to be
    // looked for after that.
    name->onEndEdit.Add([school](const std::string&) { school->Object().SetActive(true); });
    Frame();

    name->Activate();
    Frame();
    Type("mia");
    Press(Key::Tab);
    Type("moon");
    EXPECT_EQ(password->GetText(), "moon");
    EXPECT_FALSE(name->WasDone());
    Press(Key::Tab);
    Type("willow");
    EXPECT_EQ(school->GetText(), "willow");
    Input::FeedKey(Key::LeftShift, true);
    Press(Key::Tab);
    EXPECT_TRUE(password->IsEditing());
    Input::FeedKey(Key::LeftShift, false);
    Press(Key::Tab);
    // From the password to the school line, and from there round to the name, without stopping at
    // the covered one.
    Press(Key::Tab);
    EXPECT_TRUE(name->IsEditing());
    EXPECT_FALSE(covered.IsEditing());
    name->EndEdit();
}

TEST_F(TextInputTest, TypingGoesWhereTheCaretStands) {
    Click({640, 560});
    // Two backspaces leave "bowl", to which "ing" is added.
    Type("bowlng\b\b");
    Type("ing");
    EXPECT_EQ(name->GetText(), "bowling");
    Press(Key::Home);
    Type("A ");
    // Takes the "b" out of "A bowling", leaving the caret where the capital belongs.
    Press(Key::Delete);
    Type("B");
    EXPECT_EQ(name->GetText(), "A Bowling");
    // The caret goes between the letters that were clicked.
    auto corner = name->label->Box().WorldCorners()[0];
    // One unit to the right of the place behind the first letter, which is still the nearest.
    Click(Vec2(corner.x + name->label->Layout().Carets()[1].x + 1, 560));
    Type("!");
    EXPECT_EQ(name->GetText(), "A! Bowling");

    Input::FeedKey(Key::LeftShift, true);
    // Marks everything from behind "A!" to the end, so the next letter replaces it.
    Press(Key::End);
    Input::FeedKey(Key::LeftShift, false);
    Type("?");
    EXPECT_EQ(name->GetText(), "A!?");
    name->EndEdit();
    name->Activate();
    Frame();
    Type("new");
    // Activate has marked the old text, so typing leaves nothing of it.
    EXPECT_EQ(name->GetText(), "new");
}

/// A word from right to left once had more places for the caret than letters.
TEST_F(TextInputTest, TakesTextFromRightToLeft) {
    Click({640, 560});
    Type("שלום");
    auto corners = Rectangle::Of(name->Object())->WorldCorners();
    Click(Vec2(corners[2].x - 20, 560));
    Type("a");
    // Four letters of two bytes each and the "a" make nine bytes, wherever the click put the
    // caret.
    EXPECT_EQ(name->GetText().size(), 9u);
}

TEST_F(TextInputTest, ALongTextFollowsTheCaret) {
    Click({640, 560});
    Type("a name that is much longer than its line has room for");
    auto& box = name->label->Box();
    float width = name->label->PreferredWidth(), room = Rectangle::Of(*name->label->Object().Parent())->Size().x;
    ASSERT_GT(width, room);
    // The label has moved left by what does not fit; the tolerance leaves room for the caret's own
    // width.
    EXPECT_NEAR(box.AnchoredPosition().x, room - width, 5);
    Press(Key::Home);
    EXPECT_EQ(box.AnchoredPosition().x, 0);
    Type(std::string(100000, 'x'));
    // Typing stops at mostLetters, and each "x" is a single byte.
    EXPECT_EQ(name->GetText().size(), 200);
    // The line notices this in its next frame and ends editing by itself, telling it once.
    name->SetInteractable(false);
    Frame();
    EXPECT_FALSE(name->IsEditing());
    EXPECT_EQ(edits.size(), 1);
}

}
