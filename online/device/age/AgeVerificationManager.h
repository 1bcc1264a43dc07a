#pragma once
#include "engine/content/Assets.h"
#include "engine/routines/Routine.h"
#include "online/device/VerificationPopup.h"
#include "online/device/age/AgeVerificationResult.h"
#include "online/metrics/MetricsRecords.h"

/// Whether the person who holds the device is old enough to make an account, as far as the app store knows. A store that
/// fails or does not answer keeps nobody out.
namespace AgeVerification {
using namespace Engine;

enum class AgeVerificationEvent { sign_up };
DESCRIBE_ENUM(AgeVerificationEvent, sign_up)

/// Asks the store that the app was built for, one question at a time.
///
///     AgeVerificationManager::Instance().OnSignUp({this, &Form::Open}, {this, &Form::Close});
class AgeVerificationManager : public Component {
public:
    static constexpr const char* MANAGER_OBJECT_NAME = "AgeVerification";
    static constexpr const char* POPUP_TEMPLATE_NAME = "AgeVerificationPopup";
    static constexpr int SIGN_UP_AGE = 18;
    static constexpr float TIMEOUT = 8;
    /// The one manager, made at first use.
    static AgeVerificationManager& Instance();

    /// Too young: the learner is told, signed out, and `onBlocked` runs.
    void OnSignUp(Callback<> onVerified, Callback<> onBlocked);
    static void VerifyAge(int minimumAge, Callback<> accessGranted, Callback<> accessDenied);
    /// Calls back once: with the store's answer, or with a failure when it takes too long.
    void GetUserAgeData(OnAgeResult callback);
    void OnGotUserAgeData(const AgeVerificationResult& result);
    static void RecordEvent(const std::string& category, const std::string& type, bool denied,
                            const AgeVerificationResult& result);
    static void SpawnPopup(const std::string& eventName, Callback<> buttonAction);
    static Ref<SceneObject> PopupTemplate() { return Assets::FindTemplate(POPUP_TEMPLATE_NAME); }
    static bool HasPopupTemplate() { return bool(PopupTemplate()); }

    // The stores: see AgeStores.cpp
    void HandleAndroid(OnAgeResult callback);
    static bool IsAmazonDevice();
    static void RequestAmazonAgeData(OnAgeResult callback);
    static AgeVerificationResponseStatus MapAmazonStatus(const std::string& status);
    void RequestGooglePlayAgeData(OnAgeResult callback);
    /// The service's answer, as JSON; ignored when none is awaited.
    void OnGooglePlayAgeSignalsResult(std::string answer);
    /// Where there is no store; developers' builds make an answer up.
    void HandleUnsupportedPlatform(OnAgeResult callback);

private:
    void RunTimeoutTimer();
    void HandleTimeout();
    void ClearPlatformPendingAgeCallbacks() { _googlePlayCallback = {}; }
    OnAgeResult _callback, _googlePlayCallback;
    RunningRoutine _timeoutRoutine;
    /// Tells the answers of the service apart.
    int _googlePlayRequests = 0;
    DESCRIBE(AgeVerificationManager, (Component), OnGooglePlayAgeSignalsResult)
};

/// Runs the check; scenes wire it.
class AgeVerificationComponent : public Component {
public:
    Event<> onApproved, onBlocked;
    void Verify();

private:
    AgeVerificationEvent verifierEvent = AgeVerificationEvent::sign_up;
    DESCRIBE(AgeVerificationComponent, (Component), verifierEvent, onApproved, onBlocked, Verify)
};

class AgeVerificationPopup : public Kelvex::VerificationPopup {
public:
    static AgeVerificationPopup& Make(const SceneObject& original) { return *Open(original).Find<AgeVerificationPopup>(); }
    void Initialise(const std::string& eventName, const Callback<>& buttonAction);
    /// Each store has words of its own.
    static std::string PlatformPrefix();
    DESCRIBE(AgeVerificationPopup, (VerificationPopup))
};

struct AgeVerificationMetricsPayload : ::Common::MetricsPayload {
    bool access_denied = false;
    std::string response_status;
    std::optional<std::string> error_message, user_status;
    bool should_verify_age = false;
    int age_lower = 0;
    DESCRIBE(AgeVerificationMetricsPayload, (MetricsPayload), access_denied, response_status, error_message, user_status,
             should_verify_age, age_lower)
};

}
