/*
 * Registers the hub's records and picks one pet reward out of those still unclaimed.
 */
#include "online/records/HubRecords.h"

namespace Synchronisation {

REGISTER_TYPE(ProgressionStatusUrl)
REGISTER_TYPE(ProgressionStatusStep)
REGISTER_TYPE(ProgressionStatusProgress)
REGISTER_TYPE(ProgressionStatus)
REGISTER_TYPE(SkillInformationStep)
REGISTER_TYPE(SkillInformation)
REGISTER_TYPE(LearnerStatusResponse)
REGISTER_TYPE(Reward)
REGISTER_TYPE(RewardResponse)
REGISTER_TYPE(TeacherParentReward)
REGISTER_TYPE(TeacherParentRewardResponse)
REGISTER_TYPE(OpenResponse)
REGISTER_TYPE(UserAvatar)

}

namespace Networking::Responses {

const PetReward* UnclaimedPetRewardsResponse::LatestReward() const {
    // The list may come in any order: of the ids 4, 9 and 7 it finds 9. The pointer returned leads
    // into `rewards`, so it must not be kept across a change to that list.
    auto latest = std::max_element(rewards.begin(), rewards.end(), [](auto& a, auto& b) { return a.id < b.id; });
    return latest == rewards.end() ? nullptr : &*latest;
}

REGISTER_TYPE(PetReward)
REGISTER_TYPE(UnclaimedPetRewardsResponse)

}
