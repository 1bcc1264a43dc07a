/*
 * Fills the panels that tell how a past activity went, one for each kind. A panel's public Show
 * stores what its texts need and then calls the shared Show, which switches the object on and
 * fills header, numbers, subject and setter. The shared part asks the panel for its own words
 * through GetProgressText and GetActivityText. Panels with a target add a status and an icon,
 * competitions a picture for the place, and contests a nested contest panel.
 */
#include "hub/past/PastActivityPanel.h"

#include "core/dates/DateTimeUtil.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "online/api/WebAPI.h"
#include "online/records/SubjectHelpers.h"

namespace Kelvex::Core::Achievements::Progress {

namespace SafeString = ::Utils::SafeString;
namespace Texts = ScriptLocalization::Progress;

namespace {

// A label that the scene leaves out is skipped, so callers need not check.
void SetText(const Ref<Text>& label, const std::string& text) {
    if (label) label->SetText(text);
}

}

void PastActivityPanel::Show(const PastActivityModels::Details& activity, Subject subject, int questionsAnswered) {
    Show(activity.title, activity.set_by, subject, questionsAnswered, activity.correct_answers, activity.AccuracyInPercent(),
         activity.date);
}

// Calls the virtual GetProgressText and GetActivityText, which read the panel's stored _activity.
// A panel whose texts depend on it must therefore store it before calling this, or the header
// tells of the activity shown before.
void PastActivityPanel::Show(const std::string& taskName, const std::string& taskSetter, Subject subject, int questionsAnswered,
                             int questionsCorrect, int accuracy, const std::string& date) {
    Object().SetActive(true);
    auto day = DateTime::Read(date);
    // The colon belongs to the time, so without a readable date the header starts straight with
    // the kind of activity.
    auto when = day ? GamesFramework::Utils::DateTimeExtensions::ToTimeSinceStringLocalised(*day) + ": " : "";
    auto context = Format(HEADER_CONTEXT_FORMAT, {when, GetActivityText()});
    if (headerText) headerText->SetText(SafeString::Format(headerTextFormat, context, taskName, GetProgressText()));
    RenderStats(questionsAnswered, questionsCorrect, accuracy);
    SetText(subjectText, GamesFramework::Utils::StringExtension::ToPascalCase(SubjectHelpers::GetLocalisedSubjectString(subject)));
    RenderSubjectImage(subject);
    SetText(activityText, GetActivityText());
    if (setterText) setterText->SetText(SafeString::Format(setterTextFormat, taskSetter));
}

void PastActivityPanel::RenderStats(int answered, int correct, int accuracy) const {
    SetText(questionsAnsweredText, std::to_string(answered));
    SetText(questionsCorrectText, std::to_string(correct));
    // The accuracy is in whole per cent: 75 is shown as "75%", and -1, which stands for none, as
    // "-".
    SetText(accuracyText, accuracy < 0 ? "-" : std::to_string(accuracy) + "%");
}

void PastActivityPanel::RenderSubjectImage(Subject subject) const {
    if (subjectImage && subjectIconContainer) subjectImage->SetSprite(subjectIconContainer->GetIconForSubject(subject));
}

void PastActivityPanel::ShowStatus(const std::string& text) const { SetText(statusText, text); }

// With a target

void PastTargetPanel::ShowStatus(int score, int target) const {
    // The class name is needed here: the version with two numbers hides the one of the base class
    // that takes a text.
    PastActivityPanel::ShowStatus(GetProgressText());
    if (kelvexImage) kelvexImage->SetSprite(score >= target ? activityFinishedIcon : activityIncompleteIcon);
}

// The noun follows the score, not the target: 1 of 10 takes the noun for one, while 0 of 10 and 7
// of 10 take the other. A score equal to the target, or above it, gives the finished message
// without numbers.
std::string PastTargetPanel::GetStatusMessage(int score, int target, const LocalisedText& nounForOne,
                                              const LocalisedText& nounForMore) const {
    if (score >= target) return finishedMessage.Text();
    return SafeString::Format(incompleteFormat, score, target, (score == 1 ? nounForOne : nounForMore).Text());
}

void PastAssessmentPanel::Show(const PastActivityModels::Assessment& activity, std::int64_t id, Subject subject) {
    // Stored before the shared Show, which reads it through GetProgressText. The id is kept for
    // ShowQuestions, which may be called much later.
    _activity = activity;
    _id = id;
    PastActivityPanel::Show(activity, subject, activity.target);
    ShowStatus(activity.questions_answered, activity.target);
    // Corrections are offered only when there are some and the time is over: an accuracy of 80
    // shows the button after the end but not before it, and -1 or 100 never does.
    bool hide = ShouldHideCorrections(activity.AccuracyInPercent(), activity.IsActive());
    showCorrectionsButtonObj->SetActive(!hide);
    correctionsParentObj->SetActive(!hide);
}

// Needs the id from Show. The button is hidden while the request runs, so that it can't be pressed
// twice, and comes back if the request fails or the display can't use the text. After a success it
// stays hidden.
void PastAssessmentPanel::ShowQuestions() {
    if (!questionsDisplay) return;
    showCorrectionsButtonObj->SetActive(false);
    auto offerAgain = [this](int, const std::string&, const std::string&) { showCorrectionsButtonObj->SetActive(true); };
    auto list = [this](const std::string& text) {
        if (!questionsDisplay->Initialise(text)) showCorrectionsButtonObj->SetActive(true);
    };
    ::Synchronisation::WebAPI::GetPastAssessmentQuestions({this, list}, {this, offerAgain}, _id);
}

std::string PastAssessmentPanel::GetProgressText() const {
    return GetStatusMessage(_activity.questions_answered, _activity.target, questionAnsweredMessage, questionsAnsweredMessage);
}
std::string PastAssessmentPanel::GetActivityText() const { return Texts::PastActivity_Type_Assessment(); }

void PastChallengePanel::Show(const PastActivityModels::Challenge& activity, Subject subject) {
    // Must come first, as the shared Show builds the header from the stored metric and target.
    _activity = activity;
    PastActivityPanel::Show(activity, subject, activity.questions_answered);
    ShowStatus(activity.questions_answered, activity.target);
}

std::string PastChallengePanel::GetProgressText() const {
    bool attempts = _activity.metric == Activities::ChallengeActivity::COMPLETION_METRIC_ATTEMPTS;
    return GetStatusMessage(_activity.questions_answered, _activity.target, attempts ? questionAnsweredMessage : correctAnswerMessage,
                            attempts ? questionsAnsweredMessage : correctAnswersMessage);
}
std::string PastChallengePanel::GetActivityText() const { return Texts::PastActivity_Type_Challenge(); }

// Against others

void PastCompetitionPanel::Show(const PastActivityModels::Competition& activity, Subject subject) {
    _activity = activity;
    PastActivityPanel::Show(activity, subject, activity.questions_answered);
    // The status repeats the result that is already in the header.
    ShowStatus(GetProgressText());
    if (!placeImage) return;
    int place = activity.position_numeric;
    // Any other place, such as 4 or the default 0, has no icon, and the image is then switched off
    // rather than left blank.
    auto icon = place == 1 ? firstPlaceIcon : place == 2 ? secondPlaceIcon : place == 3 ? thirdPlaceIcon : nullptr;
    placeImage->SetSprite(icon);
    placeImage->Object().SetActive(icon != nullptr);
}

std::string PastCompetitionPanel::GetProgressText() const {
    // Only the exact scope "team" takes the team format; any other, even an empty one, counts as
    // individual.
    return SafeString::Format(_activity.scope == "team" ? teamCompetitionResultFormat : individualCompetitionResultFormat,
                              _activity.DisplayPosition());
}
std::string PastCompetitionPanel::GetActivityText() const { return Texts::PastActivity_Type_Competition(); }

// A contest has no Details, so its values are passed one by one, with setter and date empty.
// GetProgressText is not overridden here, which leaves that part of the header empty.
void PastContestPanel::Show(const PastActivityModels::Contest& activity, Subject subject,
                            const std::shared_ptr<Activities::ContestActivity>& contest) {
    // A negative count is taken as 0. Without answers the accuracy is -1, which also avoids
    // dividing by zero. The cast keeps the fraction: 9 of 12 gives 0.75 and so 75, where whole
    // numbers would give 0.
    int answered = std::max(activity.attempt_count, 0), correct = activity.correct_count;
    PastActivityPanel::Show(activity.title, "", subject, answered, correct,
                            answered > 0 ? PastActivityModels::InPercent(double(correct) / answered) : -1, "");
    // The nested panel may be missing from the scene; the numbers above are shown all the same.
    if (!contestPanel) return;
    contestPanel->Object().SetActive(true);
    contestPanel->Show(contest, nullptr);
}

// The cache is cleared by a static call, so it is not tied to this one panel. The base version
// must still run, since it sets the object inactive.
void PastContestPanel::OnDisabled() {
    Vovez::LearningSummary::Contest::ContestLeaderboardRetriever::ClearCache();
    PastActivityPanel::OnDisabled();
}
std::string PastContestPanel::GetActivityText() const { return Texts::PastActivity_Type_Contest(); }

REGISTER_TYPE(PastActivityPanel)
REGISTER_TYPE(PastTargetPanel)
REGISTER_TYPE(PastAssessmentPanel)
REGISTER_TYPE(PastChallengePanel)
REGISTER_TYPE(PastCompetitionPanel)
REGISTER_TYPE(PastContestPanel)

}
