#pragma once
#include <limits>
#include <optional>
#include <string>

#include "engine/describe/Type.h"

namespace AgeVerification {

enum class AgeVerificationResponseStatus {
    SUCCESS,
    FAILURE,
    UNKNOWN,
    APP_NOT_OWNED,
    INTERNAL_TRANSIENT_ERROR,
    INTERNAL_ERROR,
    FEATURE_NOT_SUPPORTED
};
DESCRIBE_ENUM(AgeVerificationResponseStatus, SUCCESS, FAILURE, UNKNOWN, APP_NOT_OWNED, INTERNAL_TRANSIENT_ERROR,
              INTERNAL_ERROR, FEATURE_NOT_SUPPORTED)
const char* NameOf(AgeVerificationResponseStatus status);

/// For a bound that the store did not give.
constexpr int NO_AGE = std::numeric_limits<int>::max();

/// What an app store knows of the age of the person who holds the device.
struct AgeVerificationResult {
    AgeVerificationResponseStatus ResponseStatus = AgeVerificationResponseStatus::SUCCESS;
    /// Why the store did not tell.
    std::optional<std::string> ErrorMessage, UserStatus;
    int AgeLower = 0, AgeUpper = 0;
    std::optional<std::string> UserId, MostRecentApprovalDate;
    /// Whether the bounds apply: the store says that somebody watches over this person, or that nobody has agreed yet.
    bool ShouldVerifyAge = false;
    std::optional<std::string> AppleAgeDeclaration;

    bool IsDirectedAtChildren() const { return AgeUpper >= 1 && AgeUpper <= 12; }
    static AgeVerificationResult Failure(const std::string& why) {
        AgeVerificationResult result;
        result.ResponseStatus = AgeVerificationResponseStatus::FAILURE;
        result.ErrorMessage = why;
        return result;
    }
    DESCRIBE(AgeVerificationResult, (), ResponseStatus, ErrorMessage, UserStatus, AgeLower, AgeUpper, UserId,
             MostRecentApprovalDate, IsDirectedAtChildren, ShouldVerifyAge, AppleAgeDeclaration)
};

using OnAgeResult = Engine::Callback<const AgeVerificationResult&>;

}
