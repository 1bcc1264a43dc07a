#pragma once
#include "rewards/badges/BadgeObserver.h"

namespace Kelvex::Core::Achievements {

/// Keeps a rule for each badge that the learner has not earned yet, and saves what the rules find.
///
///     AchievementManager::Instance().CreateObservers(User::Current()->Badges);
class AchievementManager {
public:
    static AchievementManager& Instance();
    AchievementManager();
    ~AchievementManager() { UnsubscribeObservers(); }

    /// The records as the server sent them. A badge earned since the app was started stays earned, even if the server
    /// has not heard of it; it is then saved again.
    void CreateObservers(const std::vector<std::shared_ptr<BadgeData>>& badges);
    /// For the next learner.
    void ClearObservers();
    /// Raised with a badge that has just been earned, wherever the learner is.
    Engine::Event<const BadgeData&> OnBadgeAchieved;

private:
    /// False when there is none yet. Rules that go on counting save the whole record: it has to be the latest one.
    bool HandToItsRule(const std::shared_ptr<BadgeData>& badge);
    void CreateObserver(const std::shared_ptr<BadgeData>& badge);
    void UnsubscribeObservers();
    void BadgeDataUpdated(const BadgeData& badge);

    std::vector<std::unique_ptr<BadgeObserver>> _badgeObservers;
};

}
