#pragma once
#include "hub/contests/LeaderboardItem.h"
#include "hub/tasks/PhaseSkillMessage.h"
#include "hub/tasks/LearningSummaryDispatcher.h"
#include "online/records/LeaderboardRecords.h"

namespace Kelvex::Vovez::LearningSummary {

/// What the hub shows of a competition: who leads, and where the learner stands.
class CompetitionPanel : public Component {
public:
    void Show(const Activities::CompetitionActivity& activity, const ActivityProgressionStatus& status);
    /// Once more, after a failure.
    void LoadLeaderboard();

private:
    void OnLeaderboardLoaded(const Synchronisation::CompetitionLeaderboardResponse& board);
    void ClearRows();
    /// One of the three, or none of them.
    void ShowInstead(const SceneObject* shown);

    Ref<Text> _title, _dueDate, _questionsAnswered;
    /// The personal rank is shown with its parent.
    Ref<Text> _teamRankText, _personalRankText;
    Ref<PhaseSkillMessage> _phaseSkillMessage;
    Ref<SceneObject> _notStarted;
    Ref<Rectangle> _leaderboardContainer;
    Ref<CompetitionLeaderboardItem> _leaderboardItemTemplate;
    LeaderboardStyle _rows;
    Ref<SceneObject> _noPlayersMessage, _loadingSpinner, _retryButton;
    std::vector<Ref<CompetitionLeaderboardItem>> _leaderboardItems;
    std::string _competition;
    /// Counts what was asked for: only the last answer is shown.
    int _request = 0;
    DESCRIBE(CompetitionPanel, (Component), _title, _dueDate, _questionsAnswered, _teamRankText, _personalRankText,
             _phaseSkillMessage, _notStarted, _leaderboardContainer, _leaderboardItemTemplate, _rows, _noPlayersMessage,
             _loadingSpinner, _retryButton, LoadLeaderboard)
};

}
