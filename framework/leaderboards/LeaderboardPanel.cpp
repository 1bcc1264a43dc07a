/*
 * Fetches three boards for a game, keeps each with the state of its request, and draws the one
 * whose tab is chosen. An answer passes through the virtual method for its board into the arrays
 * and is drawn at once only if its tab is current; otherwise it waits until that tab is picked.
 * LeaderboardPanel_V2 builds on these steps: it passes answers on as events, picks the opening
 * tab, colours the rows and reports what the user does. Initialise has to come first, as rows need
 * the stored game to format scores.
 */
#include "framework/leaderboards/LeaderboardPanel.h"

#include "core/text/SafeString.h"
#include "engine/maths/Colours.h"
#include "engine/object/World.h"
#include "engine/time/DateTime.h"
#include "online/api/WebAPI.h"
#include "online/metrics/Metrics.h"
#include "online/metrics/MetricsRecords.h"
#include "online/records/IGameSession.h"
#include "online/user/User.h"
#include "online/user/UserManagement.h"

namespace Kelvex::Leaderboard {

namespace {

struct LeaderboardInteractionMetricsPayload : ::Common::MetricsPayload {
    std::string most_relevant_tab, location;
    DESCRIBE(LeaderboardInteractionMetricsPayload, (MetricsPayload), most_relevant_tab, location)
};

}

REGISTER_TYPE(LeaderboardInteractionMetricsPayload)
REGISTER_TYPE(LeaderboardPanel)
REGISTER_TYPE(LeaderboardPanel_V2)
REGISTER_TYPE(MonthlyLeaderboardButton)

std::string ToMetricString(LeaderboardLocation location) {
    return location == LeaderboardLocation::GameLaunchScreen ? "game-launch-screen"
           : location == LeaderboardLocation::GameEndScreen  ? "game-end-screen"
                                                             : "unassigned";
}

void LeaderboardPanel::Initialise(const GamesFramework::Common::GameMetadata& game) {
    using ::Synchronisation::WebAPI;
    _game = game;
    // Value-initialising sets each state to Waiting, the first enumerator. It happens before the
    // requests, so that an early answer is not wiped out again.
    _leaderboardRequestStates = {};
    auto order = game.ScoreSortOrder;
    // The callbacks name the base methods, but these are virtual, so a derived panel gets the
    // answers in its overrides.
    WebAPI::GetWorldLeaderboard(game.GameId, _maximumEntries, order, {this, &LeaderboardPanel::ReceiveWorldLeaderboard},
                                {this, &LeaderboardPanel::FailWorldLeaderboard});
    WebAPI::GetSchoolLeaderboard(game.GameId, _maximumEntries, order, {this, &LeaderboardPanel::ReceiveSchoolLeaderboard},
                                 {this, &LeaderboardPanel::FailSchoolLeaderboard});
    WebAPI::GetFriendsLeaderboard(game.GameId, _maximumEntries, order, {this, &LeaderboardPanel::ReceiveFriendsLeaderBoard},
                                  {this, &LeaderboardPanel::FailFriendsLeaderboard});
}

void LeaderboardPanel::Receive(int index, const LeaderboardResponse& board) {
    // at() throws on a bad index, which keeps the unchecked access below in range. Board and state
    // are both stored before drawing, because SwitchLeaderboard reads them.
    _leaderboards.at(std::size_t(index)) = board;
    _leaderboardRequestStates[std::size_t(index)] = RequestState::Received;
    ShowIfCurrent(index);
}
void LeaderboardPanel::Fail(int index) {
    // A board from an earlier request stays in its array, but this state keeps it from being
    // drawn.
    _leaderboardRequestStates.at(std::size_t(index)) = RequestState::Failed;
    ShowIfCurrent(index);
}
void LeaderboardPanel::ShowIfCurrent(int index) {
    if (index == _leaderboardSelector->CurrentIndex()) SwitchLeaderboard();
}

void LeaderboardPanel::SwitchLeaderboard() {
    for (int i = 0; i < _contentPanel->ChildCount(); ++i) {
        // Hidden as well as destroyed, so old rows cannot show beside the new ones should
        // destruction take effect later.
        _contentPanel->Child(i).SetActive(false);
        Destroy(_contentPanel->Child(i));
    }
    int index = _leaderboardSelector->CurrentIndex();
    switch (_leaderboardRequestStates.at(std::size_t(index))) {
        case RequestState::Waiting: return Add(_loadingTemplate);
        case RequestState::Received: return PopulateLeaderboard(index);
        // A failed request looks the same to the child as an empty board.
        case RequestState::Failed: return Add(_noScoresTemplate);
    }
}

void LeaderboardPanel::Add(const Ref<SceneObject>& notice) { Copy(*notice, _contentPanel.Get()); }

void LeaderboardPanel::PopulateLeaderboard(int boardIndex) {
    auto& scores = _leaderboards.at(std::size_t(boardIndex)).scores;
    if (scores.empty()) return Add(_noScoresTemplate);
    auto user = ::Common::User::Current();
    for (std::size_t i = 0; i < scores.size(); ++i) {
        auto& entry = scores[i];
        // Without a user no row counts as one's own, and all use the common template.
        bool isOwn = user && user->Id == entry.user_id;
        auto& row = Copy(isOwn ? _playerScoreMineTemplate : _playerScoreTemplate, _contentPanel.Get());
        row.SetName(entry.user_name);
        // Places are passed counted from 0, so the best row gets 0.
        row.SetRank(int(i));
        row.SetScore(float(entry.score), _game->FormatScore(entry.score));
        row.SetAvatar(entry.user_id);
        row.SetIsLocal(entry.user_id);
        Decorate(row, int(i), int(scores.size()), isOwn);
    }
}

void LeaderboardPanel_V2::Decorate(EndScreen::PlayerScoreElement& row, int place, int count, bool isOwn) {
    // With 10 rows the share given to Mix runs from 0 to 9/11, so the last row stops short of
    // endColour.
    row.SetColour(isOwn ? ownColour : Mix(startColour, endColour, float(place) / float(count + 1)));
    // Offsets repeat when there are more rows than entries: with 3 entries, place 4 takes entry 1.
    // Neither list may be empty, as the remainder would divide by zero.
    row.SetOffsets(posOffsets[std::size_t(place) % posOffsets.size()], rotOffsets[std::size_t(place) % rotOffsets.size()]);
}

void LeaderboardPanel_V2::OnStarted() {
    auto user = ::Common::User::Current();
    // Needs the selector's buttons to exist already, since hiding an index without a button does
    // nothing.
    if (user && !user->HasSchool) _leaderboardSelector->HideButton(_schoolBoardIndex);
}

void LeaderboardPanel_V2::ReceiveWorldLeaderboard(const LeaderboardResponse& board) {
    LeaderboardPanel::ReceiveWorldLeaderboard(board);
    onWorldLeaderboardReceived(board);
    // Proposed even if nobody else is on it, unlike the other two boards, so there is a tab to
    // fall back on.
    Propose(_worldBoardIndex);
}
void LeaderboardPanel_V2::ReceiveSchoolLeaderboard(const LeaderboardResponse& board) {
    LeaderboardPanel::ReceiveSchoolLeaderboard(board);
    onSchoolLeaderboardReceived(board);
    if (board.IncludesOtherUsers()) Propose(_schoolBoardIndex);
}
void LeaderboardPanel_V2::ReceiveFriendsLeaderBoard(const LeaderboardResponse& board) {
    LeaderboardPanel::ReceiveFriendsLeaderBoard(board);
    onFriendsLeaderboardReceived(board);
    if (board.IncludesOtherUsers()) Propose(_friendBoardIndex);
}
void LeaderboardPanel_V2::FailWorldLeaderboard(int code, const std::string& message) {
    LeaderboardPanel::FailWorldLeaderboard(code, message);
    onWorldLeaderboardFailed(code, message);
}
void LeaderboardPanel_V2::FailSchoolLeaderboard(int code, const std::string& message) {
    LeaderboardPanel::FailSchoolLeaderboard(code, message);
    onSchoolLeaderboardFailed(code, message);
}
void LeaderboardPanel_V2::FailFriendsLeaderboard(int code, const std::string& message) {
    LeaderboardPanel::FailFriendsLeaderboard(code, message);
    onFriendsLeaderboardFailed(code, message);
}

/// Friends count more than the school, and the school more than everybody, whatever comes first.
void LeaderboardPanel_V2::Propose(int boardIndex) {
    // With the default indexes and a start of -1, a school answer weighs 2 against 0 and sets 1; a
    // world answer then weighs only 1 and changes nothing; friends weigh 3 and set 2. The selector
    // reads StartingIndex when it starts, so later proposals alter the reported tab name but not
    // the open tab.
    auto weight = [this](int index) { return index == _friendBoardIndex ? 3 : index == _schoolBoardIndex ? 2 : index < 0 ? 0 : 1; };
    int& start = _leaderboardSelector->StartingIndex;
    if (weight(boardIndex) > weight(start)) start = boardIndex;
    _mostRelevantTabName = TabName(start);
}

std::string LeaderboardPanel_V2::TabName(int boardIndex) const {
    return boardIndex == _friendBoardIndex ? "friend" : boardIndex == _schoolBoardIndex ? "school" : "world";
}

void LeaderboardPanel_V2::SwitchLeaderboard() {
    LeaderboardPanel::SwitchLeaderboard();
    // Redraws while the panel is hidden, as when an answer comes early, are not reported as a
    // choice.
    if (Object().IsActiveInScene()) ProcessSelectedTabMetric(_leaderboardSelector->CurrentIndex());
}

void LeaderboardPanel_V2::ProcessSelectedTabMetric(int tabIndex) const {
    auto name = TabName(tabIndex);
    // The event uses the plural, "select-friends", while the payload's tab name stays "friend".
    Report("select-" + (name == "friend" ? "friends" : name));
}

void LeaderboardPanel_V2::Report(const std::string& event) const {
    // Without the flag nothing is built or sent.
    if (!Core::UserManagement::GetFlag(Core::FeatureFlags::LEADERBOARD_INTERACTION_METRICS)) return;
    auto payload = std::make_shared<LeaderboardInteractionMetricsPayload>();
    auto session = World::Now().Find<GamesFramework::IGameSession>();
    payload->game = session ? session->GameId() : "";
    // Still empty if no board has been proposed yet.
    payload->most_relevant_tab = _mostRelevantTabName;
    payload->location = ToMetricString(leaderboardLocation);
    payload->user_type = ::Common::Metrics::UserKind();
    ::Common::Metrics::RecordEventAWS({{"game-leaderboard-interaction", 1, event, payload}}, false);
}

void MonthlyLeaderboardButton::OnEnabled() {
    if (!leaderboardText) return;
    auto& language = Language::Now();
    // Month 3 reads Common/Month_3. If that has no text, a translated fallback is tried, then a
    // fixed English word, so the format gets a non-empty argument.
    auto month = language.Text("Common/Month_" + std::to_string(DateTime::Now().Month()));
    if (month.empty()) month = language.Text("GameLaunchScreen/Leaderboards_ButtonFallbackArgument");
    if (month.empty()) month = "Monthly";
    leaderboardText->SetText(Utils::SafeString::Format(LocalisedText{"GameLaunchScreen/Leaderboards_ButtonFormat", ""}, month));
}

}
