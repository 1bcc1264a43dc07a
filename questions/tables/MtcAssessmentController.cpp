/*
 * Leads a child through a timed assessment: questions are fetched, asked one by one with a pause
 * before each, and the answers are submitted together at the end. The clock drives the change
 * between pause and question, and InputSubmitted() stores an answer and moves the index on. After
 * the last answer Finish() shows the results screen, which waits for the server. Failed
 * submissions are repeated automatically up to a limit, then the child may choose.
 */
#include "questions/tables/MtcAssessmentController.h"

#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "engine/language/Format.h"
#include "engine/scenes/Scenes.h"
#include "online/api/WebAPI.h"

namespace Assessments {

using Synchronisation::WebAPI;

void MtcAssessmentController::OnCreated() {
    _inputSystem->Initialise(*this);
    _resultsScreen->Object().SetActive(false);
    _questionDisplay->SetActive(false);
    _questionBody->Object().SetActive(false);
    _interQuestionMessage->SetActive(false);
    _preTestMessage->SetActive(true);
}

void MtcAssessmentController::StartAssessment(std::shared_ptr<Activities::MtcAssessmentActivity> activity) {
    // Kept beyond this request, because the submission at the end needs its id again.
    _activity = std::move(activity);
    WebAPI::GetMtcAssessmentQuestions(_activity->id, {this, &MtcAssessmentController::ReceiveQuestions});
}

void MtcAssessmentController::ReceiveQuestions(const AssessmentQuestionsResponse& response) {
    _initialSpinner->SetActive(false);
    _questions = response.questions;
    // One empty answer for each question, so that answers can be stored by index and a missed one
    // stays empty.
    _answers.assign(_questions.size(), "");
    _currentQuestionIndex = 0;
    _questionDisplay->SetActive(true);
    // The first question has a pause too, with the message from before the test still on the
    // screen.
    _clock->StartClock(float(_intermissionDuration), {this, &MtcAssessmentController::AskQuestion});
}

void MtcAssessmentController::AskQuestion() {
    // Both messages are hidden, since this follows either the first pause or one between
    // questions.
    _preTestMessage->SetActive(false);
    _interQuestionMessage->SetActive(false);
    _questionBody->Object().SetActive(true);
    _questionBody->SetText(_questions[std::size_t(_currentQuestionIndex)].body);
    _inputSystem->Clear();
    _inputSystem->StartListening();
    _clock->StartClock(float(_questionDuration), {this, &MtcAssessmentController::TimeIsUp});
}

// The clock changes neither index nor answers; it leaves the submission to the input system.
void MtcAssessmentController::TimeIsUp() { _inputSystem->ForceSubmit(); }

void MtcAssessmentController::OnLateFrame() {
    if (_questionDisplay->IsActive()) _answerField->SetText(_inputSystem->CurrentInput());
}

void MtcAssessmentController::InputSubmitted(const std::string& value) {
    // After the last answer the index equals the number of questions. A further submission would
    // write past the end and finish the test twice.
    if (_currentQuestionIndex >= int(_questions.size())) return;
    // From here on the index means the next question, which the lines below and QueueQuestion()
    // rely on.
    _answers[std::size_t(_currentQuestionIndex++)] = value;
    _questionBody->SetText("");
    // An answer given during the pause would be stored for the next question, so listening stops
    // until AskQuestion() starts it again.
    _inputSystem->StopListening();
    _currentQuestionIndex < int(_questions.size()) ? QueueQuestion() : Finish();
}

void MtcAssessmentController::QueueQuestion() {
    _preTestMessage->SetActive(false);
    _questionBody->Object().SetActive(false);
    _interQuestionMessage->SetActive(true);
    // The index is zero-based and has already moved on: after the first of 10 answers it is 1, and
    // the text gets 2 and 10.
    _questionNumber->SetText(Utils::SafeString::Format(_questionNumberPattern, _currentQuestionIndex + 1, int(_questions.size())));
    _clock->StartClock(float(_intermissionDuration), {this, &MtcAssessmentController::AskQuestion});
}

void MtcAssessmentController::Finish() {
    // The last answer may come before its time is up, and the clock would otherwise still call
    // TimeIsUp().
    _clock->StopClock();
    _preTestMessage->SetActive(false);
    _questionDisplay->SetActive(false);
    _resultsScreen->Object().SetActive(true);
    _loadingSpinner->SetActive(true);
    // Stays hidden until the results are there, so the child does not leave by it while the
    // answers are being sent.
    _exitButton->SetActive(false);
    Submit(1, AutoSubmitTimeout);
}

void MtcAssessmentController::Submit(int attempt, int timeout) {
    SaveAssessmentRequestBody body;
    // Empty answers and those made of spaces are left out, and the zero-based place tells which
    // question the others belong to: "12", " ", "7" are sent with places 0 and 2.
    for (int place = 0; place < int(_answers.size()); ++place)
        if (auto& answer = _answers[std::size_t(place)]; answer.find_first_not_of(' ') != answer.npos) body.answers.push_back({place, answer});
    WebAPI::SubmitMtcAssessmentAnswers(_activity->id, body,
                                       {this, [this](const AssessmentResults& results) {
                                            _resultsScreen->DisplayResults(results);
                                            _loadingSpinner->SetActive(false);
                                            _exitButton->SetActive(true);
                                        }},
                                       {this, [this, attempt](int code, const std::string& message) {
                                            if (attempt >= MaxAutoAttempts) return ShowSubmitError(code, message);
                                            // The next attempt builds the body anew from _answers,
                                            // which no longer change once the index has reached
                                            // the end.
                                            Animate::Call(*this, AutoRetryDelay, {this, [this, attempt] { Submit(attempt + 1, AutoSubmitTimeout); }});
                                        }},
                                       timeout);
}

void MtcAssessmentController::ShowSubmitError(int code, const std::string& message) {
    // Serves twice below, as the first and the last argument of the error screen.
    auto error = Format("[MtcAssessmentApi]: Failed to submit assessment. code = {0}, message = {1}", {code, message});
    ::Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(
        error, ScriptLocalization::Errors::ErrorScreen_Message(),
        {ScriptLocalization::Buttons::Retry(), {this, [this] { Submit(MaxAutoAttempts, ManualSubmitTimeout); }}},
        {ScriptLocalization::Buttons::Quit(), {this, &MtcAssessmentController::ReturnToVovez}}, true, error);
}

// Leaves by loading another scene; answers that were not submitted are not stored here.
void MtcAssessmentController::ReturnToVovez() { Scenes::Load("vovez"); }

REGISTER_TYPE(MtcAssessmentController)

}
