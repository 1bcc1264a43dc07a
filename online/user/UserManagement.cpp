/*
 * Fetches the signed-in user's data and spreads it over the app: the feature flags go into a
 * process-wide map that GetFlag reads, the send rate goes to the network layer, and a changed text
 * version starts a refresh of the texts. LoadUserData applies the data before it calls onApplied,
 * so flags can be read there, but it does not wait for the refresh to report back.
 */
#include "online/user/UserManagement.h"

#include <limits>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/network/Rates.h"
#include "engine/storage/Preferences.h"
#include "online/api/WebAPI.h"
#include "online/localisation/KelvexLocalizationManager.h"

namespace Kelvex::Core {

namespace {
Engine::ProcessWide<std::map<std::string, bool>> featureFlags;
}

void UserManagement::LoadUserData(Engine::Callback<> onApplied, Engine::Callback<int, const std::string&> onError) {
    ::Synchronisation::WebAPI::GetUserData(
        [onApplied](const UserData& data) {
            OnUserDataLoaded(data);
            onApplied();
        },
        [onError](int code, const std::string& error) {
            Engine::Log::Error("[UserManagement] Failed to get user data: (" + std::to_string(code) + ") " + error);
            onError(code, error);
        });
}

bool UserManagement::GetFlag(const std::string& key) {
    auto found = featureFlags->find(key);
    return found != featureFlags->end() && found->second;
}

// The whole map is replaced, so a flag missing from the new data reads as false again. A send rate
// of 0 or below leaves the current rate alone.
void UserManagement::OnUserDataLoaded(const UserData& data) {
    *featureFlags = data.feature_flags;
    if (data.pun_send_rate > 0) Engine::Network::SetSendRate(data.pun_send_rate);

    // With 1.5 stored and 1.5 received the difference is 0 and the refresh is skipped; 1.6, or a
    // lower 1.4, starts one. A device with no stored version refreshes too.
    auto& preferences = Engine::Preferences::Now();
    if (preferences.Has(LOCALISATION_VERSION) &&
        std::abs(preferences.GetFloat(LOCALISATION_VERSION) - data.localisation_version) <=
            std::numeric_limits<float>::denorm_min())
        return;
    using Localization::KelvexLocalizationManager;
    // The version is copied into the callback because `data` is a reference that may be gone by
    // then.
    KelvexLocalizationManager::RefreshAnew([version = data.localisation_version] {
        // Without them the next sign-in tries again.
        if (!KelvexLocalizationManager::NeedsRefresh())
            Engine::Preferences::Now().SetFloat(LOCALISATION_VERSION, version);
    });
}

}
