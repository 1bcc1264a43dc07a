#pragma once
#include <optional>
#include <string>

#include "engine/describe/Type.h"
#include "online/records/AccountRecords.h"

/// The records of usage events and error reports.
namespace Common {

/// What the learner is doing; one shared object that every payload carries.
struct MetricsContext {
    int rank = 0, opponents = 0;
    std::optional<std::string> game, subject;
    /// "single", "class", "world" or "computer"
    std::optional<std::string> scope;
    std::optional<std::string> activity;
    bool multiplayer = false;
    std::optional<std::string> phase, curriculum_ref;
    /// Of the first attempts, in per cent; -1 before the first answer.
    float accuracy = 0;
    DESCRIBE(MetricsContext, (), rank, opponents, game, subject, scope, activity, multiplayer, phase, curriculum_ref,
             accuracy)
};

/// Who, where and in which game. Callers derive their own payloads from it.
struct MetricsPayload {
    std::optional<std::string> platform;
    int version_number = 0;
    std::optional<std::string> version_name, device_os, api_version;
    int user_id = 0;
    std::optional<std::string> user_type;
    std::optional<::Synchronisation::Requests::Features> user_features;
    std::optional<std::string> game, game_token, subject, game_service_url;
    std::optional<MetricsContext> context;
    std::optional<std::string> scene;

    virtual ~MetricsPayload() = default;
    /// As it is sent, empty values included.
    std::string ToJson() const;
    DESCRIBE(MetricsPayload, (), platform, version_number, version_name, device_os, api_version, user_id, user_type,
             user_features, game, game_token, subject, game_service_url, context, scene)
};

struct ErrorMetricPayload : MetricsPayload {
    std::string error;
    /// The short code that the error screens show.
    std::string error_code;
    DESCRIBE(ErrorMetricPayload, (MetricsPayload), error, error_code)
};

/// A categorised event.
struct MetricsEventAWS {
    /// The screen or feature.
    std::string category;
    int version = 0;
    std::string aws_event_type;
    std::shared_ptr<MetricsPayload> data;
};

struct MetricsPacketAWS {
    MetricsEventAWS aws_event;
    std::string ToJson() const;
};

/// An error record.
struct MetricsEventSentry {
    std::string source, tag;
    std::shared_ptr<MetricsPayload> extra;
    std::string ToJson() const;
};

}
