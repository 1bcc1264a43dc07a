/*
 * Fetches badges, trophies and coins for the treasure and passes them to the controllers of its
 * pages. Badges take a longer way: they are stored with the user and given to AchievementManager
 * before the page gets them. The awards page is told when a request starts and when it fails, and
 * RetryAwards repeats both of its requests.
 */
#include "rewards/treasure/AchievementsDispatcher.h"

#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"
#include "online/user/UserManagement.h"
#include "rewards/badges/AchievementManager.h"

namespace Kelvex::Core::Achievements {

using ::Synchronisation::WebAPI;

void AchievementsDispatcher::Load() {
    if (!IsLive()) return;
    RetryAwards();
    RetryProgress();
    LoadCoins();
}

void AchievementsDispatcher::OnError(int code, const std::string& message) {
    Log::Error("[AchievementDispatcher] Failed to get data: (" + std::to_string(code) + ") " + message);
}

void AchievementsDispatcher::RetryAwards() {
    LoadBadges();
    LoadTrophies();
}

/// The rules are wanted even if the learner is in a game already when the badges arrive.
void AchievementsDispatcher::LoadBadges() {
    awardsController->NotifyAwardsBadgesRequestStarted();
    WebAPI::GetBadges(
        [awards = awardsController, user = ::Common::User::Current()](const std::vector<BadgeData>& badges) {
            // The learner may have changed while the request was under way, and these badges must
            // not reach the next one.
            if (user != ::Common::User::Current()) return;
            std::vector<std::shared_ptr<BadgeData>> shared;
            // One shared copy of each record, so that user, rules and page see the same changes.
            for (auto& badge : badges) shared.push_back(std::make_shared<BadgeData>(badge));
            if (user) user->Badges = shared;
            // Comes before the page, since it may mark a record as earned that the server sent as
            // unearned.
            AchievementManager::Instance().CreateObservers(shared);
            // The page may be gone by now, but the rules have been made all the same.
            if (awards) awards->LoadBadges(shared);
        },
        {this, [this](int code, const std::string& message) {
             awardsController->NotifyAwardsBadgesRequestFailed();
             OnError(code, message);
         }});
}

void AchievementsDispatcher::LoadTrophies() {
    awardsController->NotifyAwardsTrophiesRequestStarted();
    WebAPI::GetTrophies({awardsController.Get(), &AchievementsAwardsController::LoadTrophies},
                        {this, [this](int code, const std::string& message) {
                             awardsController->NotifyAwardsTrophiesRequestFailed();
                             OnError(code, message);
                         }});
}

void AchievementsDispatcher::LoadCoins() {
    if (UserManagement::GetFlag(FeatureFlags::COIN_LEDGER)) coinsController->GetCoinLedgerEntries();
}

REGISTER_TYPE(AchievementsDispatcher)

}
