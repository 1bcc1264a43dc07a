/*
 * Looks up the milestone for the current streak by exact length, so with milestones at 3 and 5 a
 * streak of 4 finds none.
 */
#include "games/balloonride/BR_StreakManager.h"

#include <algorithm>

namespace Kelvex::Games::BalloonRide {

std::optional<BR_StreakMilestones> BR_StreakManager::ReturnStreakMilestone() const {
    auto found = std::find_if(streakMilestones.begin(), streakMilestones.end(), [&](auto& m) { return m.milestone == currentStreak; });
    return found == streakMilestones.end() ? std::nullopt : std::optional(*found);
}

REGISTER_TYPE(BR_StreakMilestones)
REGISTER_TYPE(BR_StreakManager)

}
