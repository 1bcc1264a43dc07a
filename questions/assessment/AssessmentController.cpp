/*
 * Leads a child through an assessment, from loading the questions to showing the outcome.
 * Questions and draft answers are requested together, and BeginOnceAllIsThere starts once both
 * have arrived. From then on _currentQuestionIndex drives the screens: below QuestionCount() it
 * names a question, and equal to it the summary. Answers are kept by position in _answers, while
 * _unsaved lists the positions still to be sent as drafts. SubmitAssessment sets _handedIn, after
 * which late timers, downloads and clicks on answers are ignored.
 */
#include "questions/assessment/AssessmentController.h"

#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/StringExtension.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/metrics/Metrics.h"
#include "online/user/User.h"
#include "questions/media/QuestionAssetDownloader.h"
#include "questions/session/IGameLoadingContent.h"

namespace Assessments {

using ::Common::Components::HumanReadableErrorScreen;
using Synchronisation::WebAPI;

namespace {

// Text that is empty once trimmed is never stored as an answer.
bool IsBlank(const std::string& text) { return Kelvex::GamesFramework::Utils::StringExtension::Trim(text).empty(); }

Question ToQuestion(const AssessmentQuestion& source) {
    Question question;
    question.id = source.question_id;
    question.textNoAnswer = source.body;
    question.presentationType = source.presentation_type;
    question.audioPath = source.audio_path;
    for (auto& answer : source.answers) question.answers.push_back({answer.body});
    return question;
}

}

void AssessmentController::OnCreated() {
    // Inactive objects are included, so that loading content which is hidden at the moment is
    // ended as well.
    for (auto& content : World::Now().FindAll<Kelvex::Questions::IGameLoadingContent>(Also::Inactive)) content->EndLoading();
    _questionDisplay->SetAnswerSelectedCallback({this, [this](const std::string& answer, bool) { SubmitAnswer(answer); }});
    _summaryScreen->Hide();
    _questionsScreen->SetActive(false);
    _postAssessmentScreen->SetActive(false);
}

// The delayed step to the next question runs from here, so it waits for as long as no frames come.
void AssessmentController::OnFrame() { _timer.Tick(Time::Step()); }

// Counts filled places, not visited ones: an answer, a gap and another answer give 2.
int AssessmentController::AnswerCount() const {
    return int(std::count_if(_answers.begin(), _answers.end(), [](auto& answer) { return answer.has_value(); }));
}

// With 120 seconds from earlier sessions and 30.9 in this one the result is 150. Before the start
// the earlier time stands alone. The activity's own time_taken must stay as it was loaded, or this
// session would be counted twice.
int AssessmentController::TotalTimeTakenAcrossSessions() const {
    return _assessmentActivity->time_taken + (_begun ? int(Time::RealSeconds() - *_begun) : 0);
}

// The range is checked first, because on the summary the index lies one past the last answer.
bool AssessmentController::HasCurrentAnswer() const {
    return _currentQuestionIndex < QuestionCount() && _answers[std::size_t(_currentQuestionIndex)];
}

void AssessmentController::SetButtonsInteractable(bool interactable) {
    for (auto& button : {_nextButton, _previousButton, _backToIntroButton}) button->SetInteractable(interactable);
}

void AssessmentController::LoadAssessment(std::shared_ptr<Activities::AssessmentActivity> activity) {
    _assessmentActivity = std::move(activity);
    _assessmentInterface->SetActive(true);
    _assessmentInfoPanel->Initialise(*_assessmentActivity);
    _questionsScreen->SetActive(true);
    _questionDisplay->ShowSpinner();
    // The two replies may come in either order; neither handler relies on the other having run.
    WebAPI::GetAssessmentQuestions(_assessmentActivity->id, {this, &AssessmentController::ReceiveQuestions});
    WebAPI::GetDraftAssessmentAnswers(_assessmentActivity->id, {this, &AssessmentController::ReceiveAnswers});
}

void AssessmentController::ReceiveQuestions(const AssessmentQuestionsResponse& response) {
    _questions = response.questions;
    // One empty place for each question. Drafts that came earlier wait in _previousAnswers and are
    // filled in afterwards, so this does not lose them.
    _answers.assign(_questions.size(), std::nullopt);
    _hasQuestions = true;
    BeginOnceAllIsThere();
}

void AssessmentController::ReceiveAnswers(const AssessmentAnswersResponse& response) {
    _previousAnswers = response.answers;
    BeginOnceAllIsThere();
}

void AssessmentController::BeginOnceAllIsThere() {
    // The first of the two replies ends here, and the second one carries on.
    if (!_hasQuestions || !_previousAnswers) return;
    // In an answer, question_id is the position in the list, as Store writes it. With 5 questions
    // the ids 0 to 4 are taken over and others are dropped.
    for (auto& answer : *_previousAnswers)
        if (answer.question_id >= 0 && answer.question_id < QuestionCount()) _answers[std::size_t(answer.question_id)] = answer;
    // Resumes at the first gap: with answers at 0, 1 and 3 it opens position 2.
    auto open = std::find(_answers.begin(), _answers.end(), std::nullopt);
    _currentQuestionIndex = open == _answers.end() ? 0 : int(open - _answers.begin());
    _begun = Time::RealSeconds();
    bool hidden = _assessmentActivity->TimerDisabled();
    if (hidden) _clock->StopClock();
    else _clock->StartClock(float(_assessmentActivity->SecondsRemaining()), {this, &AssessmentController::TimeIsUp});
    _clock->Object().SetActive(!hidden);
    _progressBar->SetProgressBarSize(hidden);
    // All questions were answered in earlier sessions, so there is nothing left to ask and the
    // answers are handed in at once.
    if (open == _answers.end()) return SubmitAssessment();
    StartLoadingCurrentQuestion();
    ShowProgress();
}

void AssessmentController::StartLoadingCurrentQuestion() {
    if (_handedIn) return;
    // Drops a pending step to the next question, which would otherwise move on from the question
    // that is opened here.
    _timer.ClearAllEvents();
    _questionsScreen->SetActive(true);
    _questionDisplay->ShowSpinner();
    _progressBar->HideProgress();
    _summaryScreen->Hide();
    _currentQuestionLabel->SetText(Utils::SafeString::Format(_currentQuestionPattern, _currentQuestionIndex + 1, QuestionCount()));
    _currentQuestionLabel->Object().SetActive(true);
    // Without an earlier answer the button stays hidden until the question is displayed, so a
    // question can't be passed before it is seen.
    _nextButton->Object().SetActive(HasCurrentAnswer());
    SetButtonsInteractable(true);
    // Each question gives its own warning before it can be passed without an answer.
    _warnedAboutCurrentQuestion = false;
    _backToIntroButton->Object().SetActive(_currentQuestionIndex == 0);
    _previousButton->Object().SetActive(_currentQuestionIndex > 0);
    _questionDisplay->PreloadQuestion(ToQuestion(_questions[std::size_t(_currentQuestionIndex)]),
                                      {this, &AssessmentController::DisplayCurrentQuestion},
                                      {this, &AssessmentController::FailedToLoadQuestion});
}

void AssessmentController::DisplayCurrentQuestion() {
    // The download may finish after the assessment was handed in or the question screen was left.
    if (_handedIn || !_questionsScreen->IsActive()) return;
    // Only failures in a row count towards the offer to skip.
    _repeatedErrorCount = 0;
    _nextButton->Object().SetActive(true);
    auto& answer = _answers[std::size_t(_currentQuestionIndex)];
    _questionDisplay->DisplayQuestion(answer ? answer->answer : "");
    _progressBar->ShowProgress();
}

void AssessmentController::SubmitAnswer(const std::string& answer) {
    if (_handedIn || _currentQuestionIndex >= QuestionCount()) return;
    _warningPopup->Hide();
    // Spaces are no answer: the keys come back.
    if (IsBlank(answer)) return DisplayCurrentQuestion();
    // Stored before the delay, so the answer survives even if the timer is cleared.
    Store(answer);
    ShowProgress();
    // Locks the buttons during the delay, so a press can't change the question before the timer
    // moves on. Loading the next question unlocks them.
    SetButtonsInteractable(false);
    // A second choice within the delay takes the place of the first.
    _timer.ClearAllEvents();
    _timer.AddEvent(_questionAdvanceDelay, {this, &AssessmentController::AdvanceQuestion});
}

void AssessmentController::Store(const std::string& answer) {
    _answers[std::size_t(_currentQuestionIndex)] = AssessmentAnswer{_currentQuestionIndex, answer};
    // A set, so an answer that is changed twice before saving is sent once, with its latest text.
    _unsaved.insert(_currentQuestionIndex);
}

/// What did not arrive goes with the next ones.
void AssessmentController::SaveDrafts() {
    if (_unsaved.empty()) return;
    SaveAssessmentRequestBody body{.time_taken = TotalTimeTakenAcrossSessions()};
    // Positions enter _unsaved only when their answer is filled, which makes the dereference
    // valid.
    for (int place : _unsaved) body.answers.push_back(*_answers[std::size_t(place)]);
    // The set is emptied as the request goes out and its old content waits in the error callback.
    // If {2} fails after 3 was added meanwhile, the set becomes {2, 3} and both go with the next
    // save.
    WebAPI::SaveDraftAssessmentSubmission(_assessmentActivity->id, body, {},
                                          {this, [this, lost = std::exchange(_unsaved, {})](int, const std::string&) {
                                               _unsaved.insert(lost.begin(), lost.end());
                                           }});
}

void AssessmentController::AdvanceQuestion() {
    if (_handedIn || _currentQuestionIndex >= QuestionCount()) return;
    // An answered question is sent again even if unchanged, so that passing it also saves the time
    // taken so far.
    if (HasCurrentAnswer()) _unsaved.insert(_currentQuestionIndex);
    SaveDrafts();
    // With 5 questions, going on from index 4 gives 5, which opens the summary.
    if (++_currentQuestionIndex < QuestionCount()) StartLoadingCurrentQuestion();
    else DisplaySummary();
    ShowProgress();
}

// Picks up what was entered but not submitted. A blank entry leaves an earlier answer in place,
// and on the summary nothing is stored.
void AssessmentController::UpdateCurrentAnswer() {
    _warningPopup->Hide();
    auto answer = _questionDisplay->CurrentAnswer();
    if (_currentQuestionIndex < QuestionCount() && !IsBlank(answer)) Store(answer);
}

void AssessmentController::NextQuestion() {
    UpdateCurrentAnswer();
    // The first press without an answer warns and stays; the second one moves on and leaves the
    // gap.
    if (_warnedAboutCurrentQuestion || HasCurrentAnswer()) return AdvanceQuestion();
    _warnedAboutCurrentQuestion = true;
    _nextButtonWarning->StartShaking();
    _warningPopup->Show();
}

void AssessmentController::PreviousQuestion() {
    UpdateCurrentAnswer();
    if (_currentQuestionIndex == 0) return;
    // From the summary this leads to the last question, as the index there equals the number of
    // questions.
    --_currentQuestionIndex;
    StartLoadingCurrentQuestion();
}

void AssessmentController::FirstQuestion() {
    _currentQuestionIndex = 0;
    StartLoadingCurrentQuestion();
}

void AssessmentController::DisplaySummary() {
    _timer.ClearAllEvents();
    _questionsScreen->SetActive(false);
    _warningPopup->Hide();
    _summaryScreen->Show(QuestionCount(), AnswerCount());
    _questionDisplay->Hide();
    _progressBar->HideProgress();
    _currentQuestionLabel->Object().SetActive(false);
    _nextButton->SetInteractable(false);
    // The last answer locked this button, and it is the way back from the summary to the
    // questions.
    _previousButton->SetInteractable(true);
}

void AssessmentController::BackToStartScreen() {
    SaveDrafts();
    _summaryScreen->Hide();
    _questionsScreen->SetActive(false);
    _questionDisplay->Hide();
    _progressBar->HideProgress();
    // Nothing leads on behind the panel.
    for (auto& button : {_nextButton, _previousButton, _backToIntroButton}) button->Object().SetActive(false);
    _currentQuestionLabel->Object().SetActive(false);
    for (auto& button : {_backToAssessmentButton, _quitAssessmentButton}) button->Object().SetActive(true);
    // A copy for the panel. Writing the totals into the activity itself would add this session's
    // time again at the next call: 120 and 30 seconds would turn from 150 into 180.
    auto now = *_assessmentActivity;
    now.questions_answered = AnswerCount();
    now.time_taken = TotalTimeTakenAcrossSessions();
    _assessmentInfoPanel->Initialise(now);
    _assessmentInfoPanel->Object().SetActive(true);
}

void AssessmentController::GoBackToAssessment() {
    for (auto& button : {_backToAssessmentButton, _quitAssessmentButton}) button->Object().SetActive(false);
    _assessmentInfoPanel->Object().SetActive(false);
    FirstQuestion();
}

void AssessmentController::TimeIsUp() {
    // Set before handing in, because ShowOutcome chooses its results panel by it.
    _timedOut = true;
    SubmitAssessment();
}

void AssessmentController::SubmitAssessment() {
    // The clock, the resumed start and other callers may all end here; whichever comes first hands
    // in, and the rest return.
    if (std::exchange(_handedIn, true)) return;
    _timer.ClearAllEvents();
    _clock->StopClock();
    _clock->Object().SetActive(false);
    _questionDisplay->Hide();
    _progressBar->HideProgress();
    _currentQuestionLabel->Object().Parent()->SetActive(false);
    for (auto& button : {_nextButton, _previousButton, _backToIntroButton, _backToAssessmentButton, _quitAssessmentButton})
        button->Object().SetActive(false);
    _assessmentInfoPanel->Object().SetActive(false);
    _questionsScreen->SetActive(false);
    _summaryScreen->Hide();
    _postAssessmentLoadingSpinner->SetActive(true);
    _postAssessmentScreen->SetActive(true);
    SaveAssessmentRequestBody body{.time_taken = TotalTimeTakenAcrossSessions()};
    // Sends all the answers and not just the unsaved ones, so drafts that failed to arrive are
    // still included. Gaps are left out.
    for (auto& answer : _answers)
        if (answer) body.answers.push_back(*answer);
    WebAPI::SubmitAssessment(_assessmentActivity->id, body, {this, &AssessmentController::ShowOutcome});
}

void AssessmentController::ShowOutcome(const AssessmentResults& results) {
    _postAssessmentLoadingSpinner->SetActive(false);
    _postAssessmentDoneButton->Object().SetActive(true);
    auto& subtype = _assessmentActivity->subtype;
    bool isMain = subtype == Activities::AssessmentActivity::SUBTYPE_DIAGNOSTIC_MAIN;
    // Ordinary assessments end on a results panel; the two diagnostic kinds show the motivation
    // panel instead.
    if (!isMain && subtype != Activities::AssessmentActivity::SUBTYPE_DIAGNOSTIC_PRETEST)
        return (_timedOut ? _assessmentResultsPanel_TimedOut : _assessmentResultsPanel_Finished)->DisplayResults(results);
    _diagnosticAssessmentMotivationPanel->DisplayBonus(*_assessmentActivity);
    auto user = ::Common::User::Current();
    // Only the main diagnostic test leaves its date on the user, not the pretest.
    if (!isMain || !user) return;
    // The features may be absent and must exist before the date can be written into them.
    if (!user->Features) user->Features.emplace();
    auto today = DateTime::Now();
    char date[32];
    std::snprintf(date, sizeof date, "%04d-%02d-%02d", today.Year(), today.Month(), today.Day());
    user->Features->diagnostic_test = {date};
}

void AssessmentController::ReturnToVovez() { Scenes::Load("vovez"); }

void AssessmentController::FailedToLoadQuestion(const HttpReply& reply) {
    if (_handedIn || !_questionsScreen->IsActive()) return;
    auto error = Format("Failed to load question: {0}, {1}", {reply.status, reply.error});
    // Recorded before the check below, so failures that arrive while an error screen is open are
    // still counted in the metrics.
    RecordAssetError(error, reply);
    // Keeps a second error screen from opening on top of the first.
    if (std::exchange(_assessmentErrorScreenActive, true)) return;
    auto after = [this](void (AssessmentController::*action)()) {
        return Callback<>(this, [this, action] {
            // Cleared before the action runs, because loading may fail again and must then be able
            // to open a new screen.
            _assessmentErrorScreenActive = false;
            (this->*action)();
        });
    };
    auto retry = after(&AssessmentController::StartLoadingCurrentQuestion);
    auto message = ScriptLocalization::Errors::ErrorScreen_Message();
    // With a limit of 3 the first two failures in a row offer only another try; from the third on,
    // skipping is offered too.
    if (++_repeatedErrorCount < Kelvex::GamesFramework::App::GlobalConfiguration::Now().AssessmentMinRetriesBeforeSkip)
        return HumanReadableErrorScreen::DisplayErrorScreen(error, message, ScriptLocalization::Buttons::Retry(), retry, true);
    HumanReadableErrorScreen::DisplayErrorScreen(error, message,
                                                 {ScriptLocalization::Buttons::Skip(), after(&AssessmentController::AdvanceQuestion)},
                                                 {ScriptLocalization::Buttons::Retry(), retry}, true);
}

void AssessmentController::RecordAssetError(const std::string& error, const HttpReply& reply) const {
    // Reporting must not disturb the assessment: what goes wrong here, such as an index that `at`
    // rejects, is recorded as an error of its own.
    try {
        auto& question = _questions.at(std::size_t(_currentQuestionIndex));
        auto payload = std::make_shared<AssessmentQuestionAssetErrorMetricPayload>();
        payload->error = error;
        payload->error_code = Kelvex::GamesFramework::Utils::StringExtension::GetShortHash(error);
        payload->request_response_code = reply.status;
        payload->request_url = reply.url;
        payload->request_result = Kelvex::Questions::Assets::ResultName(reply);
        // A voice that did not come has no text.
        if (reply.url.find(question.audio_path) == reply.url.npos || question.audio_path.empty())
            payload->request_download_handler_text = reply.body;
        // There is no partial progress: a reply with a status counts as complete, and status 0 as
        // nothing received.
        payload->request_download_progress = reply.status ? 1 : 0;
        payload->request_downloaded_bytes = float(reply.body.size());
        payload->question_body = question.body;
        payload->question_id = question.question_id;
        payload->question_step_key = question.step_key;
        payload->question_presentation_type = question.presentation_type;
        ::Common::Metrics::RecordEventNR("AssessmentQuestionAssetError", payload);
    } catch (const std::exception& problem) {
        ::Common::Metrics::RecordError(std::string("Unable to log AssessmentQuestionAssetErrorMetricPayload due to: ") + problem.what());
    }
}

REGISTER_TYPE(AssessmentController)
REGISTER_TYPE(AssessmentQuestionAssetErrorMetricPayload)

}
