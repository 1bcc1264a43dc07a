#pragma once
#include "hub/tasks/LearningSummaryDispatcher.h"

namespace Kelvex::Vovez::LearningSummary {

class AssessmentPanel;
class DiagnosticAssessmentPanel;
class MtcAssessmentPanel;
class TablesPanel;
class FallbackActivityPanel;
class TrainingPanelBase;
class CompetitionPanel;
namespace Contest { class ContestPanel; }
namespace Challenge { class ChallengePanelManager; }

/// Shows what is to be done: one panel for each kind of task, once it is known where the learner stands in it. In content
/// it is `vovez/TaskPanel`.
///
///     _learningSummaryPanel->DisplayActivity(Activity::Current());
class LearningSummaryPanel : public Component {
public:
    /// Null when there is nothing to do; then it goes on waiting.
    void DisplayActivity(const std::shared_ptr<Activities::Activity>& activity);
    /// Shows one panel.
    void ActivateActivityNotice(SceneObject& notice);
    /// None once the panel is shown.
    std::optional<LearningSummary::ActivityProgressionStatus> ActivityProgressionStatus() const;

    void OnFrame() override;

private:
    using ActivityRef = std::shared_ptr<Activities::Activity>;
    void ShowActivity(const ActivityRef& activity);
    Component& Fill(const ActivityRef& activity);
    Component& FillAssessment(const Activities::AssessmentActivity& activity);
    Component& FillTraining(const Activities::TrainingActivity& activity);

    Ref<SceneObject> _loadingSpinner, _errorPanel;
    Ref<DiagnosticAssessmentPanel> _pretestDiagnosticAssessmentNoticeContainer, _mainDiagnosticAssessmentNoticeContainer;
    Ref<AssessmentPanel> _assessmentNoticeContainer;
    Ref<MtcAssessmentPanel> _mtcAssessmentNoticeContainer;
    Ref<CompetitionPanel> _competitionNoticeContainer;
    Ref<Challenge::ChallengePanelManager> _challengeNoticeContainer;
    Ref<TablesPanel> _tablesNoticeContainer;
    Ref<Contest::ContestPanel> _contestNoticeContainer;
    Ref<FallbackActivityPanel> _fallbackNoticeContainer;
    Ref<TrainingPanelBase> _diagnosticNoticeContainer, _focusNoticeContainer, _reviseNoticeContainer,
        _interventionNoticeContainer, _fallbackTrainingNoticeContainer;

    /// While an answer is awaited.
    std::unique_ptr<LearningSummaryDispatcher> _learningSummaryDispatcher;
    Ref<SceneObject> _currentNotice;
    DESCRIBE(LearningSummaryPanel, (Component), _loadingSpinner, _errorPanel, _pretestDiagnosticAssessmentNoticeContainer,
             _mainDiagnosticAssessmentNoticeContainer, _assessmentNoticeContainer, _mtcAssessmentNoticeContainer,
             _competitionNoticeContainer, _challengeNoticeContainer, _tablesNoticeContainer, _contestNoticeContainer,
             _fallbackNoticeContainer, _diagnosticNoticeContainer, _focusNoticeContainer, _reviseNoticeContainer,
             _interventionNoticeContainer, _fallbackTrainingNoticeContainer)
};

}
