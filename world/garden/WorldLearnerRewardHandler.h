#pragma once
#include <string>

#include "engine/describe/Type.h"
#include "engine/object/Component.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// Shows a thing that the learner has just been given, ready to be put somewhere. Whoever gives it leaves its code in the
/// preference "LearnerRewardCode" and opens the garden.
class WorldLearnerRewardHandler : public Component {
public:
    void HandlePlayerReward() { HandlePlayerReward("LearnerRewardCode"); }
    void HandlePlayerReward(const std::string& rewardedItemKey);

private:
    DESCRIBE(WorldLearnerRewardHandler, (Component))
};

}
