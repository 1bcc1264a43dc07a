// What the app asks for before anybody signs in, and the usage metrics.
#include "core/build/BuildData.h"
#include "online/api/Calls.h"
#include "online/config/ClientConfiguration.h"
#include "online/config/Deployment.h"
#include "online/metrics/MetricsRecords.h"
#include "online/records/AccountRecords.h"
#include "online/user/User.h"

namespace Synchronisation {

using namespace Calls;

namespace {

constexpr const char* FEATURE_FLAGS_URL = "/api/feature_flags/";

std::string LocalizationUrl(const std::string& file) {
    // The texts come from the deployment's own address, not from the site's. On a test site the
    // newest name is therefore found under /zentu/test/latest_csv_filename.
    return Kelvex::Deployment::Current().localisationUrl + "/zentu/" + WebAPI::GetLocalizationEnvironment() + "/" + file;
}

void PostMetric(const std::string& url, const std::string& body) {
    // No callbacks are passed, so whoever reports a metric does not hear whether it arrived.
    NetworkingUtil::Post(url, body, WebAPI::GetAuthenticationHeadersWithXsrf());
}

}

void WebAPI::GetClientConfiguration(On<ClientConfiguration> onSuccess, OnError onError) {
    // The headers are empty because this is asked before there is a sign-in to prove.
    NetworkingUtil::Get(Url("/api/client_configuration"), onSuccess, ThenCheck(onError), {});
}

void WebAPI::VerifyLocation(const std::string& eventName, OnText onSuccess, OnError onError) {
    // Only an exact match counts: any other store name, an empty one included, is reported as
    // "android".
    bool amazon = Kelvex::BuildData::Current().IapStore == "AmazonAppStore";
    auto url = Kelvex::Deployment::Current().AccessCheckUrl(GlobalConfiguration::Now().BaseDomain) +
               "/verify?platform=" + (amazon ? "amazon" : "android") + "&event=" + eventName;
    // The user is optional here, which is why CurrentUserId, which throws without one, is not
    // used. An id of 0 or below is left out as well.
    if (auto user = Common::User::Current(); user && user->Id > 0) url += "&user_id=" + std::to_string(user->Id);
    NetworkingUtil::Get(url, onSuccess, ThenCheck(onError), GetAuthenticationHeaders());
}

void WebAPI::GetFeatureFlag(const std::string& name, On<Kelvex::Core::FeatureFlagResponse> onSuccess,
                            OnErrorDetailed onError) {
    // Sent without authentication headers, and onError is passed on without the standard check, so
    // flags can be read while nobody is signed in.
    NetworkingUtilDetailed::Get(Url(FEATURE_FLAGS_URL, name), onSuccess, onError, {});
}

// The newest texts

std::string WebAPI::GetLocalizationEnvironment() {
    return GlobalConfiguration::Now().IsTestUrl() ? "test" : "production";
}

void WebAPI::GetLocalizationCSVFileName(OnText onSuccess, OnErrorDetailed onError) {
    NetworkingUtilDetailed::Get(LocalizationUrl("latest_csv_filename"), onSuccess, onError, {});
}

void WebAPI::GetLocalizationCSVUsingFileName(const std::string& fileName, OnCsv onSuccess, OnErrorDetailed onError) {
    // The name is copied into the lambda and handed on with the text, so the caller can store both
    // and pass the name back later as `cachedFileName`.
    NetworkingUtilDetailed::Get(
        LocalizationUrl(fileName), OnText([onSuccess, fileName](auto& csv) { onSuccess(csv, fileName); }), onError, {});
}

void WebAPI::GetLocalizationCSV(const std::optional<std::string>& cachedFileName, OnCsv onSuccess,
                                OnErrorDetailed onError) {
    // Works in two steps: first the name of the newest file, then the file itself if it is needed.
    // Both steps report to the same onError.
    GetLocalizationCSVFileName(
        [=](const std::string& newest) {
            // The name becomes part of an address, so it is checked first: an empty answer, a web
            // page starting with <, or a name with a slash, space or line break counts as
            // unreadable. Next, a name equal to the cached one ends in onError with code -1, which
            // means nothing new rather than a failure. Without a cached name the comparison is
            // false and the file is fetched.
            if (newest.empty() || newest.find_first_of("<>/ \n") != newest.npos)
                Networking::ReportUnreadable(onError, newest);
            else if (newest == cachedFileName)
                onError(-1, "Latest file name already in use", "");
            else
                GetLocalizationCSVUsingFileName(newest, onSuccess, onError);
        },
        onError);
}

// Metrics

void WebAPI::PostEventMetricNR(const std::string& eventName, const Common::MetricsPayload& payload, bool permanent) {
    // A permanent metric gets one more path segment: "start" goes to
    // /api/event_metrics/permanent/start instead of /api/event_metrics/start.
    PostMetric(Url("/api/event_metrics/", permanent ? "permanent/" : "", eventName), payload.ToJson());
}

void WebAPI::PostEventMetricAWS(const Common::MetricsPacketAWS& packet) {
    PostMetric(Url("/api/event_logging"), packet.ToJson());
}

void WebAPI::PostEventMetricSentry(const Common::MetricsEventSentry& packet) {
    // Errors have an address of their own but otherwise go out like the other metrics, with no
    // word back to the caller.
    PostMetric(Url("/api/error"), packet.ToJson());
}

}
