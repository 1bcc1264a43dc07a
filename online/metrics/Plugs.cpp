// What core/ asks of the learning server's side.
#include "core/outlets/Outlets.h"
#include "online/metrics/Metrics.h"
#include "online/user/User.h"

namespace Common {

namespace {

/// The report of a translated text that could not be filled in.
struct FormatExceptionPayload : MetricsPayload {
    std::optional<std::string> localization_key;
    std::string format_string;
    Engine::Json supplied_args;
    DESCRIBE(FormatExceptionPayload, (MetricsPayload), localization_key, format_string, supplied_args)
};
// Write finds the three fields above through this registration; without it only those of
// MetricsPayload would be sent.
REGISTER_TYPE(FormatExceptionPayload)

void RecordFormatException(const Kelvex::Core::Outlets::FormatException& exception) {
    auto payload = std::make_shared<FormatExceptionPayload>();
    payload->localization_key = exception.localization_key;
    payload->format_string = exception.format_string;
    payload->supplied_args = exception.supplied_args;
    payload->version_number = exception.version_number;
    payload->version_name = exception.version_name;
    // With false, Fill is skipped, so the version number and name remain those the exception came
    // with.
    Metrics::RecordEventSentry("FormatException", payload, false);
}

std::optional<std::string> UserLocale() {
    auto user = User::Current();
    if (!user) return {};
    return user->Locale.LocaleString();
}

// RecordEventNR takes a second parameter, and its default value is lost through a function
// pointer, hence this wrapper.
void RecordEvent(const std::string& eventName) { Metrics::RecordEventNR(eventName); }

// The outlets are connected by initialising this constant, so no other code has to call anything
// here.
[[maybe_unused]] const bool plugged = [] {
    Kelvex::Core::Outlets::RecordEvent = &RecordEvent;
    Kelvex::Core::Outlets::RecordError = &Metrics::RecordError;
    Kelvex::Core::Outlets::RecordFormatException = &RecordFormatException;
    Kelvex::Core::Outlets::UserLocale = &UserLocale;
    return true;
}();

}

}
