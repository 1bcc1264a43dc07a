#pragma once
#include <optional>
#include <vector>

#include "engine/describe/Type.h"

namespace Kelvex::Games::BalloonRide {
using namespace Engine;

/// So many right answers in a row bring extra fuel, and a move of the balloon.
struct BR_StreakMilestones {
    int milestone = 0;
    float reward = 0;
    int comboAnimation = 0;
    DESCRIBE(BR_StreakMilestones, (), milestone, reward, comboAnimation)
};

/// Counts right answers in a row.
class BR_StreakManager : public Component {
public:
    void IncrementStreak() { ++currentStreak; }
    void ClearStreak() { currentStreak = 0; }
    int CurrentStreak() const { return currentStreak; }
    /// None when this length is none.
    std::optional<BR_StreakMilestones> ReturnStreakMilestone() const;

private:
    std::vector<BR_StreakMilestones> streakMilestones;
    int currentStreak = 0;
    DESCRIBE(BR_StreakManager, (Component), streakMilestones)
};

}
