/*
 * Completes usage records with what is known about app, user and game, and hands them to the web
 * API by three routes. Fill does the completing: always for RecordEventNR, and on request for the
 * other two. It works on the payload that the caller shares, so the caller's object changes too.
 * Errors take the first route, but pass a time limit before.
 */
#include "online/metrics/Metrics.h"

#include <limits>

#include "core/build/BuildData.h"
#include "core/collections/EnumUtil.h"
#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/random/StringHash.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "online/api/WebAPI.h"
#include "online/records/Activity.h"
#include "online/records/IGameSession.h"
#include "online/user/User.h"

namespace Common {

using ::Synchronisation::WebAPI;

namespace {

constexpr double secondsBetweenErrors = 10;

struct State {
    MetricsContext context;
    // So far in the past that the first error is reported even at second 0.
    double lastTriggerTime = std::numeric_limits<float>::lowest();
};
Engine::ProcessWide<State> state;

void Fill(MetricsPayload& payload) {
    auto activity = Activities::Activity::Current();
    // Written on each call, as an empty text if need be, or the id of an activity that has ended
    // would stay in the shared context.
    state->context.activity = activity ? activity->id : "";
    // This is a copy, so later changes to the shared context don't reach a payload already filled.
    payload.context = state->context;
    payload.scene = Engine::Scenes::ActiveName();

    auto user = User::Current();
    // Nobody signed in is told by -1, as 0 is the field's initial value.
    payload.user_id = user ? user->Id : -1;
    payload.user_type = Metrics::UserKind();
    payload.user_features = user ? user->Features : std::nullopt;

    auto& build = Kelvex::BuildData::Current();
    payload.platform = Engine::Device::Now().PlatformName();
    payload.version_number = build.VersionNumber;
    payload.version_name = build.VersionName;
    payload.device_os = Engine::Device::Now().SystemDescription();
    payload.api_version = WebAPI::API_VERSION;

    // Without a session these four fields keep what the caller put in; the fields above are
    // overwritten in any case.
    if (auto session = Engine::World::Now().Find<Kelvex::GamesFramework::IGameSession>()) {
        payload.game = session->GameId();
        payload.game_token = session->GameToken();
        payload.subject = Kelvex::GamesFramework::Manager::WireText(session->GameSubject());
        payload.game_service_url = session->GameServiceUrl();
    }
}

}

MetricsContext& Metrics::Context() { return state->context; }

std::string Metrics::UserKind() {
    auto user = User::Current();
    return user ? Kelvex::GamesFramework::Utils::EnumUtil::NameOf(user->UserType) : "NOT LOGGED IN";
}

void Metrics::RecordEventNR(const std::string& eventName, std::shared_ptr<MetricsPayload> payload) {
    if (!payload) payload = std::make_shared<MetricsPayload>();
    Fill(*payload);
    WebAPI::PostEventMetricNR(eventName, *payload, true);
    Engine::Log::Info("[Metrics]: Recording event [" + eventName + "] with payload:\n$" + payload->ToJson());
}

void Metrics::RecordEventAWS(MetricsPacketAWS packet, bool populateData) {
    auto& data = packet.aws_event.data;
    // When populateData is false, data may stay null, and the packet is then written without it.
    if (populateData && !data) data = std::make_shared<MetricsPayload>();
    if (populateData) Fill(*data);
    WebAPI::PostEventMetricAWS(packet);
    Engine::Log::Info("[Metrics]: Recording AWS event [" + packet.aws_event.aws_event_type + "] with payload:\n$" +
                      packet.ToJson());
}

void Metrics::RecordEventSentry(const std::string& eventName, std::shared_ptr<MetricsPayload> extra,
                                bool populateData) {
    MetricsEventSentry record{"Zentu", eventName, extra ? extra : std::make_shared<MetricsPayload>()};
    if (populateData) Fill(*record.extra);
    WebAPI::PostEventMetricSentry(record);
}

void Metrics::RecordError(const std::string& error) {
    Engine::Log::Error("[Error]: " + error);
    // The limit counts for all errors together, whatever their text. After a report at 100 s, one
    // at 110 s is only logged and one at 110.5 s is sent; the logged one doesn't prolong the
    // pause.
    if (Engine::Time::Seconds() - state->lastTriggerTime <= secondsBetweenErrors) return;
    auto payload = std::make_shared<ErrorMetricPayload>();
    payload->error = error;
    // The hash as eight hexadecimal digits, padded with zeros: 0x1A2B becomes "00001A2B". The same
    // text gives the same code.
    payload->error_code = Engine::Format("{0:X8}", {Engine::StringHash(error)});
    RecordEventNR("Error", payload);
    state->lastTriggerTime = Engine::Time::Seconds();
}

}
