/*
 * Checks the wording of past and remaining times against a small English table. The fixture
 * empties the process-wide values before it imports the table and again after each test, so no
 * translation leaks from one test into another. The first test measures from the running clock,
 * while the second passes a fixed moment and swaps the locale outlet.
 */
#include <gtest/gtest.h>

#include "core/dates/DateTimeUtil.h"
#include "core/outlets/Outlets.h"
#include "engine/base/ProcessWide.h"
#include "engine/language/Language.h"

using namespace Kelvex::GamesFramework::Utils;
using Engine::DateTime;
using Engine::TimeSpan;

namespace {

struct DatesTest : testing::Test {
    void SetUp() override {
        Engine::ProcessWideValues::EmptyAll();
        Engine::Language::Now().Import(
            "Key,en-GB\nUtils/DateTime_JustNow,now\nUtils/DateTime_MinutesAgo_Format,{0} {1} ago\n"
            "Utils/DateTime_AnHourAgo,an hour ago\nUtils/DateTime_DaysAgo_Format,{0} {1} ago\n"
            "Utils/DateTime_OneYearAgo,a year ago\nUtils/PrettyDeadline_DaysToGo_Format,{0} {1} to go\n"
            "Utils/PrettyDeadline_OneHourToGo,1 hour to go\nUtils/PrettyDeadline_OneMinuteToGo,1 minute to go\n"
            "NounVariantsByNumber/minutes_other,minutes\nNounVariantsByNumber/days_other,days\n");
    }
    void TearDown() override { Engine::ProcessWideValues::EmptyAll(); }
};

TEST_F(DatesTest, TellsHowLongAgo) {
    // The clock runs on while this is checked, so the ages next to a limit stay a second off it:
    // 119 seconds must still be "now", 121 are 2 minutes.
    for (auto [seconds, text] : std::map<double, std::string>{{-50, "now"}, {119, "now"}, {121, "2 minutes ago"},
                                                              {3599, "59 minutes ago"}, {7199, "an hour ago"},
                                                              {86400.0 * 29, "29 days ago"}, {86400.0 * 400, "a year ago"}})
        EXPECT_EQ(DateTimeExtensions::ToTimeSinceStringLocalised(DateTime::Now() - TimeSpan::FromSeconds(seconds)), text);
}

TEST_F(DatesTest, TellsHowLongIsLeft) {
    DateTime now(2027, 3, 5, 12);
    auto deadline = [&](double seconds) {
        return DateTimeUtil::PrettyDeadline(now + TimeSpan::FromSeconds(seconds), "Due:", now);
    };
    // Units are cut, not rounded: 2 days and 23 hours give 2 days, and 7140 seconds, or 1:59
    // hours, give 1 hour.
    EXPECT_EQ(deadline(86400 * 2 + 82800), "2 days to go");
    EXPECT_EQ(deadline(7140), "1 hour to go");
    EXPECT_EQ(deadline(30), "1 minute to go");
    auto* before = Kelvex::Core::Outlets::UserLocale;
    Kelvex::Core::Outlets::UserLocale = nullptr;
    // With nothing left the prefix and the date appear, month first when no locale outlet is set.
    EXPECT_EQ(deadline(0), "Due: Friday March 5th");
    Kelvex::Core::Outlets::UserLocale = [] { return std::optional<std::string>("en-gb"); };
    EXPECT_EQ(deadline(0), "Due: Friday 5th March");
    // A failed EXPECT doesn't end the test, so the outlet is put back either way.
    Kelvex::Core::Outlets::UserLocale = before;
}

}
