#pragma once
#include "hub/messages/Dispatchers.h"

namespace Kelvex::Vovez::Messages {

/// Asks all questions at once, and puts what there is to tell in one order, whatever order the answers came in.
///
///     _messages->Start();
///     if (_messages->Done()) Show(_messages->Messages().front());
class MessagesAggregator {
public:
    void Start();
    bool Done() const;
    /// Goes on with the answers that are in.
    void GiveUp();
    /// Made once all answers are in; none before.
    const std::vector<Message>& Messages();

private:
    void Build();

    LearnerRewardEarnedDispatcher _rewardEarned;
    PetRewardDispatcher _petReward;
    ActivityStatusDispatcher _activityStatus;
    TeacherParentRewardDispatcher _teacherParentReward;
    LearnerRewardReminderDispatcher _rewardReminder;
    OnboardingDispatcher _onboarding;
    SanctionNotificationDispatcher _sanction;
    const std::array<MessageDispatcher*, 7> _all{&_rewardEarned, &_petReward, &_activityStatus, &_teacherParentReward,
                                                 &_rewardReminder, &_onboarding, &_sanction};
    std::vector<Message> _messages;
    bool _isBuilt = false;
};

}
