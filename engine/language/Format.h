#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Engine {

/// A format with a stray brace or too few arguments.
class FormatError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// What a placeholder can show: nothing, a truth value, a number or a text.
class FormatValue {
public:
    FormatValue() = default;
    FormatValue(std::nullptr_t) {}
    FormatValue(bool value) : value(value) {}
    FormatValue(int value) : value(std::int64_t(value)) {}
    FormatValue(std::int64_t value) : value(value) {}
    FormatValue(float value) : value(value) {}
    FormatValue(double value) : value(value) {}
    FormatValue(const char* value) : value(std::string(value)) {}
    FormatValue(std::string value) : value(std::move(value)) {}

    bool IsNone() const { return value.index() == 0; }
    /// "n0", "F2", "P", "X8" or a pattern such as "0.0" or "##,#"; without a format the shortest form that reads
    /// back. Numbers follow the current language's separators.
    std::string Text(std::string_view format = {}) const;

    std::variant<std::monostate, bool, std::int64_t, float, double, std::string> value;
};

/// Fills "{0}", "{1,8}" and "{2:n0}"; "{{" and "}}" are braces.
///
///     Format("{0} of {1}", {answered, total})
std::string Format(std::string_view format, const std::vector<FormatValue>& arguments);

}
