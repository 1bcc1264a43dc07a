/*
 * Fetches the learner's progress and fills a bar with it. Load makes a fresh dispatcher, whose
 * callbacks only set its fields; OnFrame watches Done and then shows the result. The button leads
 * to one of two displays, depending on whether its bar has reached 1.
 */
#include "hub/profile/LearnerProgressBar.h"

#include "hub/messages/MessagesController.h"
#include "hub/messages/rewards/LearnerRewardEarnedAlreadyDisplay.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::LearningSummary {

// The dispatcher must already be owned by a shared_ptr, as in Load, or shared_from_this throws.
void LearnerStatusDispatcher::Start() {
    Done = Failed = false;
    Progress = 0;
    ::Synchronisation::WebAPI::GetLearnerStatus({shared_from_this(), &LearnerStatusDispatcher::Take},
                                                {shared_from_this(), &LearnerStatusDispatcher::TakeFailure});
}

void LearnerStatusDispatcher::Take(const ::Synchronisation::LearnerStatusResponse& answer) {
    Progress = answer.learner_progress;
    Done = true;
}

// Done is set as well, or OnFrame would go on waiting and not hide the bar.
void LearnerStatusDispatcher::TakeFailure(int, const std::string&) { Done = Failed = true; }

void LearnerProgressBar::Load() {
    _progressBar->SetProgress(0);
    _learnerStatusDispatcher = std::make_shared<LearnerStatusDispatcher>();
    _learnerStatusDispatcher->Start();
}

void LearnerProgressBar::OnFrame() {
    if (!_learnerStatusDispatcher || !_learnerStatusDispatcher->Done) return;
    // Letting go of the dispatcher makes this run once for each result. Then 1 fires
    // onProgressComplete and 0.99 onProgressIncomplete; a failure fires neither.
    auto status = std::exchange(_learnerStatusDispatcher, nullptr);
    _progressBar->Object().SetActive(status->ShowProgress());
    if (!status->ShowProgress()) return;
    _progressBar->SetProgress(status->Progress);
    (status->Progress >= 1 ? onProgressComplete : onProgressIncomplete)();
}

void LearningProgressBarButton::ButtonHandler() {
    if (!::Common::User::Current()) return;
    if (progressBar->Progress >= 1) {
        learningSummaryController->SetActive(false);
        rewardAlreadyEarnedDisplay->SetActive(true);
    } else {
        messagesController->ShowLearnerRewardReminderAgain();
        learningSummaryController->SetActive(false);
    }
}

REGISTER_TYPE(LearnerProgressBar)
REGISTER_TYPE(LearningProgressBarButton)

}
