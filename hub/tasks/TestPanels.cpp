/*
 * Fills the panels for assessments and the tables check from the figures in the task. Both
 * assessment panels let ShowState switch on the objects for a test not begun, under way or
 * finished, and write their counts into labels through patterns. The deadline sign and the word
 * for "questions" come from shared helpers.
 */
#include "hub/tasks/TestPanels.h"

#include "core/dates/DateTimeUtil.h"
#include "core/language/KelvexLocalizationHelpers.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "engine/language/Culture.h"
#include "engine/ui/Image.h"

namespace Kelvex::Vovez::LearningSummary {

using GamesFramework::Utils::DateTimeUtil;
using Localization::KelvexLocalizationHelpers;
namespace SafeString = ::Utils::SafeString;

void ActivityPanelHelpers::ShowDeadline(Text& label, const Activities::Activity& activity, const std::string& verb) {
    label.SetText(DateTimeUtil::PrettyDeadline(activity.End(), verb));
    // The whole sign is switched off, so for an empty end it does not matter what text
    // PrettyDeadline made.
    label.Object().Parent()->SetActive(!activity.end.empty());
}

void ActivityPanelHelpers::SetQuestionsTexts(int questionsRemaining, const std::vector<Ref<Text>>& texts) {
    auto noun = GamesFramework::Utils::StringExtension::ToPascalCase(
        KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("questions", questionsRemaining));
    for (auto& text : texts)
        if (text) text->SetText(noun);
}

void QuestionCards::Show(int answered, int all) {
    // Inactive cards count too, so the share of open cards does not depend on what is switched on
    // at the moment.
    auto cards = Object().FindAllBelow<Plate>(Also::Inactive);
    // Rounds up, so that the first answer already opens a card: with 4 cards and 10 questions, 1
    // answered gives (4 + 9) / 10 = 1, and 5 give (20 + 9) / 10 = 2. Clamping keeps the result
    // between none and all of the cards, and a test without questions opens none.
    int open = all > 0 ? (std::clamp(answered, 0, all) * int(cards.size()) + all - 1) / all : 0;
    for (int i = 0; i < int(cards.size()); ++i) cards[std::size_t(i)]->look = i < open ? PlateLook::Green : PlateLook::White;
}

void TestPanel::ShowState(const Activities::AssessmentActivity& activity) const {
    int left = activity.QuestionsRemaining();
    // All are hidden before any is shown, so an object that is in two lists stays on if one of
    // them applies.
    for (auto* all : {&inProgressObjects, &completedObjects, &justStartedObjects})
        for (auto& object : *all) object->SetActive(false);
    // Finished is tested first, so 0 left of 0 counts as completed and not as just started. With
    // 10 questions, 10 left is just started and 1 left is in progress.
    auto& shown = left <= 0 ? completedObjects : left == activity.total_questions ? justStartedObjects : inProgressObjects;
    for (auto& object : shown) object->SetActive(true);
}

void AssessmentPanel::Show(const Activities::AssessmentActivity& activity) {
    _title->SetText(Culture::Current().Upper(activity.Title()));
    ActivityPanelHelpers::ShowDeadline(*_endDate, activity, ScriptLocalization::Common::Due() + ":");
    ShowState(activity);
    _timerPanel->SetActive(!activity.hide_timer);
    // The identity rotation sets it straight.
    if (!activity.hide_timer && _coinBonusPanel) _coinBonusPanel->SetLocalRotation({1, 0, 0, 0});
    if (_cards) _cards->Show(activity.questions_answered, activity.total_questions);

    bool hasProgress = activity.HasProgress();
    int left = activity.QuestionsRemaining(), all = activity.total_questions;
    // Only one of the two labels is written; the other keeps its old text. With 9 of 10 answered,
    // this one reads "1 of 10 left".
    if (hasProgress) _questionXofYCount->SetText(SafeString::Format(_questionsLeftCountPatternHasProgress, left, all));
    else _questionsLeftCount->SetText(SafeString::Format(_questionsLeftCountPatternNoProgress, all));
    if (!activity.hide_timer) {
        // Number and unit go to separate labels: 900 seconds allowed give "15" and "minutes".
        _timeAllowed->SetText(SafeString::Format(_timeLeftPattern, activity.TimeRemaining()));
        _timeAllowedLabel->SetText(SafeString::Format(
            hasProgress ? _timeLeftLabelPatternHasProgress : _timeLeftLabelPatternNoProgress, activity.TimeRemainingScale()));
    }
    ActivityPanelHelpers::SetQuestionsTexts(left, _questionHeaderTexts);
}

void DiagnosticAssessmentPanel::Show(const Activities::AssessmentActivity& activity) {
    int coins = activity.coins_per_correct_answer, left = activity.QuestionsRemaining();
    // The noun follows the number, so a single coin reads "1 COIN".
    auto noun = Culture::Current().Upper(KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("coins", coins));
    _coinRewardLabel->SetText(SafeString::Format(_coinRewardLabelPattern, coins, noun));
    ShowState(activity);
    _questionCountLabel->SetText(SafeString::Format(_questionCountLabelPattern, left));
    _questionXofYLabel->SetText(SafeString::Format(_questionXofYLabelPattern, left, activity.total_questions));
    ActivityPanelHelpers::SetQuestionsTexts(left, _questionHeaderTexts);
}

void MtcAssessmentPanel::Show(const Activities::MtcAssessmentActivity& activity) {
    _title->SetText(Culture::Current().Upper(activity.Title()));
    ActivityPanelHelpers::ShowDeadline(*_endDate, activity, ScriptLocalization::Common::Ends() + ":");
    _totalQuestions->SetText(std::to_string(activity.total_questions));
}

REGISTER_TYPE(QuestionCards)
REGISTER_TYPE(TestPanel)
REGISTER_TYPE(AssessmentPanel)
REGISTER_TYPE(DiagnosticAssessmentPanel)
REGISTER_TYPE(MtcAssessmentPanel)

}
