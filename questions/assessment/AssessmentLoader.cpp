/*
 * Carries an activity from its info panel into the assessment scene. Load fills the panel and
 * fetches the scene. SceneIsThere goes on by itself when no question remains; otherwise the
 * assessment waits until StartAssessment is called.
 */
#include "questions/assessment/AssessmentLoader.h"

#include "engine/object/World.h"
#include "engine/ui/Canvas.h"
#include "questions/assessment/AssessmentController.h"

namespace Assessments {

void AssessmentLoader::Load(std::shared_ptr<Activities::AssessmentActivity> activity) {
    _assessmentActivity = std::move(activity);
    _assessmentInfoPanel->Initialise(*_assessmentActivity);
    // With nothing left to answer there is nothing to tell: it is handed in at once.
    if (_assessmentActivity->QuestionsRemaining() <= 0) Object().Find<Canvas>()->SetOn(false);
    _sceneLoader->Load("assessment", "assessment", {this, &AssessmentLoader::SceneIsThere});
}

void AssessmentLoader::SceneIsThere() {
    if (_assessmentActivity->QuestionsRemaining() <= 0) StartAssessment();
}

void AssessmentLoader::StartAssessment() {
    // The controller has the activity before the scene loader starts it.
    if (auto controller = World::Now().Find<AssessmentController>()) controller->LoadAssessment(_assessmentActivity);
    _sceneLoader->StartActivity();
}

void AssessmentLoader::QuitAssessment() {
    _sceneLoader->QuitActivity();
    // The whole object goes, not just this component.
    Destroy(Object());
}

REGISTER_TYPE(AssessmentLoader)

}
