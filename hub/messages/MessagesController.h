#pragma once
#include <deque>

#include "hub/messages/ActivityMessages.h"
#include "hub/messages/MessagesAggregator.h"
#include "hub/messages/PetRewardMessageDisplay.h"
#include "hub/messages/rewards/LearnerRewardEarnedMessageDisplay.h"
#include "hub/messages/rewards/LearnerRewardReminderMessageDisplay.h"

namespace Kelvex::Vovez {
class VovezController;
}

namespace Kelvex::Vovez::Messages {
using namespace Engine;

class OnboardingMessageDisplay;

/// The hub's first screen: tells one thing after the other, each once, and then goes on to the learning summary.
/// Whatever closes a display calls `ShowNextMessage`.
class MessagesController : public Component {
public:
    void ShowNextMessage();
    /// Who taps twice is not to close what only the first tap has brought.
    bool IsJustShown() const;
    /// What was earned and is on the screen now. Closing it does the same.
    void MarkLearnerRewardEarnedAsSeen();
    /// For whoever taps the week's present in the learning summary.
    void ShowLearnerRewardReminderAgain();
    void ReturnToLearningSummary();

    // For trying out how a reward looks; see `customRewardItem`.
    void TestLearnerRewardReminderMessage_FirstViewing() { ShowTestReminder(false); }
    void TestLearnerRewardReminderMessage_SubsequentViewings() { ShowTestReminder(true); }
    void TestLearnerRewardEarnedDisplay();
    void TestLearnerRewardEarnedAlreadyDisplay();

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    /// For how many seconds a child looks at a spinner before it gets home all the same.
    static constexpr float PATIENCE = 8;

    void Show(const SanctionNotificationMessage& message);
    void Show(const OnboardingMessage& message);
    void Show(const LearnerRewardEarnedMessage& message);
    void Show(const PetRewardMessage& message);
    void Show(const ActivityEndedMessage& message);
    void Show(const ActivityCompleteMessage& message);
    void Show(const TeacherParentRewardMessage& message);
    void Show(const LearnerRewardReminderMessage& message);
    // What is told is marked as seen when it is closed.
    void Close(const SanctionNotificationMessage&) {}
    void Close(const OnboardingMessage& message);
    void Close(const LearnerRewardEarnedMessage& message);
    void Close(const PetRewardMessage& message);
    void Close(const ActivityEndedMessage& message);
    void Close(const ActivityCompleteMessage& message);
    void Close(const TeacherParentRewardMessage& message);
    void Close(const LearnerRewardReminderMessage& message);
    void GoToNextActivity();

    ::Synchronisation::Reward GetTestReward(const std::string& code) const;
    void ShowTestReminder(bool again);

    /// These two are the scene's own unless set.
    Ref<VovezController> _vovezController;
    Ref<VovezRewardAnimation> _learnerRewardAnimation;
    Ref<PetRewardMessageDisplay> _petRewardMessageDisplay;
    Ref<ActivityEndedMessageDisplay> _activityEndedMessageDisplay;
    Ref<ActivityTargetReachedMessageDisplay> _activityTargetReachedMessageDisplay;
    Ref<TeacherParentRewardMessageDisplay> _teacherParentRewardMessageDisplay;
    Ref<OnboardingMessageDisplay> onboardingMessageDisplay;
    Ref<LearnerRewardReminderMessageDisplay> _learnerRewardReminderDisplay;
    Ref<LearnerRewardEarnedMessageDisplay> _learnerRewardEarnedDisplay;
    Ref<Sanction::SanctionNotificationDisplay> sanctionNotificationDisplay;
    Ref<SceneObject> _loadingSpinner;
    std::string customRewardItem = "acertree";

    /// Until all answers are in.
    std::unique_ptr<MessagesAggregator> _messagesAggregator;
    float _waited = 0;
    std::deque<Message> _messages;
    std::optional<Message> _currentMessage;
    /// In seconds of real time; 0 for one that may be closed at once.
    double _shownAt = 0;
    DESCRIBE(MessagesController, (Component), _vovezController, _learnerRewardAnimation, _petRewardMessageDisplay,
             _activityEndedMessageDisplay, _activityTargetReachedMessageDisplay, _teacherParentRewardMessageDisplay,
             onboardingMessageDisplay, _learnerRewardReminderDisplay, _learnerRewardEarnedDisplay, sanctionNotificationDisplay,
             _loadingSpinner, customRewardItem, ShowNextMessage, ShowLearnerRewardReminderAgain,
             TestLearnerRewardReminderMessage_FirstViewing, TestLearnerRewardReminderMessage_SubsequentViewings,
             TestLearnerRewardEarnedDisplay, TestLearnerRewardEarnedAlreadyDisplay)
};

}
