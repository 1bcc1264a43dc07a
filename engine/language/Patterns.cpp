/*
 * Runs regular expressions with ICU over UTF-8 text. A Pattern compiles its expression once and
 * shares the result with the matches it finds. Finding, listing and replacing all go through one
 * loop, which hands each match to a callback that says whether to go on.
 */
#include "engine/language/Patterns.h"

#include <unicode/regex.h>

#include <stdexcept>

namespace Engine {

class CompiledPattern {
public:
    std::unique_ptr<icu::RegexPattern> pattern;

    /// Calls `visit` with each match from a position on, until it returns false.
    template <class Visit>
    void Each(const std::shared_ptr<const CompiledPattern>& self, std::string_view text, std::size_t from,
              const Visit& visit) const {
        UErrorCode error = U_ZERO_ERROR;
        // A default string_view has a null pointer; an empty string stands in for it.
        UText* opened = utext_openUTF8(nullptr, text.data() ? text.data() : "", std::int64_t(text.size()), &error);
        std::unique_ptr<UText, decltype(&utext_close)> units(opened, &utext_close);
        // The matcher holds the state of one search and reads through `units`, so it is declared
        // later and destroyed first.
        std::unique_ptr<icu::RegexMatcher> matcher(pattern->matcher(error));
        if (U_FAILURE(error)) throw std::runtime_error(u_errorName(error));
        matcher->reset(units.get());
        if (from > text.size()) return;
        for (bool found = matcher->find(std::int64_t(from), error); found && U_SUCCESS(error);
             found = matcher->find(error)) {
            PatternMatch match;
            // Keeps the compiled pattern alive, so group names can be looked up even after the
            // Pattern is gone.
            match.pattern = self;
            match.start = std::size_t(matcher->start64(error));
            match.end = std::size_t(matcher->end64(error));
            for (int i = 0; i <= matcher->groupCount(); ++i) {
                auto start = matcher->start64(i, error), end = matcher->end64(i, error);
                // ICU gives -1 as the start of a group that took no part. The others are copied,
                // so a match outlives the text.
                match.groups.emplace_back(start < 0 ? "" : text.substr(std::size_t(start), std::size_t(end - start)));
            }
            if (!visit(match)) break;
        }
    }
};

const std::string& PatternMatch::operator[](const char* name) const {
    UErrorCode error = U_ZERO_ERROR;
    int number = pattern->pattern->groupNumberFromName(name, -1, error);
    if (U_FAILURE(error)) throw std::out_of_range("no group " + std::string(name));
    return (*this)[number];
}

Pattern::Pattern(std::string_view expression) {
    UErrorCode error = U_ZERO_ERROR;
    UParseError place;
    auto compiled = std::make_shared<CompiledPattern>();
    auto text = icu::UnicodeString::fromUTF8({expression.data(), int(expression.size())});
    compiled->pattern.reset(icu::RegexPattern::compile(text, 0, place, error));
    if (U_FAILURE(error)) throw std::invalid_argument("not a pattern: " + std::string(expression));
    _compiled = std::move(compiled);
}

std::optional<PatternMatch> Pattern::Find(std::string_view text, std::size_t from) const {
    std::optional<PatternMatch> first;
    // The comma keeps the match and then yields false, which stops the search at the first one.
    _compiled->Each(_compiled, text, from, [&](PatternMatch& match) { return first = std::move(match), false; });
    return first;
}

std::vector<PatternMatch> Pattern::FindAll(std::string_view text) const {
    std::vector<PatternMatch> all;
    _compiled->Each(_compiled, text, 0, [&](PatternMatch& match) { return all.push_back(std::move(match)), true; });
    return all;
}

std::string Pattern::Replace(std::string_view text,
                             const std::function<std::string(const PatternMatch&)>& with) const {
    std::string result;
    std::size_t done = 0;
    _compiled->Each(_compiled, text, 0, [&](PatternMatch& match) {
        // `done` is where the last match ended. Replacing the digit in "a1b" by "x" adds "a", then
        // "x", and the "b" after the loop.
        result += text.substr(done, match.start - done);
        result += with(match);
        done = match.end;
        return true;
    });
    return result += text.substr(done);
}

}
