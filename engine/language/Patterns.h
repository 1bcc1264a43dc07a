#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// What a pattern found. Positions count bytes of the searched text.
struct PatternMatch {
    std::size_t start = 0, end = 0;
    /// The whole match, then its groups; "" for one that took no part.
    std::vector<std::string> groups;

    const std::string& Text() const { return groups[0]; }
    const std::string& operator[](int group) const { return groups.at(std::size_t(group)); }
    /// A named group: (?<year>\d+).
    const std::string& operator[](const char* name) const;

    std::shared_ptr<const class CompiledPattern> pattern;
};

/// A regular expression over texts in any language. "(?s)" at its start lets the dot match line breaks too, "(?i)"
/// ignores case. Compile it once:
///
///     static const Pattern address(R"(\A[^@\s]+@[^@\s]+\z)");
///     if (!address.IsIn(text)) Complain();
class Pattern {
public:
    /// Throws std::invalid_argument when it is none.
    explicit Pattern(std::string_view expression);

    bool IsIn(std::string_view text) const { return Find(text).has_value(); }
    /// The first match at or after a position.
    std::optional<PatternMatch> Find(std::string_view text, std::size_t from = 0) const;
    std::vector<PatternMatch> FindAll(std::string_view text) const;
    /// Puts something else in the place of each match.
    std::string Replace(std::string_view text, const std::function<std::string(const PatternMatch&)>& with) const;

private:
    std::shared_ptr<const CompiledPattern> _compiled;
};

}
