#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/language/Format.h"
#include "engine/language/Language.h"

/// Fills the placeholders of translated texts without ever failing. A text that asks for more than it is
/// given, or has a broken brace, is reported to the server and repaired as far as possible.
///
///     label = SafeString::Format(ScriptLocalization::Errors::ErrorCode_Format(), code);
namespace Utils::SafeString {
using Engine::FormatValue;

/// The key is the term whose translation the format is, for the report.
std::string FormatWithoutValidation(const std::string& format, const std::optional<std::string>& key,
                                    std::vector<FormatValue> args);
/// Also warns when there are fewer arguments than the format asks for.
std::string FormatWithValidation(const std::string& format, const std::optional<std::string>& key,
                                 std::vector<FormatValue> args);
/// 1 + the highest placeholder number, or 0 without placeholders.
int CountPlaceholders(const std::string& format);

template <class... A>
std::string Format(const std::string& format, const A&... args) {
    return FormatWithoutValidation(format, std::nullopt, {FormatValue(args)...});
}
template <class... A>
std::string Format(const Engine::LocalisedText& message, const A&... args) {
    return FormatWithoutValidation(message.Text(), message.term, {FormatValue(args)...});
}

template <class... A>
std::string Format(const Kelvex::Localization::LocalizedMessage& message, const A&... args) {
    return FormatWithoutValidation(message.DisplayMessage(), message.localizedMessage, {FormatValue(args)...});
}

}
