#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// A length of time in steps of 100 nanoseconds. Its parts all carry its sign.
struct TimeSpan {
    std::int64_t ticks = 0;
    static constexpr std::int64_t ticksPerSecond = 10'000'000;
    static TimeSpan FromSeconds(double seconds) { return {std::int64_t(seconds * ticksPerSecond)}; }

    int Days() const { return int(ticks / (ticksPerSecond * 86400)); }
    int Hours() const { return int(ticks / (ticksPerSecond * 3600) % 24); }
    int Minutes() const { return int(ticks / (ticksPerSecond * 60) % 60); }
    int Seconds() const { return int(ticks / ticksPerSecond % 60); }
    double TotalSeconds() const { return double(ticks) / ticksPerSecond; }
    auto operator<=>(const TimeSpan&) const = default;
};

/// A plain date and time of day, without a zone; the earliest one is the start of year 1.
///
///     auto left = deadline - DateTime::Now();
///     if (left.Days() > 0) ...
class DateTime {
public:
    DateTime() = default;
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    /// The device's clock in local and in universal time.
    static DateTime Now();
    static DateTime UniversalNow();
    /// For tests: the clock shows this universal time and goes on with real time as the app counts it.
    static void SetUniversalNow(DateTime time);

    /// Reads "2026-12-22", "2026-12-22T19:23:33.5Z" or "… +01:00" and the like. A text without a zone counts as
    /// `assumeUniversal` says; the result is local time. None when it can't be read.
    static std::optional<DateTime> Read(std::string_view text, bool assumeUniversal = true);
    DateTime ToLocal() const;
    DateTime ToUniversal() const;

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return int(ticks / (TimeSpan::ticksPerSecond * 3600) % 24); }
    int Minute() const { return int(ticks / (TimeSpan::ticksPerSecond * 60) % 60); }
    int Second() const { return int(ticks / TimeSpan::ticksPerSecond % 60); }
    int Millisecond() const { return int(ticks / 10000 % 1000); }
    /// 0 is Sunday.
    int DayOfWeek() const { return int((ticks / (TimeSpan::ticksPerSecond * 86400) + 1) % 7); }

    auto operator<=>(const DateTime&) const = default;
    TimeSpan operator-(DateTime other) const { return {ticks - other.ticks}; }
    DateTime operator+(TimeSpan span) const { return FromTicks(ticks + span.ticks); }
    DateTime operator-(TimeSpan span) const { return FromTicks(ticks - span.ticks); }
    static DateTime FromTicks(std::int64_t ticks) {
        DateTime time;
        time.ticks = ticks;
        return time;
    }

    /// Steps of 100 nanoseconds since the start of year 1.
    std::int64_t ticks = 0;
};

}
