#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Type.h"

/// What the hub's learning summary and its message queue show.
namespace Synchronisation {

/// Where the learner's progress can be read.
struct ProgressionStatusUrl {
    std::string progression_url;
    DESCRIBE(ProgressionStatusUrl, (), progression_url)
};

struct ProgressionStatusStep {
    int progress = 0;
    DESCRIBE(ProgressionStatusStep, (), progress)
};

struct ProgressionStatusProgress {
    std::string phaseName;
    std::string targetSkillRef;
    std::vector<ProgressionStatusStep> steps;
    DESCRIBE(ProgressionStatusProgress, (), phaseName, targetSkillRef, steps)
};

struct ProgressionStatus {
    ProgressionStatusProgress progress;
    DESCRIBE(ProgressionStatus, (), progress)
};

struct SkillInformationStep {
    std::string description;
    DESCRIBE(SkillInformationStep, (), description)
};

struct SkillInformation {
    std::string description;
    std::vector<SkillInformationStep> steps;
    DESCRIBE(SkillInformation, (), description, steps)
};

struct LearnerStatusResponse {
    bool is_learner = false;
    float learner_progress = 0;
    bool rewarded = false;
    DESCRIBE(LearnerStatusResponse, (), is_learner, learner_progress, rewarded)
};

/// The kinds of items that rewards give.
struct ItemType {
    static constexpr const char* AvatarItem = "Avatar::Item";
    static constexpr const char* WorldItem = "World::Item";
};

/// The weekly reward of a learner.
struct Reward {
    int week_number = 0;
    std::string item_type, item_code;
    std::string primary_colour_hex, secondary_colour_hex;
    bool rewarded = false;
    DESCRIBE(Reward, (), week_number, item_type, item_code, primary_colour_hex, secondary_colour_hex, rewarded)
};

/// A weekly reward that was earned and not seen yet.
struct RewardResponse {
    int reward_id = 0;
    int reward_amount = 0;
    Reward reward_item;
    DESCRIBE(RewardResponse, (), reward_id, reward_amount, reward_item)
};

/// Coins sent by a teacher or parent.
struct TeacherParentReward {
    int id = 0;
    std::string message;
    int coins = 0;
    std::string message_title, reward_title;
    DESCRIBE(TeacherParentReward, (), id, message, coins, message_title, reward_title)
};

struct TeacherParentRewardResponse {
    std::vector<TeacherParentReward> rewards;
    DESCRIBE(TeacherParentRewardResponse, (), rewards)
};

/// The notifications that the hub shows once.
struct Notifications {
    static constexpr const char* GUESSING_SANCTIONS = "guessing_sanctions";
    static constexpr const char* DIAGNOSTIC_ONBOARDING = "diagnostic_onboarding";
};

/// Whether the learner's garden is open.
struct OpenResponse {
    bool open = false;
    DESCRIBE(OpenResponse, (), open)
};

/// A 2D avatar.
struct UserAvatar {
    std::string body, head;
    DESCRIBE(UserAvatar, (), body, head)
};

}

namespace Networking::Responses {

struct PetReward {
    static constexpr const char* PET_REWARD_REASON_DIAGNOSTIC = "diagnostic_completion";
    static constexpr const char* PET_REWARD_REASON_SKILL = "skill_completion";
    int id = 0;
    std::string reason, skill_ref, curriculum_ref;
    DESCRIBE(PetReward, (), id, reason, skill_ref, curriculum_ref)
};

struct UnclaimedPetRewardsResponse {
    std::vector<PetReward> rewards;

    /// The one with the highest id, or null.
    const PetReward* LatestReward() const;
    DESCRIBE(UnclaimedPetRewardsResponse, (), rewards)
};

}
