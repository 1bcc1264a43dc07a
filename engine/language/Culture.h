#pragma once
#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

namespace Engine {

/// How dates, letters and order go in a language.
///
///     Culture::Current().MonthName(day)       // "March", in Welsh "Mawrth"
///     Culture::EqualIgnoringCase("cy", code)
class Culture {
public:
    /// That of the app's language.
    static const Culture& Current();
    /// That of a code such as "en-US"; British English for one that nobody knows.
    static const Culture& Of(std::string_view code);
    explicit Culture(std::string code) : _code(std::move(code)) {}

    std::string MonthName(DateTime time) const;
    /// Without the year: "5 March", "March 5".
    std::string MonthAndDay(DateTime time) const;
    /// In digits: "05/03/2026".
    std::string ShortDate(DateTime time) const;
    /// By an ICU pattern such as "d MMMM yyyy".
    std::string Date(DateTime time, std::string_view pattern) const;
    /// Below 0 when `a` comes before `b` in a list for people.
    int Compare(std::string_view a, std::string_view b) const;
    std::string Upper(std::string_view text) const;
    std::string Lower(std::string_view text) const;

    /// The same in every language.
    static bool EqualIgnoringCase(std::string_view a, std::string_view b);

private:
    std::string _code;
};

}
