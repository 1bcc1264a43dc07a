/*
 * Checks calendar parts, the signs of time spans and the reading of dates from text.
 */
#include <gtest/gtest.h>

#include "engine/time/DateTime.h"

using namespace Engine;

TEST(DateTime, KnowsTheCalendar) {
    DateTime time(2026, 12, 22, 19, 23, 33);
    EXPECT_EQ(time.Year() * 10000 + time.Month() * 100 + time.Day(), 20261222);
    EXPECT_EQ(time.DayOfWeek(), 2);
    // Going back from the 22nd, 19:23:33, to midnight of the 20th is 2 days and 19:23:33; every
    // part carries the minus.
    auto span = DateTime(2026, 12, 20) - time;
    EXPECT_EQ(span.Days(), -2);
    EXPECT_EQ(span.Hours(), -19);
    EXPECT_EQ(span.Seconds(), -33);
    EXPECT_EQ(DateTime().Year(), 1);
}

TEST(DateTime, ReadsWhatServersSend) {
    auto base = DateTime(2026, 7, 1, 10, 30).ToLocal();
    // Text without an offset counts as universal time, and 12:30 at +02:00 is 10:30 there.
    for (auto text : {"2026-07-01T10:30:00Z", "2026-07-01T12:30:00+02:00", "2026-07-01 10:30", "2026-07-01T10:30:00.000Z"})
        EXPECT_EQ(DateTime::Read(text), base) << text;
    for (auto text : {"", "soon", "2026-13-01", "2026-07-01T99:00"}) EXPECT_FALSE(DateTime::Read(text)) << text;
    EXPECT_EQ(base.ToUniversal(), DateTime(2026, 7, 1, 10, 30));
}
