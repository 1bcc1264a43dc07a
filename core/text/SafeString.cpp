/*
 * Formats text so that a broken format or too few arguments still give the caller a string.
 * FormatWithValidation only adds a warning about missing arguments and passes on to
 * FormatWithoutValidation. That tries the format as given; on a FormatError it reports the case,
 * fills up the arguments and tries once more. If this fails too, the format itself comes back
 * unchanged.
 */
#include "core/text/SafeString.h"

#include <charconv>

#include "core/build/BuildData.h"
#include "core/outlets/Outlets.h"
#include "engine/log/Log.h"

namespace Utils::SafeString {
using namespace Engine;

namespace {

void Report(const std::string& format, const std::optional<std::string>& key, const std::vector<FormatValue>& args) {
    // Without a receiver nothing is gathered. Errors further down are only logged, so that a
    // failed report does not keep the caller from its repair.
    if (!Kelvex::Core::Outlets::RecordFormatException) return;
    try {
        Json supplied = Json::array();
        for (auto& arg : args)
            std::visit([&](auto& value) {
                if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::monostate>)
                    supplied.push_back(nullptr);
                else
                    supplied.push_back(value);
            }, arg.value);
        auto build = Kelvex::BuildData::Instance();
        Kelvex::Core::Outlets::RecordFormatException({key, format, std::move(supplied), build ? build->VersionNumber : 0,
                                                      build ? build->VersionName : ""});
    } catch (const std::exception& error) {
        Log::Warning(std::string("Failed to send FormatException metric: ") + error.what());
    }
}

}

// Gives the highest number plus one, not how many placeholders there are, since arguments are
// found by number: "{0} {2}" gives 3, "{1} {1}" gives 2.
int CountPlaceholders(const std::string& format) {
    int count = 0;
    for (auto at = format.find('{'); at != format.npos; at = format.find('{', at + 1)) {
        int number = 0;
        auto* begin = format.data() + at + 1;
        auto* end = format.data() + format.size();
        // The cast matters: isdigit is undefined for negative values, which bytes above 127 can be
        // as plain char.
        if (begin == end || !std::isdigit(static_cast<unsigned char>(*begin))) continue;
        auto read = std::from_chars(begin, end, number);
        auto close = format.find('}', read.ptr - format.data());
        // No closing brace from here on means that no later placeholder can be closed either.
        if (close == format.npos) break;
        // Numbers too big for an int are passed over, and so is the largest int, where number + 1
        // would overflow.
        if (read.ec == std::errc() && number < std::numeric_limits<int>::max()) count = std::max(count, number + 1);
        at = close;
    }
    return count;
}

std::string FormatWithoutValidation(const std::string& format, const std::optional<std::string>& key,
                                    std::vector<FormatValue> args) {
    if (format.empty()) return "";
    try {
        return Engine::Format(format, args);
    } catch (const FormatError&) {
        // Comes before the arguments are filled up, so that the report holds just what the caller
        // supplied.
        Report(format, key, args);
    } catch (const std::exception& error) {
        Log::Error(std::string("SafeString.Format unexpected failure: ") + error.what() + "\nFormat: " + format);
        // Other errors are not about the format, so there is no second try.
        return format;
    }
    try {
        // A number that no text needs would only eat memory: such a format stays as it is.
        auto wanted = std::size_t(CountPlaceholders(format));
        // Thrown inside the try, so it ends in the catch below, which logs it and returns the
        // format.
        if (wanted > 1000) throw FormatError("placeholder number out of range");
        // For "{0} {2}" with one argument, wanted is 3 and the list grows to 4, with default
        // values for the missing ones.
        if (wanted >= args.size()) args.resize(wanted + 1);
        return Engine::Format(format, args);
    } catch (const std::exception& error) {
        Log::Error(std::string("SafeString.Format failed after repair: ") + error.what() + "\nFormat: " + format);
        return format;
    }
}

std::string FormatWithValidation(const std::string& format, const std::optional<std::string>& key,
                                 std::vector<FormatValue> args) {
    if (format.empty()) return "";
    // Only too few arguments are worth a warning; spare ones pass silently.
    if (int wanted = CountPlaceholders(format); int(args.size()) < wanted)
        Log::Warning(Engine::Format("SafeString.Format: Format string expects {0} args but only {1} were supplied.\n",
                                    {wanted, int(args.size())}) + "Format: " + format);
    return FormatWithoutValidation(format, key, std::move(args));
}

}
