/*
 * Holds the switches that let a tester swap the stores' answers for chosen ones, and the answer to
 * make up where no store exists. The test screen writes into the shared
 * AgeVerificationBuildBehaviour, and IsDebugMode decides whether those choices count. Scenarios
 * are picked by number as well as by name, so the order of the enumerators matters.
 */
#pragma once
#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"

/// What developers' builds may ask the stores for instead of the truth. It holds for one run.
namespace AgeVerification {

enum class AmazonAgeTestScenario {
    // Counting on from 1, AgeVerificationNotApplicable is 7 and reaches Amazon's test address as
    // testOption=7. A new enumerator in the middle would shift all numbers after it.
    VerifiedAdult = 1,
    UnknownAge,
    SupervisedChild0To12,
    SupervisedTeen13To15,
    SupervisedTeen16To17,
    MinorConsentNotGranted,
    AgeVerificationNotApplicable,
    AppNotOwned,
    InternalTransientError,
    InternalError,
    FeatureNotSupported
};
// The test screen looks scenarios up in this list; one left out here could be chosen neither by
// name nor by number.
DESCRIBE_ENUM(AmazonAgeTestScenario, VerifiedAdult, UnknownAge, SupervisedChild0To12, SupervisedTeen13To15,
              SupervisedTeen16To17, MinorConsentNotGranted, AgeVerificationNotApplicable, AppNotOwned,
              InternalTransientError, InternalError, FeatureNotSupported)

enum class GoogleAgeTestScenario {
    VerifiedAdult = 1,
    UnknownAge,
    SupervisedChild0To12,
    SupervisedTeen13To15,
    SupervisedTeen16To17,
    SupervisedApprovalPending,
    AgeVerificationNotApplicable,
    AppNotOwned,
    ClientTransientError,
    InternalError,
    ApiNotAvailable
};
DESCRIBE_ENUM(GoogleAgeTestScenario, VerifiedAdult, UnknownAge, SupervisedChild0To12, SupervisedTeen13To15,
              SupervisedTeen16To17, SupervisedApprovalPending, AgeVerificationNotApplicable, AppNotOwned,
              ClientTransientError, InternalError, ApiNotAvailable)

struct AgeVerificationBuildBehaviour {
    // Not enough by itself: IsDebugMode stays false outside a development build even when this is
    // on.
    bool UseTestAgeApis = false;
    AmazonAgeTestScenario AmazonTestScenario = AmazonAgeTestScenario::SupervisedChild0To12;
    GoogleAgeTestScenario GoogleTestScenario = GoogleAgeTestScenario::SupervisedApprovalPending;

    static AgeVerificationBuildBehaviour& Now();
    static bool IsDevelopmentBuild() { return Engine::Device::Now().IsDevelopmentBuild(); }
    /// Whether the stores give test answers.
    bool IsDebugMode() const { return IsDevelopmentBuild() && UseTestAgeApis; }
};

/// What to make up on a computer without a store.
enum class EAgeVerificationEditorBehaviour {
    SuccessUnderAge,
    SuccessOverAge,
    FailureUnderAge,
    FailureOverAge,
    FailureUnknownAge,
    SuccessUnknownAge,
    Timeout,
    Error
};

struct AgeVerificationEditorBehaviour {
    EAgeVerificationEditorBehaviour Behaviour = EAgeVerificationEditorBehaviour::SuccessUnderAge;
    /// In seconds.
    float Delay = 2;
    static AgeVerificationEditorBehaviour& Now();
};

}
