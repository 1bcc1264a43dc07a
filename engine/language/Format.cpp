/*
 * Turns values into text and fits them into the placeholders of a format. Format takes a
 * placeholder apart into index, width and format, asks FormatValue::Text for the value's text and
 * pads it. Text sends numbers that have a format to Number, or whole ones with an X to
 * Hexadecimal; Number handles the letter formats and passes the others to ByPattern. Both round
 * through Digits, which works on decimal text without a sign, so the minus is added afterwards and
 * only if a digit other than zero remains.
 */
#include "engine/language/Format.h"

#include <charconv>
#include <cmath>

#include "engine/text/Utf16.h"

namespace Engine {

namespace {

/// Decimal digits of a value rounded half away from zero, without sign or separators: "12.50".
std::string Digits(double value, int decimals) {
    // The shortest text that reads back is what people see: 0.125 and 2.675 round up.
    char text[400];
    auto [end, error] = std::to_chars(text, text + sizeof text, std::abs(value), std::chars_format::fixed);
    std::string shown(text, end);
    auto point = shown.find('.');
    std::string whole = shown.substr(0, point), part = point == shown.npos ? "" : shown.substr(point + 1);
    // Only the first dropped digit decides: 2.675 to two decimals has '5' there and goes up,
    // 2.6749 has '4' and becomes 2.67.
    bool up = int(part.size()) > decimals && part[decimals] >= '5';
    part.resize(decimals, '0');
    std::string all = whole + part;
    // Carries leftwards through the nines: 9.995 to two decimals starts as "999", turns into "000"
    // with a carry left over, then "1000", and comes out as "10.00".
    for (std::size_t i = all.size(); up && i-- > 0;) {
        up = all[i] == '9';
        all[i] = up ? '0' : char(all[i] + 1);
    }
    if (up) all.insert(0, "1");
    if (!decimals) return all;
    return all.substr(0, all.size() - decimals) + "." + all.substr(all.size() - decimals);
}

std::string Grouped(const std::string& digits) {
    auto point = std::min(digits.find('.'), digits.size());
    std::string grouped = digits;
    // Goes from right to left, so an insertion does not shift the places still to come: "1234567"
    // gets commas at 4 and then at 1. Stopping above 0 keeps a comma off the front of "123".
    for (int at = int(point) - 3; at > 0; at -= 3) grouped.insert(std::size_t(at), ",");
    return grouped;
}

bool AllZero(const std::string& digits) { return digits.find_first_not_of("0.,") == digits.npos; }

/// Patterns of 0 # , . and literal text, such as "0.0", "##,#" or "#.0s".
std::string ByPattern(double value, std::string_view pattern) {
    auto first = pattern.find_first_of("0#."), last = pattern.find_last_of("0#.");
    if (first == pattern.npos) return std::string(pattern);
    auto body = pattern.substr(first, last - first + 1);
    auto point = std::min(body.find('.'), body.size());
    auto before = body.substr(0, point), after = point < body.size() ? body.substr(point + 1) : std::string_view();
    // `decimals` is the most places shown, `least` those that stay even when zero: by "0.0#", 1.25
    // gives "1.25" and 2 gives "2.0".
    int decimals = int(std::count_if(after.begin(), after.end(), [](char c) { return c == '0' || c == '#'; }));
    int least = int(after.rfind('0') == after.npos ? 0 : after.rfind('0') + 1);
    auto firstZero = before.find('0');
    // From the first 0 on, each place must be filled, even a # after it: "#,##0" asks for one
    // digit, "0,000" for four.
    int wholeDigits = firstZero == before.npos
                          ? 0
                          : int(std::count_if(before.begin() + firstZero, before.end(), [](char c) { return c != ','; }));

    std::string digits = Digits(value, decimals);
    bool negative = value < 0 && !AllZero(digits);
    auto dot = std::min(digits.find('.'), digits.size());
    std::string whole = digits.substr(0, dot), part = dot < digits.size() ? digits.substr(dot + 1) : "";
    while (int(part.size()) > least && part.back() == '0') part.pop_back();
    // Drops even a lone zero, so 0.5 by "#.0" is ".5" and 0 by "##,#" is empty; a 0 in the pattern
    // brings it back.
    whole.erase(0, std::min(whole.find_first_not_of('0'), whole.size()));
    while (int(whole.size()) < wholeDigits) whole.insert(0, "0");
    // Follows the filling, so that 7 by "0,000" becomes "0,007".
    if (before.find(',') != before.npos) whole = Grouped(whole);
    return (negative ? "-" : "") + std::string(pattern.substr(0, first)) + whole + (part.empty() ? "" : "." + part) +
           std::string(pattern.substr(last + 1));
}

std::string Number(double value, std::string_view format) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-∞" : "∞";
    char letter = format.empty() ? 0 : format[0];
    int precision = -1;
    // A letter may be followed by two more characters at most, and those must form a number;
    // otherwise the whole text is taken as a pattern.
    bool standard = std::isalpha(static_cast<unsigned char>(letter)) && format.size() <= 3;
    if (standard && format.size() > 1) {
        auto [end, error] = std::from_chars(format.data() + 1, format.data() + format.size(), precision);
        standard = error == std::errc() && end == format.data() + format.size();
    }
    if (!standard) return ByPattern(value, format);
    int decimals = precision < 0 ? 2 : precision;
    auto signedText = [&](const std::string& digits) { return (value < 0 && !AllZero(digits) ? "-" : "") + digits; };
    switch (std::tolower(letter)) {
        case 'n': return signedText(Grouped(Digits(value, decimals)));
        case 'f': return signedText(Digits(value, decimals));
        case 'p': return signedText(Grouped(Digits(value * 100, decimals))) + "%";
        // Here the precision is the least number of digits: -7 with "d3" gives "-007", as the
        // zeros go in before the sign.
        case 'd': {
            auto digits = Digits(value, 0);
            while (int(digits.size()) < precision) digits.insert(0, "0");
            return signedText(digits);
        }
        default: throw FormatError("unknown number format '" + std::string(format) + "'");
    }
}

std::string Hexadecimal(std::int64_t value, std::string_view format) {
    int least = 0;
    std::from_chars(format.data() + 1, format.data() + format.size(), least);
    // Values that fit into 32 bits are shown as 32 bits, so -1 is "ffffffff" and not sixteen
    // digits long.
    bool small = value >= INT32_MIN && value <= INT32_MAX;
    char text[20];
    auto [end, error] = std::to_chars(text, text + sizeof text, small ? std::uint32_t(value) : std::uint64_t(value), 16);
    std::string digits(text, end);
    while (int(digits.size()) < least) digits.insert(0, "0");
    if (format[0] == 'X')
        for (char& c : digits) c = char(std::toupper(c));
    return digits;
}

template <class T>
std::string Shortest(T value) {
    // Number answers NaN and the infinities before it looks at the format, so "n0" has no effect
    // here.
    if (!std::isfinite(value)) return Number(value, "n0");
    char text[64];
    auto [end, error] = std::to_chars(text, text + sizeof text, value);
    return {text, end};
}

}

std::string FormatValue::Text(std::string_view format) const {
    struct Visitor {
        std::string_view format;
        std::string operator()(std::monostate) const { return ""; }
        std::string operator()(bool value) const { return value ? "True" : "False"; }
        std::string operator()(const std::string& text) const { return text; }
        std::string operator()(std::int64_t value) const {
            if (format.empty()) return std::to_string(value);
            if (format[0] == 'X' || format[0] == 'x') return Hexadecimal(value, format);
            return Number(double(value), format);
        }
        std::string operator()(float value) const {
            if (format.empty()) return Shortest(value);
            // As written: 0.1f counts as 0.1.
            return Number(std::strtod(Shortest(value).c_str(), nullptr), format);
        }
        std::string operator()(double value) const { return format.empty() ? Shortest(value) : Number(value, format); }
    };
    return std::visit(Visitor{format}, value);
}

std::string Format(std::string_view format, const std::vector<FormatValue>& arguments) {
    std::string text;
    for (std::size_t at = 0; at < format.size(); ++at) {
        char c = format[at];
        if (c != '{' && c != '}') {
            text += c;
            continue;
        }
        // Pairs are taken before placeholders, so "{{0}}" gives the text "{0}".
        if (at + 1 < format.size() && format[at + 1] == c) {
            text += c;
            ++at;
            continue;
        }
        auto end = format.find('}', at);
        if (c == '}' || end == format.npos) throw FormatError("a brace stands alone in '" + std::string(format) + "'");
        auto inside = format.substr(at + 1, end - at - 1);
        auto colon = std::min(inside.find(':'), inside.size());
        auto head = inside.substr(0, colon);
        unsigned index = 0;
        int width = 0;
        // Being unsigned, the index refuses a minus; the empty head of "{}" is an error too.
        auto [stop, error] = std::from_chars(head.data(), head.data() + head.size(), index);
        bool good = error == std::errc();
        if (good && stop != head.data() + head.size()) {
            auto* from = stop + 1;
            while (from < head.data() + head.size() && *from == ' ') ++from;
            auto [last, wrong] = std::from_chars(from, head.data() + head.size(), width);
            good = *stop == ',' && wrong == std::errc() && last == head.data() + head.size();
        }
        if (!good) throw FormatError("'{" + std::string(inside) + "}' is no placeholder");
        if (index >= arguments.size()) throw FormatError("there is no argument " + std::to_string(index));
        auto shown = arguments[index].Text(colon < inside.size() ? inside.substr(colon + 1) : std::string_view());
        // Counts UTF-16 units rather than bytes, so a Welsh "ŵ" fills one place of the width. A
        // text longer than the width is shown whole.
        int blanks = std::abs(width) - int(ToUtf16(shown).size());
        std::string pad(std::size_t(std::max(blanks, 0)), ' ');
        // A negative width puts the blanks behind: 7 in "{0,-3}|" gives "7  |".
        text += width < 0 ? shown + pad : pad + shown;
        at = end;
    }
    return text;
}

}
