/*
 * Offers a student the first assessment and the first tables check among the available activities.
 * Both buttons stay off until ShowTasks has the list, and then each appears only if its kind was
 * found. Opening one sets it as current before a loader gets it.
 */
#include "questions/assessment/TaskOffers.h"

#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Assessments {

void TaskOffers::OnStarted() {
    assessmentButton->SetActive(false);
    tablesCheckButton->SetActive(false);
    auto user = ::Common::User::Current();
    if (user && user->UserType == ::Common::UserType::Student)
        Synchronisation::WebAPI::GetAvailableActivities(user->Id, {this, &TaskOffers::ShowTasks}, {});
}

void TaskOffers::ShowTasks(const std::vector<std::shared_ptr<Activities::Activity>>& tasks) {
    for (auto& task : tasks) {
        // The cast gives null for another kind, so the search goes on until one fits; later ones
        // are passed over.
        if (!_assessment) _assessment = std::dynamic_pointer_cast<Activities::AssessmentActivity>(task);
        if (!_tablesCheck) _tablesCheck = std::dynamic_pointer_cast<Activities::MtcAssessmentActivity>(task);
    }
    assessmentButton->SetActive(bool(_assessment));
    tablesCheckButton->SetActive(bool(_tablesCheck));
    if (_assessment) assessmentLabel->SetText(_assessment->Title());
    if (_tablesCheck) tablesCheckLabel->SetText(_tablesCheck->Title());
}

void TaskOffers::OpenAssessment() {
    Activities::Activity::SetCurrent(_assessment);
    // Works on a copy, so that the original loader stays for the next opening.
    Copy(assessmentLoader).Load(_assessment);
}

void TaskOffers::OpenTablesCheck() {
    Activities::Activity::SetCurrent(_tablesCheck);
    Copy(tablesCheckLoader).Load(_tablesCheck);
}

REGISTER_TYPE(TaskOffers)

}
