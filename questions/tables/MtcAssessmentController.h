/*
 * Declares the scene component that holds one run of a timed tables check: the activity, its
 * questions, the place among them and the answers given. A run begins at StartAssessment, which
 * MtcAssessmentLoader calls on the controller it finds in the world, and typed answers come in
 * through the keyboard callback InputSubmitted. The scene parts and the two durations are listed
 * in DESCRIBE, while the state of the run is left out of it.
 */
#pragma once
#include "core/clock/CountdownClock.h"
#include "questions/assessment/AssessmentPanels.h"
#include "questions/keys/KeyboardInputHandler.h"

namespace Assessments {

/// The multiplication tables check: a few seconds for each sum, a breath in between, and no way back.
class MtcAssessmentController : public Component, public Kelvex::Questions::IKeyboardInputHandlerCallbacks {
public:
    void StartAssessment(std::shared_ptr<Activities::MtcAssessmentActivity> activity);
    void InputSubmitted(const std::string& value) override;
    void ReturnToVovez();

    void OnCreated() override;
    void OnLateFrame() override;

private:
    void ReceiveQuestions(const AssessmentQuestionsResponse& response);
    void AskQuestion();
    void QueueQuestion();
    void TimeIsUp();
    void Finish();
    void Submit(int attempt, int timeout);
    void ShowSubmitError(int code, const std::string& message);

    static constexpr int AutoSubmitTimeout = 5, ManualSubmitTimeout = 10, MaxAutoAttempts = 2;
    static constexpr float AutoRetryDelay = 2;

    Ref<SceneObject> _initialSpinner;
    Ref<Kelvex::Common::UI::CountdownClock> _clock;
    /// In seconds.
    int _questionDuration = 6, _intermissionDuration = 3;
    Ref<Text> _questionNumber;
    Kelvex::Localization::LocalizedMessage _questionNumberPattern;
    Ref<SceneObject> _questionDisplay;
    Ref<Text> _questionBody, _answerField;
    Ref<Kelvex::Questions::KeyboardInputHandler> _inputSystem;
    Ref<SceneObject> _preTestMessage, _interQuestionMessage;
    Ref<AssessmentResultsPanel> _resultsScreen;
    Ref<SceneObject> _loadingSpinner, _exitButton;

    // Shared with the loader, which keeps its own pointer to the same activity.
    std::shared_ptr<Activities::MtcAssessmentActivity> _activity;
    std::vector<AssessmentQuestion> _questions;
    // Indexes _questions, which starts empty, so 0 is not a usable position until questions have
    // been put in.
    int _currentQuestionIndex = 0;
    std::vector<std::string> _answers;
    DESCRIBE(MtcAssessmentController, (Component), _initialSpinner, _clock, _questionDuration, _intermissionDuration, _questionNumber,
             _questionNumberPattern, _questionDisplay, _questionBody, _answerField, _inputSystem, _preTestMessage,
             _interQuestionMessage, _resultsScreen, _loadingSpinner, _exitButton, ReturnToVovez)
};

}
