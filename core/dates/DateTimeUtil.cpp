/*
 * Puts times into words: how long ago something was, how long until a deadline, and the current
 * season. The two phrase builders try their units in a fixed order and return at the first that
 * fits, so the order of the checks carries meaning. Phrases with a number go through Count, which
 * picks the noun to suit it.
 */
#include "core/dates/DateTimeUtil.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/language/ScriptLocalization.h"
#include "core/outlets/Outlets.h"
#include "core/text/SafeString.h"
#include "engine/language/Culture.h"

namespace Kelvex::GamesFramework::Utils {

using Engine::DateTime;
using Localization::KelvexLocalizationHelpers;
namespace Texts = ScriptLocalization::Utils;

namespace {

/// A phrase with a number and the noun that goes with it.
std::string Count(const std::string& format, const char* noun, int number) {
    return ::Utils::SafeString::Format(format, number,
                                       KelvexLocalizationHelpers::ReturnQuantityMutatedNoun(noun, number));
}

}

std::string DateTimeExtensions::ToTimeSinceStringLocalised(DateTime value) {
    auto span = DateTime::Now() - value;
    double seconds = span.TotalSeconds();
    // Each check needs only an upper limit because the earlier ones have returned: 5400 seconds
    // passes 3600 and stops at 7200, an hour ago. A time in the future has a negative span and
    // also lands here.
    if (seconds < 120) return Texts::DateTime_JustNow();
    if (seconds < 3600) return Count(Texts::DateTime_MinutesAgo_Format(), "minutes", span.Minutes());
    if (seconds < 7200) return Texts::DateTime_AnHourAgo();
    if (seconds < 86400) return Count(Texts::DateTime_HoursAgo_Format(), "hours", span.Hours());
    // Goes by elapsed time, not by the calendar: from 24 up to 48 hours.
    if (seconds < 172800) return Texts::DateTime_Yesterday();
    if (seconds < 2592000) return Count(Texts::DateTime_DaysAgo_Format(), "days", span.Days());
    if (seconds < 31104000) return Engine::Culture::Current().MonthAndDay(value);
    // This part begins at 360 days, so 360 to 364 give 0 years; testing for less than 2 counts
    // them as one year. 800 days give 2.
    int years = span.Days() / 365;
    return years < 2 ? Texts::DateTime_OneYearAgo() : Count(Texts::DateTime_YearsAgo_Format(), "years", years);
}

std::string DateTimeUtil::PrettyDeadline(DateTime time, const std::string& verb, std::optional<DateTime> referenceNow) {
    auto left = time - referenceNow.value_or(DateTime::Now());
    // The largest unit that is not zero wins and the rest is dropped, so 47 hours left reads as
    // one day to go.
    if (int days = left.Days(); days > 0)
        return days == 1 ? Texts::PrettyDeadline_OneDayToGo()
                         : Count(Texts::PrettyDeadline_DaysToGo_Format(), "days", days);
    if (int hours = left.Hours(); hours > 0)
        return hours == 1 ? Texts::PrettyDeadline_OneHourToGo()
                          : Count(Texts::PrettyDeadline_HoursToGo_Format(), "hours", hours);
    if (int minutes = left.Minutes(); minutes > 0)
        return minutes == 1 ? Texts::PrettyDeadline_OneMinuteToGo()
                            : Count(Texts::PrettyDeadline_MinutesToGo_Format(), "minutes", minutes);
    // Under a minute still reads as one minute, never as zero.
    if (left.Seconds() > 0) return Texts::PrettyDeadline_OneMinuteToGo();

    static constexpr const char* weekdays[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                               "Thursday", "Friday", "Saturday"};
    // Reached when no part of the time left is positive. The weekday table starts with Sunday, so
    // DayOfWeek() has to count from Sunday as 0.
    auto day = OrdinalsExtensions::AddOrdinal(time.Day()), month = MonthName(time);
    auto locale = Core::Outlets::UserLocale ? Core::Outlets::UserLocale() : std::nullopt;
    // British readers get "5th March", others "March 5th", also when no locale is known.
    bool british = locale && Engine::Culture::EqualIgnoringCase(*locale, "en-GB");
    return verb + " " + weekdays[time.DayOfWeek()] + " " + (british ? day + " " + month : month + " " + day);
}

std::string DateTimeUtil::MonthName(DateTime time) { return Engine::Culture::Current().MonthName(time); }

// Shifts the year to start in March: month 3 gives 12 % 12 = 0, Spring; month 2 gives 11 / 3 = 3,
// Winter. The result depends on the order of the Season values.
Season SeasonChecker::ReturnCurrentSeason() { return Season(((DateTime::Now().Month() + 9) % 12) / 3); }

}
