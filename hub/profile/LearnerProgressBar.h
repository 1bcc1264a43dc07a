#pragma once
#include "core/progress/ProgressBar.h"
#include "online/records/HubRecords.h"

namespace Kelvex::Vovez::Messages { class MessagesController; }

namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

class LearnerRewardEarnedAlreadyDisplay;

/// Asks how far the learner is on the way to the week's reward.
class LearnerStatusDispatcher : public std::enable_shared_from_this<LearnerStatusDispatcher> {
public:
    bool Done = false, Failed = false;
    /// 1 is the reward.
    float Progress = 0;
    bool ShowProgress() const { return !Failed; }
    void Start();

private:
    void Take(const ::Synchronisation::LearnerStatusResponse& answer);
    void TakeFailure(int code, const std::string& message);
};

/// The way to the week's reward, filled once a visit.
class LearnerProgressBar : public Component {
public:
    void Load();

    void OnCreated() override { Load(); }
    void OnFrame() override;

private:
    Ref<Games::Loading::ProgressBar> _progressBar;
    Event<> onProgressComplete, onProgressIncomplete;
    /// Gone once its result is shown.
    std::shared_ptr<LearnerStatusDispatcher> _learnerStatusDispatcher;
    DESCRIBE(LearnerProgressBar, (Component), _progressBar, onProgressComplete, onProgressIncomplete, Load)
};

/// Tells what the reward will be, or that it has been earned.
class LearningProgressBarButton : public Component {
public:
    void ButtonHandler();

private:
    Ref<Games::Loading::ProgressBar> progressBar;
    /// The screen that gives way to what is told.
    Ref<SceneObject> learningSummaryController;
    Ref<Messages::MessagesController> messagesController;
    Ref<LearnerRewardEarnedAlreadyDisplay> rewardAlreadyEarnedDisplay;
    DESCRIBE(LearningProgressBarButton, (Component), progressBar, learningSummaryController, messagesController,
             rewardAlreadyEarnedDisplay, ButtonHandler)
};

}
