/*
 * Spreads one contest over the areas and pop-ups of its panel, and keeps it so that a click on a
 * milestone can be recorded in it. Until Show has been called, as in demo mode, such a click only
 * opens the prize.
 */
#include "hub/contests/ContestPanel.h"

#include "engine/json/JsonText.h"
#include "online/api/WebAPI.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

void ContestPanel::OnCreated() {
    if (_viewportImage) _viewportImage->SetOn(true);
    if (isDemoMode) _progressArea->Show(demoLeaderboardData, {this, &ContestPanel::OnMilestoneClicked}, {});
}

void ContestPanel::Show(const std::shared_ptr<Activities::ContestActivity>& contest, const ActivityProgressionStatus* status) {
    _contest = contest;
    _name->SetText(contest->Title());
    _leaderboardArea->Initialise(contest);
    auto& own = contest->personal;
    _progressArea->Show({own.correct_answers, own.questions_attempted, contest->target, contest->milestones},
                        {this, &ContestPanel::OnMilestoneClicked}, contest->End());
    if (status && _phaseSkillMessage) _phaseSkillMessage->SetInfo(status->Phase(), status->SkillDescription(), "");
    if (_explainerPopup) _explainerPopup->Initialise(*contest);
    // Closes what may still be open from the contest before.
    ClosePopups();
}

void ContestPanel::ClosePopups() {
    if (_explainerPopup) _explainerPopup->Close();
    if (_prizePopup) _prizePopup->Close();
}

void ContestPanel::OnMilestoneClicked(const ContestMilestone& milestone) {
    if (_prizePopup) _prizePopup->Show(milestone.item_code);
    if (!_contest) return;
    // The bar hands back a copy of the milestone, so the kept one is looked up by its reward_id.
    // The exchange sets seen and yields the old value: the first click tells the server, a second
    // one finds true and sends nothing.
    for (auto& known : _contest->milestones)
        if (known.reward_id == milestone.reward_id && !std::exchange(known.seen, true))
            ::Synchronisation::WebAPI::MarkContestRewardAsSeen(milestone.reward_id, {}, {});
}

void ContestPanel::LoadLeaderboardWithDemoData(ContestLeaderboardType type) {
    auto& text = type == ContestLeaderboardType::School    ? demoTeamResponseStr
                 : type == ContestLeaderboardType::Student ? demoStudentResponseStr
                                                           : demoDailyResponseStr;
    // Text that cannot be read as a list gives an empty board.
    _leaderboardArea->PopulateLeaderboard(
        TolerantJson::Read<std::vector<ContestLeaderboardEntry>>(text).value_or(std::vector<ContestLeaderboardEntry>()));
}

REGISTER_TYPE(ContestPanel)

}
