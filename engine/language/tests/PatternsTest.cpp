/*
 * Checks named groups, replacing and byte positions, with letters that take more than one byte.
 */
#include "engine/language/Patterns.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(Patterns, NamedGroupsAndReplacing) {
    Pattern missing(R"((?s)value (?:\\u(?<code>[0-9A-F]{4})|(?<char>.)) in (?<font>\w+).*?;)");
    // Only one of "code" and "char" takes part in a match; the other is "", so joining them gives
    // whichever was found.
    auto show = [](const PatternMatch& m) { return "<" + m["code"] + m["char"] + "|" + m["font"] + ">"; };
    EXPECT_EQ(missing.Replace("a value \\u00E9 in Baloo\nBold; ŷ value ŵ in Tŷ; c", show), "a <00E9|Baloo> ŷ <ŵ|Tŷ> c");
    EXPECT_THROW(missing.Find("value x in y;")->operator[]("size"), std::out_of_range);
    EXPECT_THROW(Pattern("(oops"), std::invalid_argument);
}

TEST(Patterns, PositionsCountBytes) {
    Pattern vowels("[aeiou](?!n)");
    auto found = vowels.FindAll("ŵan ŵe up");
    ASSERT_EQ(found.size(), 2u);
    // Each "ŵ" takes two bytes, which puts the "e" at 7; the "a" is passed over because an "n"
    // follows.
    EXPECT_EQ(found[0].start, 7u);
    EXPECT_EQ(found[0].end, 8u);
    EXPECT_EQ(vowels.Find("ŵan ŵe up", 8)->Text(), "u");
    EXPECT_FALSE(vowels.Find("ŵan ŵe up", 10));
    EXPECT_FALSE(vowels.IsIn({}));
    EXPECT_FALSE(Pattern("a\\z").IsIn("a\n"));
}
