/*
 * Connects the outlets of core/ to metrics and the user when the program starts, so that core/
 * need not include anything from server/. Errors go straight to Metrics, while a format exception
 * is first copied into a payload that can be written as an event.
 */
#include "core/outlets/Outlets.h"
#include "server/metrics/Metrics.h"
#include "server/user/User.h"

// What core/ reports and asks goes through here to the learning server and the signed-in user.
namespace Common {

namespace {

struct FormatExceptionPayload : MetricsPayload {
    std::optional<std::string> localization_key;
    std::string format_string;
    Engine::Json supplied_args;
    DESCRIBE(FormatExceptionPayload, (MetricsPayload), localization_key, format_string, supplied_args)
};
REGISTER_TYPE(FormatExceptionPayload)

void RecordFormatException(const Kelvex::Core::Outlets::FormatException& exception) {
    auto payload = std::make_shared<FormatExceptionPayload>();
    payload->localization_key = exception.localization_key;
    payload->format_string = exception.format_string;
    payload->supplied_args = exception.supplied_args;
    payload->version_number = exception.version_number;
    payload->version_name = exception.version_name;
    Metrics::RecordEventSentry("FormatException", payload, false);
}

// Asks for the user at each call, so a new sign-in takes effect at once. Empty when nobody is
// signed in.
std::optional<std::string> UserLocale() {
    auto user = User::Current();
    return user ? std::optional(user->Locale.LocaleString()) : std::nullopt;
}

// Set during static initialisation, whose order between source files is not fixed.
[[maybe_unused]] const bool plugged = [] {
    Kelvex::Core::Outlets::RecordError = &Metrics::RecordError;
    Kelvex::Core::Outlets::RecordFormatException = &RecordFormatException;
    Kelvex::Core::Outlets::UserLocale = &UserLocale;
    return true;
}();

}

}
