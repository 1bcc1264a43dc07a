#pragma once
#include <optional>
#include <string>

#include "engine/describe/Kind.h"

/// What core/ asks of the folders above it, which it never includes. Each plugs in once, at start:
///
///     const bool plugged = (Kelvex::Core::Outlets::RecordError = &Metrics::RecordError, true);
///
/// An outlet that nobody has plugged into does nothing.
namespace Kelvex::Core::Outlets {

/// An error that was shown to the learner; sent as a report.
inline void (*RecordError)(const std::string& error) = nullptr;

/// A usage event without further data.
inline void (*RecordEvent)(const std::string& eventName) = nullptr;

/// A translated text that could not be filled in.
struct FormatException {
    /// The term of the text, when it has one.
    std::optional<std::string> localization_key;
    std::string format_string;
    Engine::Json supplied_args;
    int version_number = 0;
    std::string version_name;
};
/// Sends it as the error record "FormatException". May throw.
inline void (*RecordFormatException)(const FormatException& exception) = nullptr;

/// Whether the device is a Chromebook.
inline bool (*IsChromebook)() = nullptr;

/// The locale of whoever is signed in, such as "en-GB"; none when nobody is.
inline std::optional<std::string> (*UserLocale)() = nullptr;

}
