/*
 * Fills the popup's text with a contest's dates, target and the learner's own results, provided
 * that there is a text field and a format for it.
 */
#include "hub/contests/ContestExplainerPopup.h"

#include "core/helpers/KelvexHelpers.h"
#include "core/language/KelvexLocalizationHelpers.h"
#include "core/text/SafeString.h"
#include "engine/language/Culture.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

void ContestExplainerPopup::SetBodyText(const Activities::ContestActivity& contest) {
    auto day = [order = KelvexHelpers::DateTime::GetLocaleDateFormat()](DateTime date) { return Culture::Current().Date(date, order); };
    // The noun follows the target, so it fits both places where the target is named.
    auto noun = Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("questions", contest.target);
    // The order of these arguments is the numbering of the placeholders in bodyFormat; moving one
    // changes what translated texts show.
    bodyText->SetText(::Utils::SafeString::Format(bodyFormat, day(contest.Start()), day(contest.End()), contest.target, noun,
                                                  contest.personal.questions_attempted, contest.target, noun,
                                                  contest.personal.correct_answers));
}

void ContestExplainerPopup::Initialise(const Activities::ContestActivity& contest) {
    if (CanSetBodyText()) SetBodyText(contest);
}

REGISTER_TYPE(ContestExplainerPopup)

}
