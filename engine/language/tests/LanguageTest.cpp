/*
 * Checks how values are put into format strings, and how language tables merge, switch and tell
 * their listeners.
 */
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/language/Format.h"
#include "engine/language/Language.h"

using namespace Engine;

TEST(Format, FillsPlaceholders) {
    struct Case {
        const char* format;
        FormatValue value;
        const char* text;
    };
    // Some cases pin down rounding: 2.675 gives "2.68" although the nearest double lies just below
    // it, 12.25 rounds its half up, and -0.2 loses its minus sign with its digits. A negative
    // width aligns left.
    for (auto& [format, value, text] : std::vector<Case>{
             {"{0}", 5, "5"},           {"{0}", 0.1f, "0.1"},       {"{0}", true, "True"},      {"{0}", {}, ""},
             {"{{{0}}}", "x", "{x}"},   {"{0:n0}", 1234567, "1,234,567"}, {"{0:F2}", 2.675, "2.68"}, {"{0:F3}", 1, "1.000"},
             {"{0:P}", 0.5, "50.00%"},  {"{0:X8}", 162, "000000A2"}, {"{0:X}", -1, "FFFFFFFF"}, {"{0:0.0}", 12.25, "12.3"},
             {"{0:0.}", 7.4, "7"},      {"{0:##,#}", 1234, "1,234"}, {"{0:#.0s}", 0.5, ".5s"},  {"{0:#}", 0, ""},
             {"{0,4}|", 42, "  42|"},   {"{0,-4}|", 42, "42  |"},    {"{0:n0}", -0.2, "0"}})
        EXPECT_EQ(Format(format, {value}), text) << format;
    for (auto wrong : {"{0", "0}", "{1}", "{x}", "{}"}) EXPECT_THROW(Format(wrong, {1}), FormatError) << wrong;
}

TEST(Language, MergesTablesAndRenewsTexts) {
    // Emptied before and after, so that tables and listeners do not pass between tests.
    ProcessWideValues::EmptyAll();
    auto& language = Language::Now();
    language.Import("Key,en-GB,cy\nA/one,\"one, \"\"1\"\"\",un\nA/two,two,dau\n");
    // The second table replaces only the cell it has: the English text changes while "dau" stays.
    language.Import("Key,en-GB\r\nA/two,TWO\r\n");
    EXPECT_EQ(language.Text("A/one"), "one, \"1\"");
    EXPECT_EQ(language.Text("A/two"), "TWO");
    EXPECT_EQ(language.Text("A/two", "CY"), "dau");
    EXPECT_EQ(language.Text("A/none"), "");
    std::string calls;
    language.OnLocalised().Add([&] { calls += "L"; });
    language.OnTextsChanged().Add([&] { calls += "T"; });
    // Case does not matter in a language code, and "fr" has no column. Over the four calls each
    // event comes twice, changed texts first.
    EXPECT_TRUE(language.SwitchTo("CY"));
    EXPECT_TRUE(language.SwitchTo("cy"));
    EXPECT_FALSE(language.SwitchTo("fr"));
    EXPECT_TRUE(language.SwitchTo("cy", true));
    EXPECT_EQ(calls, "TLTL");
    EXPECT_THROW(language.Import("<html>"), ReadError);
    ProcessWideValues::EmptyAll();
}
