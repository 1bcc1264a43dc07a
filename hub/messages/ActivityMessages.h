#pragma once
#include "engine/events/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/records/Activity.h"
#include "online/records/HubRecords.h"

/// News of tasks, and of coins from grown-ups.
namespace Kelvex::Vovez::Messages {
using namespace Engine;

/// The time for the current task is up.
class ActivityEndedMessageDisplay : public Component {
public:
    void Show(const ::Activities::Activity& activity);

private:
    Ref<Text> _title, _result;
    DESCRIBE(ActivityEndedMessageDisplay, (Component), _title, _result)
};

/// The target of a challenge is reached. Where right answers count, the learner may go on with it.
class ActivityTargetReachedMessageDisplay : public Component {
public:
    void Show(const ::Activities::ChallengeActivity& challenge, Callback<> keepGoing, Callback<> nextTask);
    void KeepGoing() { _continueCurrentActivity(); }
    void NextActivity() { _goToNextActivity(); }

private:
    Callback<> _continueCurrentActivity, _goToNextActivity;
    Ref<Text> _title, _result, _rewardHeaderText;
    Ref<SceneObject> _coinsEarnedParent, _noCoinsEarnedParent;
    LocalisedText _correctAnswersRewardHeader, _questionsAttemptedRewardHeader;
    Ref<SceneObject> _keepGoingButton, _nextTaskButton, _okayButton;
    DESCRIBE(ActivityTargetReachedMessageDisplay, (Component), _title, _result, _rewardHeaderText, _coinsEarnedParent,
             _noCoinsEarnedParent, _correctAnswersRewardHeader, _questionsAttemptedRewardHeader, _keepGoingButton,
             _nextTaskButton, _okayButton, KeepGoing, NextActivity)
};

/// A note from a teacher or parent, with coins.
class TeacherParentRewardMessageDisplay : public Component {
public:
    void Show(const ::Synchronisation::TeacherParentReward& reward);

private:
    Ref<Text> _rewardText, _rewardTitle, _messageText, _messageTitle;
    LocalisedText _rewardPatternFormat{"Vovez/Message_TeacherParentReward_RewardFormat", ""};
    std::string _messagePattern = "{0}";
    DESCRIBE(TeacherParentRewardMessageDisplay, (Component), _rewardText, _rewardTitle, _messageText, _messageTitle,
             _rewardPatternFormat, _messagePattern)
};

}
