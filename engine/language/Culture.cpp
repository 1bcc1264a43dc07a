/*
 * Formats dates, compares texts and changes case by the rules of a language, using ICU.
 * Culture::Of keeps one Culture for each code asked for, and the methods that depend on the
 * language build an ICU locale from its code on every call. MonthName, MonthAndDay and ShortDate
 * only choose a pattern and leave the rest to Date.
 */
#include "engine/language/Culture.h"

#include <unicode/coll.h>
#include <unicode/dtptngen.h>
#include <unicode/locid.h>
#include <unicode/smpdtfmt.h>
#include <unicode/unistr.h>

#include <map>

#include "engine/language/Language.h"

namespace Engine {

namespace {

icu::UnicodeString ToIcu(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), std::int32_t(text.size())));
}
std::string FromIcu(const icu::UnicodeString& text) {
    std::string utf8;
    return text.toUTF8String(utf8);
}
icu::Locale LocaleOf(const std::string& code) { return icu::Locale::createCanonical(code.c_str()); }

}

const Culture& Culture::Current() { return Of(Language::Now().Current()); }

const Culture& Culture::Of(std::string_view code) {
    static std::map<std::string, Culture, std::less<>> known;
    auto found = known.find(code);
    if (found != known.end()) return found->second;
    bool exists = !code.empty() && LocaleOf(std::string(code)).getISO3Language()[0] != 0;
    // An unknown code is stored under its own name with British English, so the check runs once
    // for it. The references given out stay valid because a std::map does not move its entries.
    return known.emplace(code, Culture(exists ? std::string(code) : "en-GB")).first->second;
}

std::string Culture::Date(DateTime time, std::string_view pattern) const {
    UErrorCode status = U_ZERO_ERROR;
    icu::SimpleDateFormat format(ToIcu(pattern), LocaleOf(_code), status);
    if (U_FAILURE(status)) return "";
    // The format takes ownership of its zone, so it gets a copy of ICU's shared GMT.
    format.adoptTimeZone(icu::TimeZone::getGMT()->clone());
    // Milliseconds since 1970; the time is shown as it stands, whatever its zone.
    double since1970 = double(time.ticks / 10000) - 62135596800000.0;
    icu::UnicodeString text;
    return FromIcu(format.format(since1970, text));
}

// LLLL is the name standing alone; some languages inflect it within a date, which is MMMM.
std::string Culture::MonthName(DateTime time) const { return Date(time, "LLLL"); }

std::string Culture::MonthAndDay(DateTime time) const {
    return Date(time, LocaleOf(_code) == icu::Locale::getUS() ? "MMMM d" : "d MMMM");
}

std::string Culture::ShortDate(DateTime time) const {
    return Date(time, LocaleOf(_code) == icu::Locale::getUS() ? "MM/dd/yyyy" : "dd/MM/yyyy");
}

int Culture::Compare(std::string_view a, std::string_view b) const {
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> collator(icu::Collator::createInstance(LocaleOf(_code), status));
    return U_FAILURE(status) ? a.compare(b) : int(collator->compare(ToIcu(a), ToIcu(b)));
}

std::string Culture::Upper(std::string_view text) const { return FromIcu(ToIcu(text).toUpper(LocaleOf(_code))); }
std::string Culture::Lower(std::string_view text) const { return FromIcu(ToIcu(text).toLower(LocaleOf(_code))); }

// Full case folding can match texts of different length, such as "ß" and "ss".
bool Culture::EqualIgnoringCase(std::string_view a, std::string_view b) {
    return ToIcu(a).caseCompare(ToIcu(b), U_FOLD_CASE_DEFAULT) == 0;
}

}
