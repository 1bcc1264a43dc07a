/*
 * Declares the component between choosing a tables check and running it. It holds on to the
 * activity from Load until StartAssessment passes it to the controller, and QuitAssessment leaves
 * the scene loader's activity and destroys the component's own object.
 */
#pragma once
#include "core/loading/SceneActivityLoader.h"
#include "online/records/Activity.h"

namespace Assessments {
using namespace Engine;

/// Tells about a tables check while its scene is fetched, then starts it.
class MtcAssessmentLoader : public Component {
public:
    void Load(std::shared_ptr<Activities::MtcAssessmentActivity> activity);
    void StartAssessment();
    void QuitAssessment();

private:
    Ref<Kelvex::Loading::SceneActivityLoader> _sceneLoader;
    Ref<Text> _title, _questionCount;
    LocalisedText _questionCountFormat{"AssessmentMTC/QuestionCount_Format"};
    std::shared_ptr<Activities::MtcAssessmentActivity> _activity;
    DESCRIBE(MtcAssessmentLoader, (Component), _sceneLoader, _title, _questionCount, _questionCountFormat, StartAssessment, QuitAssessment)
};

}
