#pragma once
#include <array>
#include <optional>
#include <string>

#include "engine/describe/Type.h"
#include "engine/device/Device.h"

/// What the stores say of their users' ages, in their own words.
namespace AgeVerification {

struct AmazonUserAgeData {
    std::string responseStatus, userStatus, userId, mostRecentApprovalDate;
    std::optional<int> ageLower, ageUpper;
};

/// The table of ages that the store's own app offers to others.
struct AmazonAgeProvider {
    static constexpr const char* PRODUCTION_URI = "content://amzn_appstore/getUserAgeData";
    static constexpr const char* TEST_URI = "content://amzn_test_appstore/getUserAgeData?testOption=";
    /// None, with a log line, when the store does not tell.
    static std::optional<AmazonUserAgeData> GetUserAgeData(bool debugMode, int testOption);
    static std::string GetString(const Engine::Device::Row& cursor, const std::string& column);
    static std::optional<int> GetNullableInt(const Engine::Device::Row& cursor, const std::string& column);
};

namespace Android::Google {
enum class AgeSignalsVerificationStatus {
    VERIFIED,
    SUPERVISED,
    SUPERVISED_APPROVAL_PENDING,
    SUPERVISED_APPROVAL_DENIED,
    UNKNOWN,
    DECLARED
};
DESCRIBE_ENUM(AgeSignalsVerificationStatus, VERIFIED, SUPERVISED, SUPERVISED_APPROVAL_PENDING,
              SUPERVISED_APPROVAL_DENIED, UNKNOWN, DECLARED)
}

struct GooglePlayAgeSignalsResponse {
    std::string status, error;
    std::optional<int> userStatus, ageLower, ageUpper;
    std::optional<std::string> installId, mostRecentApprovalDate;

    /// The status' name, or its number when it has none.
    std::optional<std::string> UserStatusName() const;
    /// Whether somebody watches over this person, or only the person said how old they are.
    bool ShouldVerifyAge() const;
    DESCRIBE(GooglePlayAgeSignalsResponse, (), status, error, userStatus, ageLower, ageUpper, installId,
             mostRecentApprovalDate)
};

struct AgeTierData {
    int minYears = 0, maxYears = 0;
    DESCRIBE(AgeTierData, (), minYears, maxYears)
};

/// Which bands of age to ask a store for.
struct IosAgeRangeDataPayload {
    std::vector<AgeTierData> tiers;
    static IosAgeRangeDataPayload CreateThreeBandChildTeenAdult() { return {{{0, 10}, {11, 17}, {18, 100}}}; }
    DESCRIBE(IosAgeRangeDataPayload, (), tiers)
};

}
