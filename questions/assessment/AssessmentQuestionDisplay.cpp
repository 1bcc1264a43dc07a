/*
 * Passes a question on to one of three displays, chosen by its presentation type. PreloadQuestion
 * has to come first: it keeps the question and fetches its assets, and DisplayQuestion then shows
 * the one that was kept. _currentQuestionTypeDisplay is the display in use or null, and answers
 * are submitted and read through it.
 */
#include "questions/assessment/AssessmentQuestionDisplay.h"

#include "questions/media/QuestionAssetDownloader.h"

namespace Assessments {

using Kelvex::Questions::Assets::QuestionAssetDownloader;

void AssessmentQuestionDisplay::OnCreated() {
    _questionAssetDownloader = QuestionAssetDownloader::GetDownloader();
    _loadingSpinner->SetActive(false);
}

void AssessmentQuestionDisplay::OnStarted() {
    // A question may be on display by now, and hiding would take it away again.
    if (!_currentQuestionTypeDisplay) Hide();
}

void AssessmentQuestionDisplay::SetAnswerSelectedCallback(Callback<std::string, bool> callback) {
    for (auto& display : {_multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay})
        display->Initialise(callback);
}

void AssessmentQuestionDisplay::PreloadQuestion(const Question& question, Callback<> onSucceeded, OnFailure onFailed) {
    _currentQuestion = question;
    // Each preload gets its own number. If a second question is asked for while the first is
    // loading, _preload is 2 and the replies for 1 no longer match, so neither of its callbacks
    // runs.
    int preload = ++_preload;
    _questionAssetDownloader->PreloadAssets(
        question, {this, [this, preload, onSucceeded] { if (preload == _preload) onSucceeded(); }},
        {this, [this, preload, onFailed](const HttpReply& reply) { if (preload == _preload) onFailed(reply); }});
}

Ref<JudgingDisplay> AssessmentQuestionDisplay::DisplayFor(const std::string& presentationType) const {
    if (presentationType == "audio_only" || presentationType == "cover") return _textInputQuestionDisplay;
    // Types not named here end up as multiple choice.
    return presentationType == "free_text_tests" ? _mathsFTEQuestionDisplay : _multipleChoiceQuestionDisplay;
}

void AssessmentQuestionDisplay::DisplayQuestion(const std::string& existingAnswer) {
    _loadingSpinner->SetActive(false);
    // Has to precede the choice below, since Hide also sets _currentQuestionTypeDisplay to null.
    Hide();
    auto display = _currentQuestionTypeDisplay = DisplayFor(_currentQuestion.presentationType);
    display->PrepareQuestionForDisplay(_currentQuestion);
    display->Show();
    if (!existingAnswer.empty()) display->PreselectAnswer(existingAnswer);
}

void AssessmentQuestionDisplay::ShowSpinner() {
    _loadingSpinner->SetActive(true);
    Hide();
}

void AssessmentQuestionDisplay::Hide() {
    // A running preload is not cancelled by this: its callback still comes.
    _currentQuestionTypeDisplay = nullptr;
    for (auto& display : {_multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay}) display->Hide();
}

void AssessmentQuestionDisplay::SubmitCurrentAnswer() {
    if (_currentQuestionTypeDisplay) _currentQuestionTypeDisplay->Submit();
}

std::string AssessmentQuestionDisplay::CurrentAnswer() const {
    return _currentQuestionTypeDisplay ? _currentQuestionTypeDisplay->CurrentAnswer() : "";
}

bool AssessmentQuestionDisplay::IsUsingTextInputQuestionDisplay() const {
    return _currentQuestionTypeDisplay && _currentQuestionTypeDisplay == _textInputQuestionDisplay;
}

REGISTER_TYPE(AssessmentQuestionDisplay)

}
