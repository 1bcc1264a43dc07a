/*
 * Shows a competition's figures from the activity record, then fetches its leaderboard and builds
 * one row for each entry. The spinner, the retry button and the empty message take turns in one
 * place while the rows are absent. A request counter ties each answer to the load that asked for
 * it, so a slow answer cannot overwrite a newer one.
 */
#include "hub/contests/CompetitionPanel.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "hub/tasks/TestPanels.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::LearningSummary {

using GamesFramework::Utils::OrdinalsExtensions;
using Synchronisation::CompetitionLeaderboardEntry;
using Synchronisation::CompetitionLeaderboardResponse;

void CompetitionPanel::Show(const Activities::CompetitionActivity& activity, const ActivityProgressionStatus& status) {
    namespace Texts = ScriptLocalization::Vovez;
    _title->SetText(activity.Title());
    ActivityPanelHelpers::ShowDeadline(*_dueDate, activity, Texts::Competition_Deadline_Format());
    _questionsAnswered->SetText(std::to_string(activity.score));
    _phaseSkillMessage->SetInfo(status.Phase(), status.SkillDescription(), activity.subject);

    // A score of 0 counts as not started, and then neither rank is shown.
    bool isStarted = activity.score != 0;
    auto rank = OrdinalsExtensions::AddOrdinal(activity.rank);
    _notStarted->SetActive(!isStarted);
    _teamRankText->Object().SetActive(isStarted && activity.has_teams);
    _personalRankText->Object().Parent()->SetActive(isStarted && !activity.has_teams);
    if (activity.has_teams) _teamRankText->SetText(::Utils::SafeString::Format(Texts::Competition_HasTeams_Format(), rank));
    else _personalRankText->SetText(rank);

    // Kept before loading, because the retry button calls LoadLeaderboard without an activity.
    _competition = activity.id;
    LoadLeaderboard();
}

void CompetitionPanel::ClearRows() {
    for (auto& row : _leaderboardItems)
        if (row) Destroy(row->Object());
    _leaderboardItems.clear();
    _leaderboardContainer->SetSizeAlong(1, 0);
}

// A null pointer matches none of the three and so hides them all.
void CompetitionPanel::ShowInstead(const SceneObject* shown) {
    for (auto& object : {_loadingSpinner, _retryButton, _noPlayersMessage}) object->SetActive(object == shown);
}

void CompetitionPanel::LoadLeaderboard() {
    ClearRows();
    ShowInstead(_loadingSpinner.Get());
    // If a retry raises the counter to 2 while request 1 is under way, the answer to 1 no longer
    // matches and is dropped. A late failure is still logged but leaves the display alone.
    int request = ++_request;
    auto take = [this, request](const CompetitionLeaderboardResponse& board) {
        if (request == _request) OnLeaderboardLoaded(board);
    };
    auto fail = [this, request](int code, const std::string& message) {
        Log::Error("Failed to load leaderboard: " + std::to_string(code) + " - " + message);
        if (request == _request) ShowInstead(_retryButton.Get());
    };
    ::Synchronisation::WebAPI::GetCompetitionLeaderboard(_competition, {this, take}, {this, fail});
}

void CompetitionPanel::OnLeaderboardLoaded(const CompetitionLeaderboardResponse& board) {
    auto& entries = board.leaderboard;
    int count = int(entries.size()), place = 0;
    ShowInstead(entries.empty() ? _noPlayersMessage.Get() : nullptr);
    auto user = ::Common::User::Current();
    // Without a user no row is marked. A team also counts as the learner's own when one of its
    // participants has the user's id.
    auto isOwn = [&](const CompetitionLeaderboardEntry& entry) {
        auto isMe = [&](auto& participant) { return participant.user_id == user->Id; };
        return user && (entry.name == user->DisplayName ||
                        (board.team_based && std::any_of(entry.participants.begin(), entry.participants.end(), isMe)));
    };
    // Scores of 50, 40, 40 and 30 get places 1, 2, 2 and 4. Each score is compared only with the
    // one before, so equal scores must arrive next to each other.
    for (int i = 0; i < count; ++i) {
        auto& entry = entries[std::size_t(i)];
        // The same score is the same place.
        if (i == 0 || entry.score != entries[std::size_t(i - 1)].score) place = i + 1;
        auto& row = Copy(_leaderboardItemTemplate, &_leaderboardContainer->Object());
        row.Show(OrdinalsExtensions::AddOrdinal(place), entry.name, Format("{0:n0}", {entry.score}));
        _rows.Dress(row, i, count, isOwn(entry));
        _leaderboardItems.push_back(row);
    }
    // The container's length follows the row count: five rows of height 40 make 200.
    _leaderboardContainer->SetSizeAlong(1, _leaderboardItemTemplate->Height() * float(count));
}

REGISTER_TYPE(CompetitionPanel)

}
