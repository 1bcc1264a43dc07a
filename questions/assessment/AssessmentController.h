#pragma once
#include <set>

#include "core/clock/CountdownClock.h"
#include "core/effects/ObjectShaker.h"
#include "core/timer/Timer.h"
#include "engine/ui/Button.h"
#include "online/metrics/MetricsRecords.h"
#include "questions/assessment/AssessmentPanels.h"
#include "questions/assessment/AssessmentQuestionDisplay.h"
#include "questions/assessment/Popup.h"

namespace Assessments {

/// Leads through an assessment: question by question, back and forth, until it is handed in or the time is up. Each answer is
/// saved as soon as the learner goes on, so that another visit can continue here.
class AssessmentController : public Component {
public:
    void LoadAssessment(std::shared_ptr<Activities::AssessmentActivity> activity);

    // For the buttons.
    void NextQuestion();
    void PreviousQuestion();
    void FirstQuestion();
    void BackToStartScreen();
    void GoBackToAssessment();
    void DisplaySummary();
    void SubmitAssessment();
    void ReturnToVovez();

    int QuestionCount() const { return int(_questions.size()); }
    int AnswerCount() const;
    /// In seconds, with the earlier visits.
    int TotalTimeTakenAcrossSessions() const;

    void OnCreated() override;
    void OnFrame() override;

private:
    void ReceiveQuestions(const AssessmentQuestionsResponse& response);
    void ReceiveAnswers(const AssessmentAnswersResponse& response);
    void BeginOnceAllIsThere();
    void StartLoadingCurrentQuestion();
    void DisplayCurrentQuestion();
    void FailedToLoadQuestion(const HttpReply& reply);
    void RecordAssetError(const std::string& error, const HttpReply& reply) const;
    void SubmitAnswer(const std::string& answer);
    void AdvanceQuestion();
    void UpdateCurrentAnswer();
    void Store(const std::string& answer);
    void SaveDrafts();
    void TimeIsUp();
    void ShowOutcome(const AssessmentResults& results);
    void ShowProgress() { _progressBar->SetProgress(AnswerCount(), QuestionCount()); }
    void SetButtonsInteractable(bool interactable);
    bool HasCurrentAnswer() const;

    Ref<SceneObject> _assessmentInterface;
    Ref<AssessmentQuestionDisplay> _questionDisplay;
    Ref<SceneObject> _questionsScreen;
    Ref<AssessmentSummary> _summaryScreen;
    /// Seconds between an answer and the next question.
    float _questionAdvanceDelay = 0.6f;
    Ref<Button> _nextButton;
    Ref<Kelvex::Common::Utilities::ObjectShaker> _nextButtonWarning;
    Ref<Popup> _warningPopup;
    Ref<Button> _backToIntroButton, _previousButton;
    Ref<Text> _currentQuestionLabel;
    Kelvex::Localization::LocalizedMessage _currentQuestionPattern;
    Ref<Kelvex::Common::UI::CountdownClock> _clock;
    Ref<AssessmentProgressBarManager> _progressBar;
    Ref<AssessmentInfoPanel> _assessmentInfoPanel;
    Ref<Button> _backToAssessmentButton, _quitAssessmentButton;
    Ref<SceneObject> _postAssessmentScreen, _postAssessmentLoadingSpinner;
    Ref<DiagnosticAssessmentBonusMotivationPanel> _diagnosticAssessmentMotivationPanel;
    Ref<AssessmentResultsPanel> _assessmentResultsPanel_Finished, _assessmentResultsPanel_TimedOut;
    Ref<Button> _postAssessmentDoneButton;

    Kelvex::Games::Common::Timer _timer;
    std::shared_ptr<Activities::AssessmentActivity> _assessmentActivity;
    std::vector<AssessmentQuestion> _questions;
    /// One for each question; none while it is unanswered.
    std::vector<std::optional<AssessmentAnswer>> _answers;
    std::optional<std::vector<AssessmentAnswer>> _previousAnswers;
    /// The places of answers that the server does not have yet.
    std::set<int> _unsaved;
    bool _hasQuestions = false;
    int _currentQuestionIndex = 0;
    bool _timedOut = false, _warnedAboutCurrentQuestion = false;
    /// From then on nothing brings a question back.
    bool _handedIn = false;
    bool _assessmentErrorScreenActive = false;
    int _repeatedErrorCount = 0;
    /// When this visit's first question came, in real time.
    std::optional<double> _begun;
    DESCRIBE(AssessmentController, (Component), _assessmentInterface, _questionDisplay, _questionsScreen, _summaryScreen,
             _questionAdvanceDelay, _nextButton, _nextButtonWarning, _warningPopup, _backToIntroButton, _previousButton,
             _currentQuestionLabel, _currentQuestionPattern, _clock, _progressBar, _assessmentInfoPanel, _backToAssessmentButton,
             _quitAssessmentButton, _postAssessmentScreen, _postAssessmentLoadingSpinner, _diagnosticAssessmentMotivationPanel,
             _assessmentResultsPanel_Finished, _assessmentResultsPanel_TimedOut, _postAssessmentDoneButton, NextQuestion,
             PreviousQuestion, FirstQuestion, BackToStartScreen, GoBackToAssessment, DisplaySummary, SubmitAssessment, ReturnToVovez)
};

/// A question's picture or voice did not come.
struct AssessmentQuestionAssetErrorMetricPayload : ::Common::MetricsPayload {
    std::string error, error_code;
    std::int64_t request_response_code = 0;
    std::string request_url, request_result;
    std::optional<std::string> request_download_handler_text;
    float request_download_progress = 0, request_downloaded_bytes = 0;
    std::string question_body;
    int question_id = 0;
    std::string question_step_key, question_presentation_type;
    DESCRIBE(AssessmentQuestionAssetErrorMetricPayload, (MetricsPayload), error, error_code, request_response_code, request_url,
             request_result, request_download_handler_text, request_download_progress, request_downloaded_bytes, question_body,
             question_id, question_step_key, question_presentation_type)
};

}
