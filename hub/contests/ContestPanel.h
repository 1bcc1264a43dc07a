#pragma once
#include "hub/contests/ContestExplainerPopup.h"
#include "hub/contests/ContestLeaderboardArea.h"
#include "hub/contests/ContestPrizePopup.h"
#include "hub/contests/ContestProgressArea.h"
#include "hub/tasks/LearningSummaryDispatcher.h"
#include "hub/tasks/PhaseSkillMessage.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

/// A contest: how far the learner is, the prizes on the way, and who leads. In content it is `vovez/ContestPanel`.
///
///     _contestPanel->Show(contest, nullptr);          // one that is over says nothing of what is being learnt
class ContestPanel : public Component {
public:
    void Show(const std::shared_ptr<Activities::ContestActivity>& contest, const ActivityProgressionStatus* status);
    /// Opens the prize that lies there.
    void OnMilestoneClicked(const ContestMilestone& milestone);

    /// For looking at it without a school.
    bool IsDemoMode() const { return isDemoMode; }
    void LoadLeaderboardWithDemoData(ContestLeaderboardType type);

    void OnCreated() override;
    void OnDisabled() override { ClosePopups(); }

private:
    void ClosePopups();

    Ref<Text> _name;
    /// This one and the pop-ups may be missing.
    Ref<PhaseSkillMessage> _phaseSkillMessage;
    Ref<ContestProgressArea> _progressArea;
    Ref<ContestLeaderboardArea> _leaderboardArea;
    Ref<ContestExplainerPopup> _explainerPopup;
    Ref<ContestPrizePopup> _prizePopup;
    Ref<Graphic> _viewportImage;
    bool isDemoMode = false;
    ContestProgressBarData demoLeaderboardData;
    /// Lists of places, as JSON.
    std::string demoStudentResponseStr, demoTeamResponseStr, demoDailyResponseStr;
    std::shared_ptr<Activities::ContestActivity> _contest;
    DESCRIBE(ContestPanel, (Component), _name, _phaseSkillMessage, _progressArea, _leaderboardArea, _explainerPopup,
             _prizePopup, _viewportImage, isDemoMode, demoLeaderboardData, demoStudentResponseStr, demoTeamResponseStr, demoDailyResponseStr)
};

}
