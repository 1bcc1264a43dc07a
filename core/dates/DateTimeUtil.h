#pragma once
#include <optional>
#include <string>

#include "engine/time/DateTime.h"

/// Dates as short phrases that learners read.
namespace Kelvex::GamesFramework::Utils {

enum class Season { Spring, Summer, Autumn, Winter };

class DateTimeExtensions {
public:
    /// "Just now", "3 hours ago", "Yesterday", or a date for what is longer ago than a month.
    static std::string ToTimeSinceStringLocalised(Engine::DateTime value);
};

class DateTimeUtil {
public:
    /// "3 days to go"; once it has passed, the day it closed: "Due: Friday 5th March".
    static std::string PrettyDeadline(Engine::DateTime time, const std::string& verb,
                                      std::optional<Engine::DateTime> referenceNow = {});
    /// In the current language.
    static std::string MonthName(Engine::DateTime time);
};

class SeasonChecker {
public:
    static Season ReturnCurrentSeason();
};

}
