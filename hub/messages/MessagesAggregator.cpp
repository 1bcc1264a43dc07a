/*
 * Starts all dispatchers side by side and turns their results into one list. Callers start it, ask
 * Done until it is true, or give up, and then take the messages. The list is built a single time,
 * so each round needs a new aggregator.
 */
#include "hub/messages/MessagesAggregator.h"

namespace Kelvex::Vovez::Messages {

void MessagesAggregator::Start() {
    for (auto* dispatcher : _all) dispatcher->Start();
}

bool MessagesAggregator::Done() const {
    return std::all_of(_all.begin(), _all.end(), [](auto* dispatcher) { return dispatcher->Done(); });
}

void MessagesAggregator::GiveUp() {
    for (auto* dispatcher : _all) dispatcher->GiveUp();
}

const std::vector<Message>& MessagesAggregator::Messages() {
    // Done is tested first, so an early call does not use up the one build.
    if (Done() && !std::exchange(_isBuilt, true)) Build();
    return _messages;
}

void MessagesAggregator::Build() {
    auto add = [this](bool isWanted, Message message) {
        if (isWanted) _messages.push_back(std::move(message));
    };
    // The order of these calls is the order on the screen.
    add(_sanction.Show, SanctionNotificationMessage{_sanction.Code});
    add(_onboarding.Show, OnboardingMessage{});
    add(_rewardEarned.ShowReward, LearnerRewardEarnedMessage{_rewardEarned.RewardResponse});
    add(_petReward.ShowReward, PetRewardMessage{_petReward.LatestReward});
    auto& status = _activityStatus;
    add(status.ShowActivityEnded, ActivityEndedMessage{status.Activity});
    // An activity that has ended is not also reported as complete.
    add(status.ShowActivityComplete && !status.ShowActivityEnded, ActivityCompleteMessage{status.ChallengeActivity});
    for (auto& reward : _teacherParentReward.TeacherParentRewards) add(true, TeacherParentRewardMessage{reward});
    add(_rewardReminder.ShowReward, LearnerRewardReminderMessage{_rewardReminder.LatestReward});
}

}
