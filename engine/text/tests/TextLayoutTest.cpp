/*
 * Checks tags, line breaks, links, carets and the choice of fonts on texts set in real fonts from
 * node_modules. Expected places are mostly taken from the measured widths of other texts, so they
 * do not depend on the exact measures of a font. Log messages are gathered for each test, and one
 * that is not a warning fails it.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/text/TextLayout.h"

using namespace Engine;

namespace {

AssetRef<Font> LoadFont(const std::string& path, const std::string& name) {
    auto folder = std::filesystem::current_path();
    // Climbs from the working folder until the fonts are found or the root is reached, so the
    // tests can be started from any folder below them.
    while (!std::filesystem::exists(folder / "node_modules/@expo-google-fonts") && folder.has_relative_path())
        folder = folder.parent_path();
    std::ifstream file(folder / "node_modules/@expo-google-fonts" / path, std::ios::binary);
    std::vector<std::uint8_t> bytes((std::istreambuf_iterator<char>(file)), {});
    return Font::Make(bytes, name);
}

struct TextLayoutTest : testing::Test {
    // Shared by all the tests of the suite, so that the font files are read only once.
    static inline std::shared_ptr<Typeface> heading;
    std::vector<std::string> warnings;

    static void SetUpTestSuite() {
        heading = std::make_shared<Typeface>();
        heading->regular = heading->bold = LoadFont("fredoka/600SemiBold/Fredoka_600SemiBold.ttf", "Fredoka");
        heading->fallback = LoadFont("baloo-2/600SemiBold/Baloo2_600SemiBold.ttf", "Baloo");
    }
    static void TearDownTestSuite() { heading = nullptr; }
    void SetUp() override {
        ProcessWideValues::EmptyAll();
        Log::Tap([&](const Log::Entry& entry) {
            EXPECT_EQ(entry.level, Log::Level::Warning);
            warnings.push_back(entry.message);
        });
    }
    void TearDown() override { ProcessWideValues::EmptyAll(); }

    // Left-aligned at size 20 and unbroken unless told otherwise; with the line height of 1.25
    // each line is 25 high.
    TextLayout Set(std::string_view text, float width = 0, TextAlign align = TextAlign::Left) {
        return TextLayout(text, {.typeface = heading, .size = 20, .align = align, .width = width}, "Label");
    }
};

TEST_F(TextLayoutTest, TagsShapeTheTextAndUnknownOnesShow) {
    auto plain = Set("Well done");
    EXPECT_EQ(Set("<b>Well</b> <color=#F6455D>do</color><link=\"a\">ne</link>").Glyphs().size(), plain.Glyphs().size());
    // The unknown tags count as letters: eleven characters and the place after the last make
    // twelve carets.
    EXPECT_EQ(Set("<i>Well</i>").Carets().size(), 12);
    // From "<" to ">" this looks like a tag but is none, and blanks have no glyphs, so five
    // remain.
    EXPECT_EQ(Set("3 < 5 > 2").Glyphs().size(), 5);

    // The inner colour ends first and gives back the outer one, with its alpha; "a" and "e" keep
    // the text's own colour.
    auto layout = Set("a<color=#FF000080>b<color=#00FF00>c</color>d</color>e");
    auto& coloured = layout.Glyphs();
    EXPECT_LT(coloured[0].colour.a, 0);
    EXPECT_EQ(coloured[1].colour, (Colour{1, 0, 0, 128 / 255.0f}));
    EXPECT_EQ(coloured[2].colour, (Colour{0, 1, 0, 1}));
    EXPECT_EQ(coloured[3].colour, coloured[1].colour);
    EXPECT_LT(coloured[4].colour.a, 0);

    // Here auto copies the glyphs, which is needed because the layout itself is gone after this
    // line.
    auto squared = Set("3<sup>2</sup>").Glyphs();
    EXPECT_LT(squared[1].size, squared[0].size);
    EXPECT_GT(squared[1].at.y, squared[0].at.y);

    auto typed = TextLayout("<b>x</b>", {.typeface = heading, .hasTags = false});
    EXPECT_EQ(typed.Glyphs().size(), 8);
}

TEST_F(TextLayoutTest, LinesBreakBetweenWords) {
    float word = Set("bowling").PreferredWidth();
    // Two words and a blank fit into 2.2 words, so the last three take two lines; with the two set
    // breaks that makes four. The partly bold word must count as one.
    auto three = Set("bowling <b>bow</b>ling\nbowling<br>bowling bowling bowling", word * 2.2f, TextAlign::Right);
    ASSERT_EQ(three.Lines().size(), 4);
    EXPECT_NEAR(three.Lines()[1].left, word * 1.2f, 0.1f);
    EXPECT_NEAR(three.Size().y, 4 * 25, 0.01f);
    EXPECT_NEAR(three.LeastWidth(), word, 0.01f);

    three.Fit(10, word * 2.2f);
    // At half the size the three last words fit into one line.
    EXPECT_EQ(three.Lines().size(), 3);
    EXPECT_NEAR(three.LeastWidth(), word / 2, 0.01f);

    // A word longer than the line is cut, and mended when there is room again.
    auto cut = Set("a bowlingbowling", word);
    EXPECT_GE(cut.Lines().size(), 3);
    for (auto& line : cut.Lines()) EXPECT_LE(line.right, word + 0.02f);
    // Sixteen characters and the end: the cuts inside the long word must add no carets.
    EXPECT_EQ(cut.Carets().size(), 17);
    cut.Fit(20, word * 2.1f);
    ASSERT_EQ(cut.Lines().size(), 2);
    EXPECT_NEAR(cut.Lines()[1].right, Set("bowlingbowling").PreferredWidth(), 0.01f);
}

TEST_F(TextLayoutTest, LinksAndCaretsAreFoundByPlace) {
    auto layout = Set("Read <link=\"help page\">how to play</link> first");
    auto width = [&](std::string_view text) { return Set(text).PreferredWidth(); };
    // A little above the base line, and so within the link's area, which at size 20 reaches from 6
    // below to 20 above; 40 more lies outside.
    float middle = layout.Lines()[0].baseLine + 3;
    EXPECT_EQ(layout.LinkAt({width("Read ") + 2, middle}), "help page");
    // The last word of the link is a piece with an area of its own.
    EXPECT_EQ(layout.LinkAt({width("Read how to play") - 2, middle}), "help page");
    EXPECT_EQ(layout.LinkAt({width("Read how to play fi"), middle}), "");
    EXPECT_EQ(layout.LinkAt({width("Read ") + 2, middle + 40}), "");

    auto& carets = layout.Carets();
    ASSERT_EQ(carets.size(), 23);
    EXPECT_FLOAT_EQ(carets[5].x, width("Read "));
    EXPECT_FLOAT_EQ(carets.back().x, width("Read how to play first"));
    EXPECT_EQ(Set("").Carets().size(), 1);
    // Three letters, the break and the end; é has two bytes but gets one caret.
    EXPECT_EQ(Set("één\n").Carets().size(), 5);

    // Hebrew begins at its right, and one writes on at its left.
    auto hebrew = Set("a שלום").Carets();
    // Two carets for "a" and the blank, four for the letters and one for the end, which lies at
    // the left edge of the Hebrew word.
    ASSERT_EQ(hebrew.size(), 7);
    for (std::size_t i = 2; i < 6; ++i) EXPECT_GT(hebrew[i].x, hebrew[i + 1].x);
    EXPECT_FLOAT_EQ(hebrew[6].x, width("a "));
}

TEST_F(TextLayoutTest, ATextWithALetterThatTheFontLacksIsSetInAnother) {
    auto welsh = Set("Dŵr a thŷ"), english = Set("Wa\u200Bter");
    // One missing letter moves the whole text to the fallback, even the plain "a".
    for (auto& glyph : welsh.Glyphs()) EXPECT_EQ(glyph.font, heading->fallback.get());
    // A zero-width space must not count as a missing letter.
    for (auto& glyph : english.Glyphs()) EXPECT_EQ(glyph.font, heading->regular.get());
    EXPECT_TRUE(warnings.empty());

    Set("水");
    Set("水 \U0001F600");
    // Neither font has these characters, so the first font is named. The 水 of the second text is
    // expected to add no second message.
    EXPECT_EQ(warnings, (std::vector<std::string>{
                            "The character with Unicode value \\u6C34 was not found in the [Fredoka] font; text object [Label]",
                            "The character with Unicode value \U0001F600 was not found in the [Fredoka] font; text object [Label]"}));
}

}
