/*
 * Fills the task drawer with a card for each activity and a last one for past work. Cards report
 * touches back to the controller, which passes them on to LearningSummaryController. The children
 * of the content object tell whether the list is there already, so no flag is kept.
 */
#include "hub/shell/TaskListController.h"

#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "hub/shell/LearningSummaryController.h"
#include "online/api/WebAPI.h"
#include "online/start/EngineStarter.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {

using Activities::Activity;

void TaskListController::Load() {
    // A filled list is not asked for again. After a failure there are no cards, so the next call
    // tries once more.
    if (_taskListContent->ChildCount() > 0) return;
    _loadingSpinner->SetActive(true);
    auto user = ::Common::User::Current();
    if (!user) return ShowFailure(-1, "User.Current was null");
    ::Synchronisation::WebAPI::GetAvailableActivities(user->Id, {this, &TaskListController::Show}, {this, &TaskListController::ShowFailure});
}

void TaskListController::ShowFailure(int code, const std::string& message) {
    _loadingSpinner->SetActive(false);
    Log::Error(::Utils::SafeString::Format("[TaskList] Failed to get activities: ({0}) {1}", code, message));
}

void TaskListController::Show(const std::vector<std::shared_ptr<Activity>>& activities) {
    _loadingSpinner->SetActive(false);
    // Asked twice, answered twice.
    if (_taskListContent->ChildCount() > 0) return;
    int index = 0;
    for (auto& activity : activities) {
        // An empty entry gets no card and uses up no index, so the tilts follow on without a gap.
        if (!activity) continue;
        auto& card = Copy(_taskListItemTemplate, _taskListContent.Get());
        activity->IsSupported() ? card.Initialise(activity, *this) : card.InitialiseUnsupported(activity, *this);
        Tilt(card.Object(), index++);
    }
    // Added even when there are no activities, so a list that has been shown is never empty.
    auto& past = Copy(_pastWorkTaskListItemTemplate, _taskListContent.Get());
    past.Initialise(*this);
    Tilt(past.Object(), index);
}

void TaskListController::Tilt(SceneObject& card, int index) const {
    // The angles repeat: with three of them, the card with index 3 is tilted like the first.
    // Without angles the cards keep the template's rotation.
    if (!_itemRotations.empty()) card.SetLocalEuler({0, 0, _itemRotations[std::size_t(index) % _itemRotations.size()]});
}

void TaskListController::SelectActivity(std::shared_ptr<Activity> activity) {
    // The choice becomes the current task before the drawer closes over it.
    _learningSummaryController->SelectActivity(activity);
    _drawerSlider->Close();
}

void TaskListController::ShowPastActivities() { _learningSummaryController->LoadPastActivities(); }

void TaskListItem::Initialise(std::shared_ptr<Activity> activity, TaskListController& controller) {
    _titleText->SetText(activity->Title());
    _detailsText->SetText(activity->Description());
    SetUp(activity, controller, true);
}

void TaskListItem::InitialiseUnsupported(std::shared_ptr<Activity> activity, TaskListController& controller) {
    _titleText->SetText(_unsupportedTitle.Text());
    _detailsText->SetText(_unsupportedDetails.Text());
    SetUp(activity, controller, false);
}

void TaskListItem::SetUp(std::shared_ptr<Activity> activity, TaskListController& controller, bool supported) {
    _activity = activity;
    _controller = controller;
    _supported = supported;
    // Any subject other than spelling and english gets the maths icon.
    _subjectIcon->SetSprite(activity->subject == "spelling" ? _spellingIcon : activity->subject == "english" ? _englishIcon : _mathsIcon);
    _lockIcon->SetActive(!supported);
    if (_shadow) _shadow->SetOffset(supported ? _enabledShadowSize : _disabledShadowSize);
    _background->SetColour(supported ? _enabledBackgroundColour : _disabledBackgroundColour);
}

void TaskListItem::OnClick() {
    // An unsupported card can still be touched, and leads to the app store instead of the task.
    _supported ? _controller->SelectActivity(_activity) : GamesFramework::App::EngineStarter::OpenAppStore();
}

void PastWorkTaskListItem::ShowPastActivities() {
    if (_controller) _controller->ShowPastActivities();
}

REGISTER_TYPE(TaskListController)
REGISTER_TYPE(TaskListItem)
REGISTER_TYPE(PastWorkTaskListItem)

}
