/*
 * Converts between ticks since year 1, calendar dates, Unix time and the device's local time, and
 * reads dates from text. Calendar work is left to std::chrono and the zone's offset to the C
 * library, which is asked anew for each conversion. A clock set by hand replaces the system's and
 * then runs on with the app's real time.
 */
#include "engine/time/DateTime.h"

#include <chrono>
#include <cstdio>
#include <ctime>

#include "engine/base/ProcessWide.h"
#include "engine/time/Time.h"

namespace Engine {

namespace {

using namespace std::chrono;

constexpr std::int64_t ticksPerDay = TimeSpan::ticksPerSecond * 86400;
/// Days from the start of year 1 to 1970.
constexpr std::int64_t daysToEpoch = 719162;

// The time that was set, and the app's real seconds at that moment; without a start the system
// clock counts.
struct Driven {
    std::optional<DateTime> start;
    double realSeconds = 0;
};
ProcessWide<Driven> driven;

std::time_t ToUnix(DateTime time) {
    // Drops fractions of a second, which the search for a zone offset does not need.
    return std::time_t(time.ticks / TimeSpan::ticksPerSecond - daysToEpoch * 86400);
}

year_month_day DateOf(std::int64_t ticks) { return sys_days(days(ticks / ticksPerDay - daysToEpoch)); }

}

DateTime::DateTime(int y, int m, int d, int hour, int minute, int second) {
    // Does not check the date, so Read does that before it calls this. January 2, 1970 is day 1
    // here and day 719163 from year 1.
    auto day = sys_days(year(y) / month(unsigned(m)) / std::chrono::day(unsigned(d))).time_since_epoch().count();
    ticks = (day + daysToEpoch) * ticksPerDay +
            ((hour * 60LL + minute) * 60 + second) * TimeSpan::ticksPerSecond;
}

int DateTime::Year() const { return int(DateOf(ticks).year()); }
int DateTime::Month() const { return int(unsigned(DateOf(ticks).month())); }
int DateTime::Day() const { return int(unsigned(DateOf(ticks).day())); }

DateTime DateTime::UniversalNow() {
    if (driven->start) return *driven->start + TimeSpan::FromSeconds(Time::RealSeconds() - driven->realSeconds);
    auto sinceEpoch = duration_cast<nanoseconds>(system_clock::now().time_since_epoch()).count() / 100;
    return FromTicks(sinceEpoch + daysToEpoch * ticksPerDay);
}

DateTime DateTime::Now() { return UniversalNow().ToLocal(); }

void DateTime::SetUniversalNow(DateTime time) { *driven = {time, Time::RealSeconds()}; }

DateTime DateTime::ToLocal() const {
    std::time_t unix = ToUnix(*this);
    std::tm local{};
    localtime_r(&unix, &local);
    // Only the offset is added, so the fractions that ToUnix dropped survive in the result.
    return *this + TimeSpan{local.tm_gmtoff * TimeSpan::ticksPerSecond};
}

DateTime DateTime::ToUniversal() const {
    std::tm local{};
    local.tm_year = Year() - 1900;
    local.tm_mon = Month() - 1;
    local.tm_mday = Day();
    local.tm_hour = Hour();
    local.tm_min = Minute();
    local.tm_sec = Second();
    // Lets mktime find out whether summer time holds on that date; its offset then stands in
    // tm_gmtoff.
    local.tm_isdst = -1;
    std::mktime(&local);
    return *this - TimeSpan{local.tm_gmtoff * TimeSpan::ticksPerSecond};
}

std::optional<DateTime> DateTime::Read(std::string_view text, bool assumeUniversal) {
    std::string copy(text);
    // %n stores how many characters were read and does not add to the count that sscanf returns.
    int y = 0, m = 0, d = 0, hour = 0, minute = 0, used = 0;
    double second = 0;
    if (std::sscanf(copy.c_str(), " %4d-%2d-%2d%n", &y, &m, &d, &used) != 3 || y < 1 || !(year(y) / month(unsigned(m)) / day(unsigned(d))).ok())
        return {};
    const char* rest = copy.c_str() + used;
    if (*rest == 'T' || *rest == 't' || *rest == ' ') {
        ++rest;
        while (*rest == ' ') ++rest;
        if (std::sscanf(rest, "%2d:%2d%n", &hour, &minute, &used) != 2) return {};
        rest += used;
        if (*rest == ':') {
            char* end = nullptr;
            second = std::strtod(rest + 1, &end);
            rest = end;
        }
        // 60 is let through for leap seconds and runs over into the next minute. Written this way,
        // the test also refuses NaN.
        if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || !(second >= 0 && second < 61)) return {};
    }
    // FromSeconds cuts off, so a tenth of a tick is added lest a fraction that a double holds
    // slightly too small lose a whole tick.
    auto time = DateTime(y, m, d, hour, minute) + TimeSpan::FromSeconds(second + 1e-8);
    while (*rest == ' ') ++rest;
    int zoneHours = 0, zoneMinutes = 0;
    if (*rest == 'Z' || *rest == 'z' || std::string_view(rest) == "UTC") return time.ToLocal();
    if ((*rest == '+' || *rest == '-') && std::sscanf(rest + 1, "%2d:%2d", &zoneHours, &zoneMinutes) >= 1) {
        if (zoneHours > 99) return {};
        std::int64_t offset = (zoneHours * 60LL + zoneMinutes) * 60 * TimeSpan::ticksPerSecond;
        // A zone ahead of universal time is subtracted: 19:00 +01:00 is 18:00 universal, which
        // then becomes local.
        return (time - TimeSpan{*rest == '+' ? offset : -offset}).ToLocal();
    }
    // Anything else after the time makes the whole text unreadable.
    if (*rest) return {};
    return assumeUniversal ? time.ToLocal() : time;
}

}
