/*
 * Checks the colour wave and the width adjuster on a live canvas. The wave test reads colours from
 * the laid out glyphs rather than from the tagged string, gathers the patterns seen over many
 * frames, and then checks that the plain text returns.
 */
#include "core/richtext/TextEffects.h"

#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Common::Components::RichText;

struct TextEffectsTest : UiTest {
    /// How many letters are red by now, as "r" and ".".
    static std::string Reds(const Text& text) {
        // The gradient is black at both ends and red in the middle, so a letter counts as red only
        // halfway through its change.
        std::string reds;
        for (auto& glyph : text.Layout().Glyphs()) reds += glyph.colour.r > 0.5f ? 'r' : '.';
        return reds;
    }
};

TEST_F(TextEffectsTest, AWaveRunsThroughTheLettersAndLeavesNothingBehind) {
    auto& text = With<Text>("text", *canvas, {600, 60}, {{"text", "Ŵy a 🐣."}, {"wrap", false}});
    auto& wave = Add<TextColorWaveAnimator>(
        text.Object(), {{"colourGradient", {"000000", "FF0000", "000000"}}, {"charAnimatorDuration", 0.2}, {"animationDelay", 1}});
    // Still within the delay of 1 second, so no tags have been written yet.
    Pass(0.8f);
    EXPECT_EQ(text.GetText(), "Ŵy a 🐣.");
    std::set<std::string> seen;
    for (int i = 0; i < 70; ++i) {
        Frame();
        seen.insert(Reds(text));
        // These bytes are U+FFFD in UTF-8, the mark of a broken character; the chick needs two
        // UTF-16 units and would show a split.
        EXPECT_EQ(text.GetText().find("\xEF\xBF\xBD"), std::string::npos);
    }
    // Early in a wave the first glyph is red and the last is not; the next check wants the
    // reverse.
    EXPECT_TRUE(std::ranges::any_of(seen, [](auto& reds) { return reds.starts_with("r") && reds.ends_with("."); }));
    EXPECT_TRUE(std::ranges::any_of(seen, [](auto& reds) { return reds.starts_with(".") && reds.ends_with("r"); }));
    wave.SetOn(false);
    EXPECT_EQ(text.GetText(), "Ŵy a 🐣.");
    Pass(2);
    EXPECT_EQ(text.GetText(), "Ŵy a 🐣.");
}

TEST_F(TextEffectsTest, AnElementIsAsWideAsItsText) {
    auto& row = With<HorizontalGroup>("row", *canvas, {700, 60});
    auto& text = With<Text>("text", row.Object(), {10, 60}, {{"text", "one"}, {"wrap", true}});
    text.Object().Add<LayoutElement>();
    text.Object().Add<TextLayoutWidthAdjuster>();
    // The long text comes first, so the width has to shrink as well as grow.
    for (auto* words : {"quite a long text in one line", "short"}) {
        text.SetText(words);
        Pass(0.1f);
        EXPECT_NEAR(Rectangle::Of(text.Object())->Size().x, text.PreferredWidth(), 1) << words;
    }
}

}
