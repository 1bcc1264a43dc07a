/*
 * Fills the area around the bar from one set of numbers: the time left, the bar, the side on which
 * the figure stands, and its speech bubble. Whether the contest has ended is worked out once and
 * handed to both the text and the bar, so that the two agree.
 */
#include "hub/contests/ContestProgressArea.h"

#include "core/dates/DateTimeUtil.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

void ContestProgressArea::Show(const ContestProgressBarData& data, ContestProgressBarMilestone::Clicked onMilestoneClicked,
                               std::optional<DateTime> end) {
    bool hasEnded = end && *end < DateTime::UniversalNow();
    if (end) ShowTimeLeft(*end, hasEnded);
    if (_progressBar) _progressBar->LoadBar(data, onMilestoneClicked, hasEnded);

    int all = data.totalContestQuestions;
    // Of 20 questions the limit is 12.6: with 12 right answers the figure is still on the early
    // side, with 13 it changes over.
    bool isEarly = float(all) * KELVEX_POSITION_FRACTION > float(data.correctQuestions);
    for (auto& part : _kelvexTfs)
        part->SetAnchoredPosition({isEarly ? _kelvexLessThanHalfwayX : _kelvexGreaterThanHalfwayX, part->AnchoredPosition().y});

    if (!_speechBubbleParentObj) return;
    // Finished means that all questions were answered, rightly or not.
    _speechBubbleParentObj->SetActive(data.IsFinished());
    if (data.IsFinished() && _speechBubbleText)
        _speechBubbleText->SetText(::Utils::SafeString::Format(
            _speechBubbleFormat, all, Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("questions", all)));
}

void ContestProgressArea::ShowTimeLeft(DateTime end, bool hasEnded) {
    namespace Texts = ScriptLocalization::Vovez;
    using GamesFramework::Utils::DateTimeUtil;
    // The exclamation mark belongs to the deadline only, as + binds more tightly than the choice.
    _timeLeftText->SetText(hasEnded ? Texts::Contest_ContestEnded()
                                    : DateTimeUtil::PrettyDeadline(end, Texts::Contest_ContestEnding_Format(),
                                                                   DateTime::UniversalNow()) + "!");
}

REGISTER_TYPE(ContestProgressArea)

}
