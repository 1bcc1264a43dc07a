/*
 * Decides whether a person is old enough to sign up, by asking the app store for an age range.
 * OnSignUp calls VerifyAge, which has GetUserAgeData ask the store and start a timer; whichever
 * comes first, answer or timeout, takes the single stored callback and runs it. VerifyAge then
 * grants or denies access, logs the result and may record a metrics event. A denied sign-up shows
 * a popup whose button signs the person out.
 */
#include "online/device/age/AgeVerificationManager.h"

#include "core/build/BuildData.h"
#include "core/tasks/PersistentTaskRunner.h"
#include "engine/device/Device.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "online/config/GlobalConfiguration.h"
#include "online/metrics/Metrics.h"
#include "online/web/WebTransitioner.h"

namespace AgeVerification {

using Kelvex::Core::Tasks::PersistentTaskRunner;
using Kelvex::GamesFramework::App::GlobalConfiguration;

// A value outside the enum also reads "UNKNOWN", just like the enumerator of that name.
const char* NameOf(AgeVerificationResponseStatus status) {
    return boost::describe::enum_to_string(status, "UNKNOWN");
}

// The object is kept across scenes, so a change of scene does not take a waiting callback or its
// timer with it.
AgeVerificationManager& AgeVerificationManager::Instance() {
    if (auto manager = World::Now().Find<AgeVerificationManager>()) return *manager;
    auto& object = SceneObject::Create(MANAGER_OBJECT_NAME);
    KeepAcrossScenes(object);
    return object.Add<AgeVerificationManager>();
}

void AgeVerificationManager::OnSignUp(Callback<> onVerified, Callback<> onBlocked) {
    VerifyAge(SIGN_UP_AGE, onVerified, [onBlocked] {
        SpawnPopup("sign_up", [onBlocked] {
            Kelvex::GamesFramework::Manager::WebTransitioner::SignOut();
            onBlocked();
        });
    });
}

void AgeVerificationManager::VerifyAge(int minimumAge, Callback<> accessGranted, Callback<> accessDenied) {
    if (!GlobalConfiguration::Now().AgeVerificationEnabled) return accessGranted();
    Instance().GetUserAgeData([=](const AgeVerificationResult& result) {
        // Denial needs both a status for which the bounds apply and a lower bound under the
        // minimum. With 18 as minimum, 13 is denied and 18 is granted. A missing bound is NO_AGE,
        // the largest int, and so never denies; a failure leaves ShouldVerifyAge false and grants
        // access too.
        bool denied = result.ShouldVerifyAge && result.AgeLower < minimumAge;
        (denied ? accessDenied : accessGranted)();
        Log::Info(std::string("Age Verification Result: ") + NameOf(result.ResponseStatus) + " ||| " +
                  StrictJson::Write(result));
        RecordEvent("age_verification_check", "sign_up", denied, result);
    });
}

void AgeVerificationManager::GetUserAgeData(OnAgeResult callback) {
    if (!callback) return Log::Error("AgeVerification: Callback cannot be null.");
    ClearPlatformPendingAgeCallbacks();
    _callback = std::move(callback);
    // The timer must run before the store is asked, because an answer may come back within the
    // call. Started afterwards, it would outlive the answer and fire with no callback left.
    RunTimeoutTimer();
    OnAgeResult answered(this, &AgeVerificationManager::OnGotUserAgeData);
    if (Device::Now().HasAppStore()) HandleAndroid(answered);
    else HandleUnsupportedPlatform(answered);
}

void AgeVerificationManager::RunTimeoutTimer() {
    // Without this, the timer of an earlier question would cut the new one short: asked 5 seconds
    // later, it would get 3 seconds instead of 8.
    PersistentTaskRunner::StopRunningTask(_timeoutRoutine);
    _timeoutRoutine =
        PersistentTaskRunner::WaitForSecondsRealtime(TIMEOUT, {this, &AgeVerificationManager::HandleTimeout});
}

void AgeVerificationManager::HandleTimeout() {
    // Forgets the Google Play callback first, so that an answer arriving after the timeout finds
    // nobody waiting.
    ClearPlatformPendingAgeCallbacks();
    std::exchange(_callback, {})(AgeVerificationResult::Failure("AgeVerification request timed out."));
}

void AgeVerificationManager::OnGotUserAgeData(const AgeVerificationResult& result) {
    PersistentTaskRunner::StopRunningTask(_timeoutRoutine);
    // It may ask anew.
    std::exchange(_callback, {})(result);
}

void AgeVerificationManager::RecordEvent(const std::string& category, const std::string& type, bool denied,
                                         const AgeVerificationResult& result) {
    if (!GlobalConfiguration::Now().AgeVerificationLoggingEnabled) return;
    auto payload = std::make_shared<AgeVerificationMetricsPayload>();
    payload->access_denied = denied;
    payload->response_status = NameOf(result.ResponseStatus);
    payload->error_message = result.ErrorMessage;
    payload->user_status = result.UserStatus;
    payload->should_verify_age = result.ShouldVerifyAge;
    // May be NO_AGE, which is no real age, when the store gave no lower bound.
    payload->age_lower = result.AgeLower;
    ::Common::Metrics::RecordEventAWS({{category, 1, type, payload}}, true);
}

void AgeVerificationManager::SpawnPopup(const std::string& eventName, Callback<> buttonAction) {
    // Without a template the action runs at once, so a denied person is still signed out.
    if (!HasPopupTemplate()) return buttonAction();
    AgeVerificationPopup::Make(*PopupTemplate()).Initialise(eventName, buttonAction);
}

void AgeVerificationComponent::Verify() {
    if (verifierEvent == AgeVerificationEvent::sign_up)
        AgeVerificationManager::Instance().OnSignUp({this, [this] { onApproved(); }}, {this, [this] { onBlocked(); }});
}

void AgeVerificationPopup::Initialise(const std::string& eventName, const Callback<>& buttonAction) {
    // For "sign_up" on Google Play the terms are "AgeVerification/Popup_sign_up_Message_Google"
    // and "AgeVerification/Popup_sign_up_Button"; the button's text is shared by the stores.
    auto term = "AgeVerification/Popup_" + eventName;
    Show(term + "_Message_" + PlatformPrefix(), term + "_Button", buttonAction);
}

std::string AgeVerificationPopup::PlatformPrefix() {
    auto& store = Kelvex::BuildData::Current().IapStore;
    for (auto [name, prefix] : {std::pair("AppleAppStore", "Apple"), {"GooglePlay", "Google"}, {"AmazonAppStore", "Amazon"}})
        if (store == name) return prefix;
    return "Fallback";
}

REGISTER_TYPE(AgeVerificationResult)
REGISTER_TYPE(AgeVerificationManager)
REGISTER_TYPE(AgeVerificationComponent)
REGISTER_TYPE(AgeVerificationPopup)
REGISTER_TYPE(AgeVerificationMetricsPayload)

}
