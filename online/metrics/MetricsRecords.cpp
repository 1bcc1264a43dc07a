/*
 * Turns the records into the JSON text that is sent. Write finds the description of a payload's
 * real class, so that fields added by derived payloads are included, and Text makes one line of
 * the result. A payload by itself is written in full, inside a packet or error record in the lean
 * form.
 */
#include "online/metrics/MetricsRecords.h"

#include "engine/log/Log.h"

namespace Common {

namespace {

/// The payload with the fields of whatever class it really is.
Engine::Json Write(const MetricsPayload& payload, const Engine::Writer& writer) {
    // The cast to void gives the address of the whole object, which is what the description of the
    // real class expects.
    if (auto* type = Engine::Type::Of(typeid(payload))) return type->Write(dynamic_cast<const void*>(&payload), writer);
    Engine::Log::Fault(std::string("A usage record is sent without its own fields: REGISTER_TYPE is missing for ") +
                       typeid(payload).name());
    return Engine::KindOf<MetricsPayload>().Write(&payload, writer);
}

constexpr Engine::Writer lean{.nulls = false, .defaults = false};

std::string Text(const Engine::Json& json) {
    // Bytes that aren't valid UTF-8 are replaced; by default dump would throw on them.
    return json.dump(-1, ' ', false, Engine::Json::error_handler_t::replace);
}

}

std::string MetricsPayload::ToJson() const { return Text(Write(*this, {})); }

std::string MetricsPacketAWS::ToJson() const {
    Engine::Json event = {{"category", aws_event.category}};
    // Version 0 means none and is left out.
    if (aws_event.version) event["version"] = aws_event.version;
    event["event"] = aws_event.aws_event_type;
    if (aws_event.data) event["data"] = Write(*aws_event.data, lean);
    return Text({{"event", event}});
}

std::string MetricsEventSentry::ToJson() const {
    Engine::Json record = {{"source", source}, {"tag", tag}};
    if (extra) record["extra"] = Write(*extra, lean);
    return Text(record);
}

REGISTER_TYPE(MetricsContext)
REGISTER_TYPE(MetricsPayload)
REGISTER_TYPE(ErrorMetricPayload)

}
