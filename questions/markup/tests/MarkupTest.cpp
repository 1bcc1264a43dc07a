/*
 * Checks how question texts are cut into pieces and how a bar shares its room among answer boxes.
 * The markup half writes the pieces as one line of signs, so a whole cut is compared as a string.
 * The layout half measures one bar with an inactive child, first in a single row and then in two
 * columns.
 */
#include "questions/markup/FlowLayout.h"

#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Kelvex::Questions;

/// The pieces with a sign for their kind: fractions as "3:4", pictures as "<path>", a paw "#", a new line "/".
std::string Pieces(const std::string& text) {
    std::string all;
    for (auto& piece : Markup::Split(text)) {
        if (!all.empty()) all += ' ';
        switch (piece.kind) {
            case Markup::Piece::Fraction: all += piece.first + ":" + piece.second; break;
            case Markup::Piece::Picture: all += "<" + piece.first + ">"; break;
            case Markup::Piece::Break: all += "/"; break;
            default: all += piece.raw;
        }
    }
    return all;
}

TEST(MarkupTest, CutsTextsIntoPieces) {
    // A bracket or image() without the right content stays plain text, and an unclosed "[x" does
    // not swallow the fraction after it. In the last row a real line feed is a mere blank.
    for (auto [text, pieces] : {std::pair{"What is [3/4] of 12?", "What is 3:4 of 12?"},
                                {"image(dog.png)\\nWhat  is\tit?", "<dog.png> / What is it?"},
                                {"1/2 [a/b/c] [3 4] image() image(x", "1/2 [a/b/c] [3 4] image() image(x"},
                                {"##a#", "# # a #"},
                                {"\\n\\n", "/ /"},
                                {"[x [1/2]", "[x 1:2"},
                                {" \n ", ""}})
        EXPECT_EQ(Pieces(text), pieces) << text;
    // Repeats stay in, in the order of the text; PreloadImages relies on its own check to drop
    // them.
    EXPECT_EQ(Markup::PicturesIn("image(a.png) and image(b/c.png), image(a.png)"), (std::vector<std::string>{"a.png", "b/c.png", "a.png"}));
}

struct QuestionLayoutTest : UiTest {};

TEST_F(QuestionLayoutTest, AnswersShareTheirBar) {
    auto& bar = With<AnswerBarLayout>("bar", *canvas, {900, 100}, {{"_spacing", {30, 10}}});
    std::vector<Rectangle*> answers;
    for (auto name : {"a", "b", "c", "hidden"}) answers.push_back(&Element(name, bar.Object(), {10, 10}));
    answers[3]->Object().SetActive(false);
    auto places = [&] {
        Layout::Rebuild(*Rectangle::Of(bar.Object()));
        std::vector<Vec2> middles;
        for (int i = 0; i < 3; ++i) middles.push_back(Vec2(answers[std::size_t(i)]->Object().LocalPosition()));
        return middles;
    };
    auto row = places();
    // The inactive fourth child takes no share: (900 - 2 * 30) / 3 = 280, and from middle to
    // middle it is 280 + 30 = 310.
    EXPECT_EQ(answers[0]->Size(), Vec2(280, 100));
    EXPECT_NEAR(row[1].x - row[0].x, 310, 0.01f);
    EXPECT_NEAR(row[2].x - row[1].x, 310, 0.01f);
    // Upright the third one stands in the middle below.
    bar.columns = 2;
    auto upright = places();
    // Now there are two rows: (900 - 30) / 2 = 435 wide and (100 - 10) / 2 = 45 high.
    EXPECT_EQ(answers[0]->Size(), Vec2(435, 45));
    EXPECT_NEAR(upright[2].x, (upright[0].x + upright[1].x) / 2, 0.01f);
    EXPECT_LT(upright[2].y, upright[0].y);
}

}
