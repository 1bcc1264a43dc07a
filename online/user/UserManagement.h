#pragma once
#include <string>

#include "engine/events/Callback.h"
#include "online/records/AccountRecords.h"

namespace Kelvex::Core {

/// The feature flags that the app asks about.
struct FeatureFlags {
    static constexpr const char* COIN_LEDGER = "coin_ledger";
    static constexpr const char* ALTERNATIVE_NETWORK_HOST = "alternative_network_host";
    static constexpr const char* LEADERBOARD_INTERACTION_METRICS = "game_leaderboard_interaction_metrics";
    static constexpr const char* TREASURE_INTERACTION_METRICS = "treasure_interaction_metrics";
    static constexpr const char* PET_REWARD_MESSAGE_METRICS = "pet_reward_message_metrics";
    static constexpr const char* GUEST_LOGIN = "guest_login";
};

/// What the server sets for the signed-in user: feature flags, the multiplayer send rate, newer texts.
class UserManagement {
public:
    /// Preference key of the version of the texts that was applied last.
    static constexpr const char* LOCALISATION_VERSION = "Localisation_Version";

    static void LoadUserData(Engine::Callback<> onApplied,
                             Engine::Callback<int, const std::string&> onError = {});
    /// False until the first user data has arrived.
    static bool GetFlag(const std::string& key);
    static void OnUserDataLoaded(const UserData& data);
};

}
