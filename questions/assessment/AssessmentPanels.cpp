/*
 * Fills the panels around an assessment: its length and time limit beforehand, the progress, the
 * summary, and the results or bonus coins at the end. The text panels put the values they are
 * given into localised patterns and keep none of them. The progress bar does remember its counts,
 * since they may change while it is hidden.
 */
#include "questions/assessment/AssessmentPanels.h"

namespace Assessments {

using Kelvex::Localization::KelvexLocalizationHelpers;
namespace SafeString = Utils::SafeString;

void AssessmentProgressBarManager::SetProgress(int answered, int total) {
    _answered = answered;
    _total = total;
    if (progressBar->Object().IsActiveInScene()) Fill();
}

void AssessmentProgressBarManager::ShowProgress() {
    progressBar->Object().SetActive(true);
    Fill();
}

void AssessmentProgressBarManager::Fill() {
    // 3 of 12 gives 0.25 and the label "3 / 12". Without questions the bar stays at 0 instead of
    // dividing by zero. The clamp bounds the bar, but not the label.
    progressBar->SetProgress(_total > 0 ? std::clamp(float(_answered) / float(_total), 0.0f, 1.0f) : 0);
    progressBar->SetLabel(std::to_string(_answered) + " / " + std::to_string(_total));
}

void AssessmentProgressBarManager::SetProgressBarSize(bool timerDisabled) {
    if (!expandToFillSpace) return;
    float right = timerDisabled ? progressBarRight_NoTimer : progressBarRight_Timer;
    // The sign is turned: -123.1 becomes an offset of 123.1 on the right. The other three offsets
    // stay as they are.
    progressBarRTf->SetOffsets(progressBarRTf->OffsetMin(), {-right, progressBarRTf->OffsetMax().y});
}

void AssessmentInfoPanel::Initialise(const Activities::AssessmentActivity& activity) {
    _header->SetText(activity.Title());
    _questionCountLabel->SetText(activity.QuestionsLeftInstruction());
    if (_timeLimitLabelParent && activity.TimerDisabled()) _timeLimitLabelParent->SetActive(false);
    // Only the wording depends on earlier progress: both patterns get the same two values. The
    // label is filled even if its parent has just been hidden.
    auto& pattern = activity.HasProgress() ? _timeLimitPatternHasProgressLocalised : _timeLimitPatternNoProgressLocalised;
    _timeLimitLabel->SetText(SafeString::Format(pattern, activity.TimeRemaining(), activity.TimeRemainingScale()));
    _audioReminder->SetActive(activity.subject == "spelling");
}

void AssessmentSummary::Show(int questionCount, int answerCount) {
    // The noun follows the number of questions, not of answers: with 0 of 1 answered it is the
    // form for 1.
    auto noun = KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("questions", questionCount);
    _questionsAnsweredLabel->SetText(SafeString::Format(_questionsAnsweredPattern, answerCount, questionCount, noun));
    Object().SetActive(true);
}

void AssessmentResultsPanel::DisplayResults(const AssessmentResults& results) {
    Object().SetActive(true);
    _resultLabel->Object().SetActive(true);
    auto noun = KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("coins", results.total_coins_awarded);
    _resultLabel->SetText(SafeString::Format(_resultPatternLocalised, results.total_questions_correct,
                                             results.total_questions_in_assessment, results.total_coins_awarded, noun));
}

void DiagnosticAssessmentBonusMotivationPanel::DisplayBonus(const Activities::AssessmentActivity& activity) {
    Object().SetActive(true);
    _coinTitleLabel->SetText(SafeString::Format(headerFormat, activity.bonus_coins_for_completion));
}

REGISTER_TYPE(AssessmentProgressBarManager)
REGISTER_TYPE(AssessmentInfoPanel)
REGISTER_TYPE(AssessmentSummary)
REGISTER_TYPE(AssessmentResultsPanel)
REGISTER_TYPE(DiagnosticAssessmentBonusMotivationPanel)

}
