#pragma once
#include <memory>
#include <string>

#include "online/metrics/MetricsRecords.h"

namespace Common {

/// Usage events and error reports for the learning server. Sending never waits and never reports back: a record
/// that fails to arrive is lost.
///
///     Metrics::RecordEventNR("Credentials saved to device");
class Metrics {
public:
    /// What all payloads share; others write into it as the learner moves through the app.
    static MetricsContext& Context();
    /// What kind of user is signed in, as payloads tell it: "Student".
    static std::string UserKind();

    static void RecordEventNR(const std::string& eventName, std::shared_ptr<MetricsPayload> payload = nullptr);
    static void RecordEventAWS(MetricsPacketAWS packet, bool populateData);
    static void RecordEventSentry(const std::string& eventName, std::shared_ptr<MetricsPayload> extra,
                                  bool populateData);
    /// Logs the error, and reports it unless another was reported in the last 10 seconds of game time.
    static void RecordError(const std::string& error);
};

}
