/*
 * Asks a store for the user's age range and turns the answer into an AgeVerificationResult.
 * HandleAndroid picks the store: Amazon is queried on the spot and answers before the call
 * returns, while Google Play answers later through a stored callback. Where there is no store,
 * development builds simulate an answer and other builds fail at once. Exceptions while asking or
 * reading become failure results, so callers learn of them through the same callback.
 */
#include "online/device/age/AgeStores.h"

#include "core/build/BuildData.h"
#include "core/tasks/PersistentTaskRunner.h"
#include "engine/device/Device.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "online/device/age/AgeTestSettings.h"
#include "online/device/age/AgeVerificationManager.h"

namespace AgeVerification {

using Android::Google::AgeSignalsVerificationStatus;

namespace {
ProcessWide<AgeVerificationBuildBehaviour> buildBehaviour;
ProcessWide<AgeVerificationEditorBehaviour> editorBehaviour;
}

AgeVerificationBuildBehaviour& AgeVerificationBuildBehaviour::Now() { return *buildBehaviour; }
AgeVerificationEditorBehaviour& AgeVerificationEditorBehaviour::Now() { return *editorBehaviour; }

// Decided by the store the build was made for, not by the hardware.
bool AgeVerificationManager::IsAmazonDevice() { return Kelvex::BuildData::Current().IapStore == "AmazonAppStore"; }

void AgeVerificationManager::HandleAndroid(OnAgeResult callback) {
    if (IsAmazonDevice()) RequestAmazonAgeData(std::move(callback));
    else RequestGooglePlayAgeData(std::move(callback));
}

// Amazon

std::string AmazonAgeProvider::GetString(const Device::Row& cursor, const std::string& column) {
    // A missing column and an empty one look the same to the caller.
    auto found = cursor.find(column);
    return found == cursor.end() ? "" : found->second;
}

// A missing column gives none, "13" gives 13. Text that is no number makes std::stoi throw, which
// GetUserAgeData catches, so the whole answer is lost and not just this field.
std::optional<int> AmazonAgeProvider::GetNullableInt(const Device::Row& cursor, const std::string& column) {
    return cursor.contains(column) ? std::optional(std::stoi(cursor.at(column))) : std::nullopt;
}

// Gives none for a missing store, a missing cursor, an empty row or an exception. The log tells
// these apart; the caller can't.
std::optional<AmazonUserAgeData> AmazonAgeProvider::GetUserAgeData(bool debugMode, int testOption) {
    if (!Device::Now().HasAppStore()) {
        Log::Warning("Amazon Age Verification is only available on Android.");
        return {};
    }
    try {
        // `testOption` counts only in debug mode, where it is appended to the test address.
        auto cursor = Device::Now().FirstRow(debugMode ? TEST_URI + std::to_string(testOption) : PRODUCTION_URI);
        if (!cursor) {
            Log::Error("Amazon Age Provider returned a null cursor.");
            return {};
        }
        if (cursor->empty()) {
            Log::Warning("Amazon Age Provider returned no rows.");
            return {};
        }
        return AmazonUserAgeData{GetString(*cursor, "responseStatus"), GetString(*cursor, "userStatus"),
                                 GetString(*cursor, "userId"),         GetString(*cursor, "mostRecentApprovalDate"),
                                 GetNullableInt(*cursor, "ageLower"),  GetNullableInt(*cursor, "ageUpper")};
    } catch (const std::exception& error) {
        Log::Error(std::string("Failed to query Amazon Age Provider: ") + error.what());
        return {};
    }
}

// An empty status maps to UNKNOWN, while the literal text "UNKNOWN" maps to FAILURE.
AgeVerificationResponseStatus AgeVerificationManager::MapAmazonStatus(const std::string& status) {
    auto result = status.empty() ? AgeVerificationResponseStatus::UNKNOWN : AgeVerificationResponseStatus::FAILURE;
    // boost::describe leaves `result` as it is when no enumerator has that name, so an unfamiliar
    // status stays FAILURE.
    if (status != "UNKNOWN") boost::describe::enum_from_string(status.c_str(), result);
    return result;
}

namespace {

// Tells two failures apart: no data at all, and data whose status is not SUCCESS. The second keeps
// its mapped status and names the original text in the message.
AgeVerificationResult AskAmazon() {
    auto& tests = AgeVerificationBuildBehaviour::Now();
    auto data = AmazonAgeProvider::GetUserAgeData(tests.IsDebugMode(), int(tests.AmazonTestScenario));
    if (!data)
        return AgeVerificationResult::Failure("Amazon GetUserAgeData returned a null bundle, possibly API not supported.");
    AgeVerificationResult result;
    result.ResponseStatus = AgeVerificationManager::MapAmazonStatus(data->responseStatus);
    if (result.ResponseStatus != AgeVerificationResponseStatus::SUCCESS) {
        result.ErrorMessage = "Amazon GetUserAgeData failed with status: " + data->responseStatus;
        return result;
    }
    result.UserStatus = data->userStatus;
    // NO_AGE stands for a bound that the store did not give, so it must be ruled out before
    // comparing ages.
    result.AgeLower = data->ageLower.value_or(NO_AGE);
    result.AgeUpper = data->ageUpper.value_or(NO_AGE);
    result.UserId = data->userId;
    result.MostRecentApprovalDate = data->mostRecentApprovalDate;
    // Any other user status, the empty one included, asks for no verification.
    result.ShouldVerifyAge = data->userStatus == "SUPERVISED" || data->userStatus == "CONSENT_NOT_GRANTED";
    return result;
}

}

void AgeVerificationManager::RequestAmazonAgeData(OnAgeResult callback) {
    AgeVerificationResult result;
    try {
        result = AskAmazon();
    } catch (const std::exception& error) {
        result = AgeVerificationResult::Failure(std::string("Amazon ContentProvider call failed: ") + error.what());
    }
    // Called outside the try block, so an exception thrown by the callback is not taken for a
    // failed query and the callback does not run twice.
    callback(result);
}

// Google Play

std::optional<std::string> GooglePlayAgeSignalsResponse::UserStatusName() const {
    // No status stays none. A number without an enumerator is passed on as digits, so 99 would
    // become "99".
    if (!userStatus) return {};
    auto* name = boost::describe::enum_to_string(AgeSignalsVerificationStatus(*userStatus), nullptr);
    return name ? name : std::to_string(*userStatus);
}

// A missing or unfamiliar status asks for no verification. The case list must be extended when a
// new status should.
bool GooglePlayAgeSignalsResponse::ShouldVerifyAge() const {
    if (!userStatus) return false;
    switch (AgeSignalsVerificationStatus(*userStatus)) {
        case AgeSignalsVerificationStatus::SUPERVISED:
        case AgeSignalsVerificationStatus::SUPERVISED_APPROVAL_PENDING:
        case AgeSignalsVerificationStatus::SUPERVISED_APPROVAL_DENIED:
        case AgeSignalsVerificationStatus::DECLARED: return true;
        default: return false;
    }
}

void AgeVerificationManager::RequestGooglePlayAgeData(OnAgeResult callback) {
    // Copied, not moved, because the catch block below still needs `callback`.
    _googlePlayCallback = callback;
    auto& tests = AgeVerificationBuildBehaviour::Now();
    // The answer to an earlier question may still come.
    Callback<const std::string&> answered(this, [this, request = ++_googlePlayRequests](const std::string& answer) {
        // Each request remembers its own number. If request 2 starts while 1 is open, the counter
        // stands at 2, so the answer to 1 is dropped and does not reach the callback of 2.
        if (request == _googlePlayRequests) OnGooglePlayAgeSignalsResult(answer);
    });
    try {
        Device::Now().AskAgeSignals(tests.IsDebugMode(), int(tests.GoogleTestScenario), answered);
    } catch (const std::exception& error) {
        // The pending state is cleared before the callback runs, so a new request started from
        // inside the callback is not cleared with it.
        ClearPlatformPendingAgeCallbacks();
        callback(AgeVerificationResult::Failure(std::string("Google Play Age Signals call failed: ") + error.what()));
    }
}

void AgeVerificationManager::OnGooglePlayAgeSignalsResult(std::string answer) {
    // Emptying the field first means a repeated answer finds no callback and ends here. It also
    // lets the callback start another request, whose own stored callback then stays in place.
    auto callback = std::exchange(_googlePlayCallback, {});
    if (!callback) return;
    AgeVerificationResult result;
    try {
        auto response = StrictJson::Read<GooglePlayAgeSignalsResponse>(answer);
        // Any other status becomes a failure carrying the store's error text; its age fields are
        // not passed on.
        if (response.status == "SUCCESS") {
            result.UserStatus = response.UserStatusName();
            result.AgeLower = response.ageLower.value_or(NO_AGE);
            result.AgeUpper = response.ageUpper.value_or(NO_AGE);
            result.UserId = response.installId;
            result.MostRecentApprovalDate = response.mostRecentApprovalDate;
            result.ShouldVerifyAge = response.ShouldVerifyAge();
        } else {
            result = AgeVerificationResult::Failure(response.error);
        }
    } catch (const std::exception& error) {
        result = AgeVerificationResult::Failure(std::string("Failed to parse Google Play response: ") + error.what());
    }
    // Stands after the try block so that an exception in the callback is not reported as a parsing
    // failure.
    callback(result);
}

// No store

void AgeVerificationManager::HandleUnsupportedPlatform(OnAgeResult callback) {
    if (!AgeVerificationBuildBehaviour::IsDevelopmentBuild())
        return callback(AgeVerificationResult::Failure("Current platform not supported for age verification."));
    using Wish = EAgeVerificationEditorBehaviour;
    auto& made = AgeVerificationEditorBehaviour::Now();
    auto wish = made.Behaviour;
    // The callback is never called in this case, which lets a developer see how the caller copes
    // with a store that stays silent.
    if (wish == Wish::Timeout) return;
    // Failure is the starting point, and the three success wishes replace it. FailureUnderAge and
    // FailureOverAge keep it but still get ages below.
    auto result = AgeVerificationResult::Failure("Simulated failure.");
    if (wish == Wish::SuccessUnderAge || wish == Wish::SuccessOverAge || wish == Wish::SuccessUnknownAge) {
        result = {};
        // Only the under-age success asks for verification; an unknown age counts as VERIFIED and
        // has no bounds.
        result.ShouldVerifyAge = wish == Wish::SuccessUnderAge;
        result.UserStatus = result.ShouldVerifyAge ? "SUPERVISED" : "VERIFIED";
    }
    bool under = wish == Wish::SuccessUnderAge || wish == Wish::FailureUnderAge;
    bool over = wish == Wish::SuccessOverAge || wish == Wish::FailureOverAge;
    if (wish != Wish::Error) {
        // Under age gives 0 to 12, over age gives SIGN_UP_AGE with an open upper end, and an
        // unknown age gives NO_AGE twice. Error skips this and keeps the ages that Failure set.
        result.AgeLower = under ? 0 : over ? SIGN_UP_AGE : NO_AGE;
        result.AgeUpper = under ? 12 : NO_AGE;
    }
    // `result` and `callback` are captured by value because this method has returned by the time
    // the delay ends.
    Kelvex::Core::Tasks::PersistentTaskRunner::WaitForSecondsRealtime(made.Delay, [callback, result] { callback(result); });
}

REGISTER_TYPE(GooglePlayAgeSignalsResponse)
REGISTER_TYPE(AgeTierData)
REGISTER_TYPE(IosAgeRangeDataPayload)

}
