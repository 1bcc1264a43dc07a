#pragma once
#include "rewards/treasure/AchievementsScreen.h"

namespace Kelvex::Core::Achievements {

/// Fetches what the treasure shows, once the scene begins and whenever somebody wants to try again. The badges go to all
/// who work with them: the user, the rules and the screen hold the same records.
class AchievementsDispatcher : public Component {
public:
    /// Everything, for who has a treasure.
    void Load();
    void RetryAwards();
    void RetryProgress() { progressController->GetProgressLogEntries(); }
    void LoadCoins();
    static void OnError(int code, const std::string& message);

    void OnStarted() override { Load(); }

private:
    void LoadBadges();
    void LoadTrophies();

    Ref<AchievementsAwardsController> awardsController;
    Ref<AchievementsProgressController> progressController;
    Ref<AchievementsCoinsController> coinsController;
    DESCRIBE(AchievementsDispatcher, (Component), awardsController, progressController, coinsController, Load, RetryAwards, RetryProgress,
             LoadCoins)
};

}
