/*
 * Keeps an activity from Load until StartAssessment, called from outside or by SceneIsThere, hands
 * it to the controller.
 */
#pragma once
#include "core/loading/SceneActivityLoader.h"
#include "questions/assessment/AssessmentPanels.h"

namespace Assessments {

/// Tells about an assessment while its scene is fetched, then starts it.
class AssessmentLoader : public Component {
public:
    void Load(std::shared_ptr<Activities::AssessmentActivity> activity);
    void StartAssessment();
    void QuitAssessment();

private:
    void SceneIsThere();

    Ref<AssessmentInfoPanel> _assessmentInfoPanel;
    Ref<Kelvex::Loading::SceneActivityLoader> _sceneLoader;
    // Set by Load, which therefore has to come before StartAssessment.
    std::shared_ptr<Activities::AssessmentActivity> _assessmentActivity;
    DESCRIBE(AssessmentLoader, (Component), _assessmentInfoPanel, _sceneLoader, StartAssessment, QuitAssessment)
};

}
