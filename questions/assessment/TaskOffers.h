#pragma once
#include "questions/assessment/AssessmentLoader.h"
#include "questions/tables/MtcAssessmentLoader.h"

namespace Assessments {

/// Offers what the teacher has set: an assessment and a tables check. A button without a task is hidden.
class TaskOffers : public Component {
public:
    void OpenAssessment();
    void OpenTablesCheck();
    void OnStarted() override;

private:
    void ShowTasks(const std::vector<std::shared_ptr<Activities::Activity>>& tasks);

    Ref<Text> assessmentLabel, tablesCheckLabel;
    Ref<SceneObject> assessmentButton, tablesCheckButton;
    Ref<AssessmentLoader> assessmentLoader;
    Ref<MtcAssessmentLoader> tablesCheckLoader;
    std::shared_ptr<Activities::AssessmentActivity> _assessment;
    std::shared_ptr<Activities::MtcAssessmentActivity> _tablesCheck;
    DESCRIBE(TaskOffers, (Component), assessmentLabel, tablesCheckLabel, assessmentButton, tablesCheckButton, assessmentLoader,
             tablesCheckLoader, OpenAssessment, OpenTablesCheck)
};

}
