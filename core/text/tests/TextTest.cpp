/*
 * Checks the text helpers by example: hashes, case and splitting, formatting that must survive
 * broken texts, and the reading of queries. The formatting tests replace the app's outlet for
 * format failures with one that collects them in a shared list, and put the former one back
 * afterwards.
 */
#include <gtest/gtest.h>

#include "core/build/BuildData.h"
#include "core/outlets/Outlets.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "core/text/UriExtensions.h"
#include "engine/log/Errors.h"

namespace {

using namespace Kelvex::GamesFramework::Utils;

using namespace StringExtension;

TEST(StringExtension, GivesTheSameCodeEverywhere) {
    EXPECT_EQ(GetShortHash(""), "162A16FE");
    EXPECT_EQ(GetShortHash("a"), "162CB7BD");
    EXPECT_EQ(GetShortHash("abc"), "418632AA");
    // The hash stops at the zero character, so this equals the one of "abc".
    EXPECT_EQ(GetShortHash(std::string_view("abc\0def", 7)), "418632AA");
}

TEST(StringExtension, ChangesCaseAndSplitsNames) {
    EXPECT_EQ(Capitalize("x", false), "X");
    EXPECT_EQ(Capitalize("hELLO", true), "Hello");
    EXPECT_EQ(Capitalize("hELLO", false), "HELLO");
    EXPECT_EQ(Capitalize("éclair", false), "Éclair");
    EXPECT_EQ(Capitalize("🙂 OK", true), "🙂 OK");
    EXPECT_EQ(ToPascalCase("  a hello wORLD"), "  A Hello World");
    EXPECT_EQ(IndefiniteArticle("Apple") + IndefiniteArticle("") + IndefiniteArticle("hour"), "anaa");
    // The last but one pair shows that spaces are not merged: "Word Games" is cut before its space
    // and again before the G, which makes three.
    for (auto [name, words] : {std::pair("ABC", "ABC"), std::pair("WordGames", "Word Games"), std::pair("Abc1", "Abc 1"),
                               std::pair("ABCWord", "ABC Word"), std::pair("2Player", "2 Player"),
                               std::pair("Word Games", "Word   Games"), std::pair("", "")})
        EXPECT_EQ(PascalSplit(name), words);
    EXPECT_EQ(MkString(std::vector{1, 2, 3}, ", "), "1, 2, 3");
}

std::vector<Kelvex::Core::Outlets::FormatException> reports;

struct SafeStringTest : testing::Test {
    void SetUp() override {
        // The list outlives a test, so reports of the one before must go.
        reports.clear();
        Kelvex::Core::Outlets::RecordFormatException = [](auto& report) { reports.push_back(report); };
    }
    void TearDown() override { Kelvex::Core::Outlets::RecordFormatException = before; }
    // Initialised while the fixture is built, hence before SetUp replaces the outlet.
    decltype(Kelvex::Core::Outlets::RecordFormatException) before = Kelvex::Core::Outlets::RecordFormatException;
};

TEST_F(SafeStringTest, NeverFailsAndReportsWhatIsWrongWithAText) {
    // These two belong to the stray brace and the huge number below, which cannot be repaired and
    // come back as they were.
    Engine::Log::ExpectError("SafeString.Format failed after repair: '{ stray {0}' is no placeholder");
    Engine::Log::ExpectError("SafeString.Format failed after repair: placeholder number out of range");
    using namespace ::Utils;
    EXPECT_EQ(SafeString::Format("{0} of {1}", 3, "10"), "3 of 10");
    EXPECT_EQ(SafeString::Format("", 3), "");
    // A null argument is still an argument: it gives empty text and no report.
    EXPECT_EQ(SafeString::Format("[{0}]", nullptr), "[]");
    EXPECT_TRUE(reports.empty());

    EXPECT_EQ(SafeString::Format("{0} and {1}", 7), "7 and ");
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].format_string, "{0} and {1}");
    EXPECT_EQ(reports[0].supplied_args.dump(), "[7]");
    EXPECT_EQ(SafeString::Format("Hello {0}!"), "Hello !");
    EXPECT_EQ(SafeString::Format("a { stray {0}", 1), "a { stray {0}");
    EXPECT_EQ(SafeString::Format("{1999999999}"), "{1999999999}");
    // One from the first failing call and three from the calls since.
    EXPECT_EQ(reports.size(), 4u);
    // A failing outlet must not reach the caller either.
    Kelvex::Core::Outlets::RecordFormatException = [](auto&) { throw std::runtime_error("no"); };
    EXPECT_EQ(SafeString::Format("{0}"), "");
}

TEST_F(SafeStringTest, CountsPlaceholdersByTheirHighestNumber) {
    using ::Utils::SafeString::CountPlaceholders;
    // The highest number is 2, whatever the order, width or number format, so 3 arguments are
    // needed.
    EXPECT_EQ(CountPlaceholders("{0} {2:n0} {1,5}"), 3);
    // Only the 0 inside the doubled braces counts. The number too large for an int, the letter and
    // the unclosed 4 add nothing.
    EXPECT_EQ(CountPlaceholders("{{0}} {99999999999} { {a} {4"), 1);
}

TEST(UriExtensions, ReadsTheQueryAsItStandsWithKeysInAnyCase) {
    // The "?" and "no=1" lie in the fragment and must not become a fourth entry.
    auto query = UriExtensions::ParseQueryString("kelvex3d://x?Game=abc&scene=x%20y&pair=a=b=c#part?no=1");
    EXPECT_EQ(query.size(), 3u);
    EXPECT_EQ(query.find("GAME")->second, "abc");
    EXPECT_EQ(query["scene"], "x%20y");
    EXPECT_EQ(query["pair"], "a");
    EXPECT_TRUE(UriExtensions::ParseQueryString("https://a.example/path").empty());
    EXPECT_TRUE(UriExtensions::ParseQueryString("https://a.example/path?").empty());
    for (auto broken : {"x://y?a=1&", "x://y?a", "x://y?a=1&A=2"})
        EXPECT_THROW(UriExtensions::ParseQueryString(broken), std::invalid_argument) << broken;
}

}
