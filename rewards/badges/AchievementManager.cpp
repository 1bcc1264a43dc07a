/*
 * Keeps the observers that watch for badges and passes their reports on to listeners and to the
 * web API. CreateObservers may be called again with fresh records: a badge that has an observer
 * gives it the new record, and an unearned one without gets a new observer. When the session is
 * cleared they are dropped, so nothing carries over to the next learner.
 */
#include "rewards/badges/AchievementManager.h"

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/user/SessionListeners.h"
#include "rewards/badges/BadgeLibrary.h"

namespace Kelvex::Core::Achievements {

AchievementManager& AchievementManager::Instance() {
    static Engine::ProcessWide<AchievementManager> manager;
    return *manager;
}

AchievementManager::AchievementManager() {
    ::Common::OnSessionCleared().Add({this, &AchievementManager::ClearObservers});
}

void AchievementManager::CreateObservers(const std::vector<std::shared_ptr<BadgeData>>& badges) {
    for (auto& badge : badges)
        if (!HandToItsRule(badge) && !badge->achieved) CreateObserver(badge);
}

bool AchievementManager::HandToItsRule(const std::shared_ptr<BadgeData>& badge) {
    auto rule = std::ranges::find(_badgeObservers, badge->name, [](auto& observer) { return observer->Badge->name; });
    if (rule == _badgeObservers.end()) return false;
    auto before = std::exchange((*rule)->Badge, badge);
    // Earned here but not on the fresh record: date and progress move across before saving. Earned
    // at 10 placed with a record arriving at 9, it is saved with 10.
    if (before->achieved && !badge->achieved) {
        badge->achieved = true;
        badge->achieved_date = before->achieved_date;
        badge->progress = before->progress;
        BadgeDataUpdated(*badge);
    }
    return true;
}

void AchievementManager::CreateObserver(const std::shared_ptr<BadgeData>& badge) {
    // The code picks the rule, whereas HandToItsRule matches by name.
    auto* rule = BadgeLibrary::GetObserverType(badge->code);
    if (!rule) return;
    auto& observer = *_badgeObservers.emplace_back((*rule)(badge));
    observer.SubscribeForMessages();
    observer.BadgeDataUpdated.Add({this, &AchievementManager::BadgeDataUpdated});
}

void AchievementManager::BadgeDataUpdated(const BadgeData& badge) {
    if (badge.achieved) OnBadgeAchieved(badge);
    ::Synchronisation::WebAPI::UpdateBadge({}, [](int status, const std::string& text) {
        Engine::Log::Error("Error updating badge data: " + std::to_string(status) + " " + text);
    }, badge);
}

void AchievementManager::ClearObservers() {
    // The broker was given the observers by reference, so they unsubscribe before clear() destroys
    // them.
    UnsubscribeObservers();
    _badgeObservers.clear();
}

void AchievementManager::UnsubscribeObservers() {
    for (auto& observer : _badgeObservers) observer->UnsubscribeForMessages();
}

}
