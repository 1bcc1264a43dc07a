/*
 * Introduces a tables check with its title and number of questions while its scene loads, then
 * hands the activity to the controller found in the world. Load has to come before
 * StartAssessment, which passes on the activity stored there.
 */
#include "questions/tables/MtcAssessmentLoader.h"

#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "questions/tables/MtcAssessmentController.h"

namespace Assessments {

void MtcAssessmentLoader::Load(std::shared_ptr<Activities::MtcAssessmentActivity> activity) {
    // The parameter is empty after the move, so the texts below read the field.
    _activity = std::move(activity);
    _sceneLoader->Load("assessment-mtc", "assessment-mtc");
    _title->SetText(_activity->Title());
    auto noun = Kelvex::Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("questions", _activity->total_questions);
    _questionCount->SetText(Utils::SafeString::Format(_questionCountFormat, _activity->total_questions, noun));
}

void MtcAssessmentLoader::StartAssessment() {
    if (auto controller = World::Now().Find<MtcAssessmentController>()) controller->StartAssessment(_activity);
    _sceneLoader->StartActivity();
}

void MtcAssessmentLoader::QuitAssessment() {
    _sceneLoader->QuitActivity();
    Destroy(Object());
}

REGISTER_TYPE(MtcAssessmentLoader)

}
