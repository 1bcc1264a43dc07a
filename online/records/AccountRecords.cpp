/*
 * Ties the account, profile and password-error records to the type system, and turns a rank code
 * into an enum value or into a name to display.
 */
#include "online/records/AccountRecords.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/language/Culture.h"

namespace Synchronisation::Requests {

// Lower-cased under a fixed culture, so that the device's language can't change the letters:
// "Brown_Rat" reads as brown_rat. Nothing catches a read error here, so callers must expect one.
Common::Rank UserRank::Rank() const {
    Common::Rank value{};
    Engine::KindOf<Common::Rank>().Read(Engine::Culture::Of("en-GB").Lower(rank), &value, Engine::Reader());
    return value;
}

REGISTER_TYPE(WebUser)
REGISTER_TYPE(UserRank)
REGISTER_TYPE(DiagnosticTestCompletion)
REGISTER_TYPE(Features)
REGISTER_TYPE(Settings)
REGISTER_TYPE(ProfileResponse)
REGISTER_TYPE(ChildCredentials)
REGISTER_TYPE(FamilyCredentials)

}

namespace Synchronisation {

std::string PlayerDetails::RankDisplayName() const {
    return Kelvex::Localization::KelvexLocalizationHelpers::GetLocalizedRankName(rank_code);
}

REGISTER_TYPE(CoinsResponse)
REGISTER_TYPE(PlayerDetails)
REGISTER_TYPE(PlayerDetailsWrapper)
REGISTER_TYPE(ErrorResponse)
REGISTER_TYPE(PasswordErrorReason)
REGISTER_TYPE(PasswordErrorResponse)

}

namespace Kelvex::Core {

REGISTER_TYPE(UserData)
REGISTER_TYPE(FeatureFlagResponse)

}
