/*
 * Picks and fills the panel that fits the current task, after waiting to learn where the learner
 * stands. DisplayActivity shows the spinner and starts a new dispatcher; OnFrame polls it, then
 * shows either the error panel or the notice that Fill chooses by the task's class, subtype or
 * phase. The dispatcher is both the sign that an answer is awaited and the source of the status,
 * so it has to live until Fill is through.
 */
#include "hub/tasks/LearningSummaryPanel.h"

#include "engine/log/Log.h"
#include "hub/contests/CompetitionPanel.h"
#include "hub/contests/ContestPanel.h"
#include "hub/tasks/ChallengePanels.h"
#include "hub/tasks/PracticePanels.h"
#include "hub/tasks/TestPanels.h"
#include "hub/tasks/TrainingPanels.h"

namespace Kelvex::Vovez::LearningSummary {

using namespace Activities;

void LearningSummaryPanel::DisplayActivity(const ActivityRef& activity) {
    if (_currentNotice) _currentNotice->SetActive(false);
    _errorPanel->SetActive(false);
    _loadingSpinner->SetActive(true);
    // Replacing the dispatcher drops the one before it, so OnFrame cannot act on a late answer for
    // a task that was left.
    _learningSummaryDispatcher = std::make_unique<LearningSummaryDispatcher>();
    _learningSummaryDispatcher->Start(activity.get());
}

std::optional<LearningSummary::ActivityProgressionStatus> LearningSummaryPanel::ActivityProgressionStatus() const {
    // None before the first DisplayActivity too. While the answer is still out, the status is
    // built from a dispatcher that is not Done yet.
    if (!_learningSummaryDispatcher) return {};
    return LearningSummary::ActivityProgressionStatus(*_learningSummaryDispatcher);
}

void LearningSummaryPanel::OnFrame() {
    if (!_learningSummaryDispatcher || !_learningSummaryDispatcher->Done) return;
    auto current = Activity::Current();
    // Failure is looked at first, so it shows even without a current task. With an answer but no
    // task, the dispatcher stays and the next frame tries again.
    if (_learningSummaryDispatcher->Failed) {
        _loadingSpinner->SetActive(false);
        _errorPanel->SetActive(true);
    } else if (current) {
        ShowActivity(current);
    } else {
        return;
    }
    // Must come last, since Fill reads the dispatcher. From here on OnFrame returns at once until
    // the next DisplayActivity.
    _learningSummaryDispatcher.reset();
}

void LearningSummaryPanel::ShowActivity(const ActivityRef& activity) {
    _loadingSpinner->SetActive(false);
    _errorPanel->SetActive(false);
    if (_currentNotice) _currentNotice->SetActive(false);
    ActivateActivityNotice(Fill(activity).Object());
}

void LearningSummaryPanel::ActivateActivityNotice(SceneObject& notice) {
    // Remembered so that the next DisplayActivity or ShowActivity can hide it. The notice before
    // it is not hidden here.
    _currentNotice = notice;
    notice.SetActive(true);
}

/// The panel for a task, filled in.
Component& LearningSummaryPanel::Fill(const ActivityRef& activity) {
    LearningSummary::ActivityProgressionStatus status(*_learningSummaryDispatcher);
    auto show = [](auto& panel, const auto&... with) -> Component& {
        panel->Show(with...);
        return *panel;
    };
    // This matches the exact class, which is what makes the static casts below valid; a class
    // derived from one of these would get the fallback panel. The task must not be null.
    auto& kind = typeid(*activity);
    if (kind == typeid(AssessmentActivity)) return FillAssessment(static_cast<AssessmentActivity&>(*activity));
    if (kind == typeid(TrainingActivity)) return FillTraining(static_cast<TrainingActivity&>(*activity));
    if (kind == typeid(MtcAssessmentActivity))
        return show(_mtcAssessmentNoticeContainer, static_cast<MtcAssessmentActivity&>(*activity));
    if (kind == typeid(TablesActivity)) return show(_tablesNoticeContainer, static_cast<TablesActivity&>(*activity));
    if (kind == typeid(ContestActivity))
        return show(_contestNoticeContainer, std::static_pointer_cast<ContestActivity>(activity), &status);
    if (kind == typeid(CompetitionActivity))
        return show(_competitionNoticeContainer, static_cast<CompetitionActivity&>(*activity), status);
    if (kind == typeid(ChallengeActivity))
        return show(_challengeNoticeContainer, static_cast<ChallengeActivity&>(*activity), status);
    return show(_fallbackNoticeContainer, *activity);
}

Component& LearningSummaryPanel::FillAssessment(const AssessmentActivity& activity) {
    for (auto [subtype, panel] : {std::pair{AssessmentActivity::SUBTYPE_DIAGNOSTIC_PRETEST, _pretestDiagnosticAssessmentNoticeContainer},
                                  {AssessmentActivity::SUBTYPE_DIAGNOSTIC_MAIN, _mainDiagnosticAssessmentNoticeContainer}})
        if (activity.subtype == subtype) {
            panel->Show(activity);
            return *panel;
        }
    // An unknown subtype still gets the standard panel, but leaves a warning in the log.
    if (activity.subtype != AssessmentActivity::SUBTYPE_STANDARD)
        Log::Warning("Assessment subtype not explicitly handled, falling back: " + activity.subtype);
    _assessmentNoticeContainer->Show(activity);
    return *_assessmentNoticeContainer;
}

Component& LearningSummaryPanel::FillTraining(const TrainingActivity& activity) {
    auto& phase = _learningSummaryDispatcher->Phase;
    // These three phases hand on the dispatcher, from which their panels take the skill. For
    // "diagnostic" and for other names, such as "uniform", the panel gets null instead.
    for (auto& [name, panel] : {std::pair{"focus", _focusNoticeContainer}, {"revise", _reviseNoticeContainer},
                                {"intervention", _interventionNoticeContainer}})
        if (phase == name) {
            panel->Show(activity, _learningSummaryDispatcher.get());
            return *panel;
        }
    auto& panel = phase == "diagnostic" ? _diagnosticNoticeContainer : _fallbackTrainingNoticeContainer;
    panel->Show(activity, nullptr);
    return *panel;
}

REGISTER_TYPE(LearningSummaryPanel)

}
