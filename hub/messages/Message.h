/*
 * Carries what there is to tell from the dispatchers to the displays. MessagesAggregator fills
 * these types, and MessagesController visits the variant to find Show and Close for the kind it
 * holds. A new kind must therefore join the variant and be accepted by both.
 */
#pragma once
#include <variant>

#include "framework/sanction/SanctionNotice.h"
#include "online/records/Activity.h"
#include "online/records/HubRecords.h"

/// What a child is told on coming home.
namespace Kelvex::Vovez::Messages {

struct SanctionNotificationMessage {
    Sanction::SanctionNotificationCode Code;
};
// Empty, as its type says everything.
struct OnboardingMessage {};
struct LearnerRewardEarnedMessage {
    ::Synchronisation::RewardResponse RewardResponse;
};
struct PetRewardMessage {
    ::Networking::Responses::PetReward PetReward;
};
struct ActivityEndedMessage {
    // Shared, so the activity outlives the dispatcher that received it.
    std::shared_ptr<::Activities::Activity> Activity;
};
struct ActivityCompleteMessage {
    std::shared_ptr<::Activities::ChallengeActivity> Activity;
};
struct TeacherParentRewardMessage {
    ::Synchronisation::TeacherParentReward TeacherParentReward;
};
struct LearnerRewardReminderMessage {
    ::Synchronisation::Reward LearnerReward;
};

/// One thing to tell; each kind has a display of its own.
using Message = std::variant<SanctionNotificationMessage, OnboardingMessage, LearnerRewardEarnedMessage, PetRewardMessage,
                             ActivityEndedMessage, ActivityCompleteMessage, TeacherParentRewardMessage,
                             LearnerRewardReminderMessage>;

}
