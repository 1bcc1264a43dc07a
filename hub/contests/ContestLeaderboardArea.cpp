/*
 * Runs the contest leaderboards: tabs choose the type, an optional selector the scope, and both
 * lead to OnLeaderboardTabSelected, which clears the board and asks the retriever for entries.
 * Answers count only while type, scope and contest are still the ones asked for.
 * PopulateLeaderboard then fills a pool of reusable rows and refreshes the rank badges from the
 * learner's own entry. Opening, tab choices, retries and scope changes are recorded as metrics,
 * with a flag for the choice made by the app itself.
 */
#include "hub/contests/ContestLeaderboardArea.h"

#include <charconv>

#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "hub/contests/ContestPanel.h"
#include "online/metrics/Metrics.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

namespace {

/// The whole text as a number; none when it is not one.
std::optional<int> ReadNumber(std::string_view text) {
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Both checks are needed: "12a" parses without an error but stops early. Empty text and
    // numbers too large for an int give none as well.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

struct ContestLeaderboardInteractionMetricsPayload : ::Common::MetricsPayload {
    /// Whether the app itself opened the tab.
    bool called_by_default = false;
    DESCRIBE(ContestLeaderboardInteractionMetricsPayload, (MetricsPayload), called_by_default)
};

}

// "3rd" splits into "3" and "rd" and is shown with raised letters. "11th" is past the limit, "3"
// has no letters and "-" has no number, so these hide the badge.
void ContestRankDisplay::UpdateRank(const std::string& rank) {
    std::string digits, letters;
    for (char c : rank) (std::isdigit(static_cast<unsigned char>(c)) ? digits : letters) += c;
    bool hasLetters = std::any_of(letters.begin(), letters.end(), [](unsigned char c) { return std::isalpha(c); });
    auto number = ReadNumber(digits);
    bool shows = hasLetters && number && *number <= MIN_RANK_TO_DISPLAY;
    if (shows) text->SetText(Format(TEXT_PATTERN, {digits, letters}));
    Object().SetActive(shows);
}

void ContestLeaderboardTab::SetHighlight(bool highlighted) {
    background->SetColour(highlighted ? highlightedColor : normalColor);
    Rectangle::Of(Object())->SetSizeDelta(highlighted ? highlightedSizeDelta : normalSizeDelta);
    if (highlighted) Object().MoveToLast();
    else Object().SetIndex(deselectedIndexPos);
    // The old connector goes first, so a tab highlighted twice in a row still has just one.
    Destroy(guidelineConnectorInstance);
    guidelineConnectorInstance = nullptr;
    if (!highlighted || !guidelineConnector) return;
    guidelineConnectorInstance = Copy(*guidelineConnector, guidelineConnectorParent.Get());
    guidelineConnectorInstance->SetActive(true);
}

void ContestLeaderboardTab::OnTabPressed() { leaderboardArea->OnLeaderboardTabSelected(tabType, false); }

void ContestLeaderboardArea::OnCreated() {
    _leaderboardOuterParent->SetActive(false);
    // Initialise may have run already; what it showed must not be hidden again.
    if (_contest) return;
    if (_fullResultsButton) _fullResultsButton->Object().Parent()->SetActive(false);
    _studentRankDisplay->Hide();
    _teamRankDisplay->Hide();
}

// The cache is shared by the whole process, so without this a later area would show the old
// boards.
void ContestLeaderboardArea::OnDestroyed() { ContestLeaderboardRetriever::ClearCache(); }

void ContestLeaderboardArea::Initialise(const std::shared_ptr<Activities::ContestActivity>& contest) {
    _contest = contest;
    _studentRankDisplay->UpdateRank(contest->personal.DisplayRank());
    _teamRankDisplay->UpdateRank(contest->team.DisplayRank());
    if (_fullResultsButton) _fullResultsButton->Object().Parent()->SetActive(ClientSupportsFullResults);
    // The flag sits on the selector and is set while it is read, so repeated calls to Initialise
    // add the handler only once.
    if (!_scopeSelector || std::exchange(_scopeSelector->Initialised, true)) return;
    _scopeSelector->OnScopeChanged.Add({this, &ContestLeaderboardArea::OnScopeSelectorChanged});
    _scopeSelector->Object().SetActive(false);
}

// Opening records two events: the opening itself, and the selection of the first tab with
// calledByDefault set.
void ContestLeaderboardArea::OnShowLeaderboardsButtonPressed() {
    if (_scopeSelector) _scopeSelector->EnableOrDisableBasedOnFlag();
    _leaderboardOuterParent->SetActive(true);
    RecordLeaderboardInteractionEvent(OPEN_LEADERBOARD_EVENT, false);
    OnLeaderboardTabSelected(_initialPanelTab->Type(), true);
}

// An id that is not wholly a number is treated like a missing contest.
std::optional<int> ContestLeaderboardArea::ContestId() const { return _contest ? ReadNumber(_contest->id) : std::nullopt; }

void ContestLeaderboardArea::OnLeaderboardTabSelected(ContestLeaderboardType type, bool calledByDefault) {
    if (!::Common::User::Current()) return;
    // Set before the request, because isAwaited and the badge choice in PopulateLeaderboard read
    // it.
    _selectedTabType = type;
    for (auto& tab : _tabs) tab->SetHighlight(tab->Type() == type);
    // The spinner and the clearing must come before the request: a cached answer arrives within
    // that call, and its rows would otherwise be hidden again.
    ShowInstead(_loadingSpinner.Get());
    ClearLeaderboard();
    RecordLeaderboardInteractionEvent(type == ContestLeaderboardType::School  ? SELECT_SCHOOL_EVENT
                                      : type == ContestLeaderboardType::Daily ? SELECT_DAILY_EVENT
                                                                              : SELECT_STUDENT_EVENT,
                                      calledByDefault);
    // Demo data takes the place of the request, so neither the retriever nor its cache is
    // involved.
    if (_contestPanel->IsDemoMode()) return _contestPanel->LoadLeaderboardWithDemoData(type);

    // Scope and contest are remembered as they are now. If the learner goes from the school tab to
    // the student tab, the late school answer is not shown. Going back to the school tab makes it
    // welcome again, and a second school answer merely redraws the board.
    auto scope = Scope();
    auto contest = ContestId();
    // The learner may have gone on to something else meanwhile.
    auto isAwaited = [=, this] { return type == _selectedTabType && scope == Scope() && contest == ContestId(); };
    auto take = [=, this](const ContestLeaderboardResponse& board) {
        if (isAwaited()) PopulateLeaderboard(board.leaderboard);
    };
    auto fail = [=, this](int code, const std::string& message) {
        Log::Error("Failed to load leaderboard: " + std::to_string(code) + " - " + message);
        if (isAwaited()) ShowInstead(_retryButtonParent.Get());
    };
    ContestLeaderboardRetriever::GetContestLeaderboard(type, scope, {this, take}, {this, fail}, contest);
}

void ContestLeaderboardArea::ShowInstead(const SceneObject* shown) {
    for (auto& object : {_loadingSpinner, _retryButtonParent, _noPlayersMessage}) object->SetActive(object == shown);
}

// Rows are hidden rather than destroyed, so that NextRow can use them again.
void ContestLeaderboardArea::ClearLeaderboard() {
    for (auto& row : _itemInstances) row->Object().SetActive(false);
}

/// A hidden one, or another one.
ContestLeaderboardItem& ContestLeaderboardArea::NextRow(std::size_t index) {
    // The index may be at most the number of rows, so callers count up from 0. With three rows and
    // five entries, the first three are reused and two are copied.
    if (index == _itemInstances.size())
        _itemInstances.push_back(Copy(_leaderboardItemTemplate, &_leaderboardContainer->Object()));
    auto& row = *_itemInstances[index];
    row.Object().SetActive(true);
    row.Straighten();
    return row;
}

void ContestLeaderboardArea::PopulateLeaderboard(const std::vector<ContestLeaderboardEntry>& entries) {
    ClearLeaderboard();
    ShowInstead(entries.empty() ? _noPlayersMessage.Get() : nullptr);
    int count = int(entries.size());
    for (int i = 0; i < count; ++i) {
        auto& entry = entries[std::size_t(i)];
        auto& row = NextRow(std::size_t(i));
        row.Show(entry.DisplayPosition(), entry.name, entry.score);
        row.FitName();
        _rows.Dress(row, i, count, entry.me);
        // The learner's own row updates a badge: the student board the personal one, the school
        // board the team's. Daily places are left out, as they are not a standing in the whole
        // contest.
        if (!entry.me || _selectedTabType == ContestLeaderboardType::Daily) continue;
        auto& badge = _selectedTabType == ContestLeaderboardType::Student ? _studentRankDisplay : _teamRankDisplay;
        badge->UpdateRank(entry.DisplayPosition());
    }
    // Only the rows in use count here, not the hidden ones left over from a longer board.
    _leaderboardContainer->SetSizeAlong(1, _leaderboardItemTemplate->Height() * float(count));
}

void ContestLeaderboardArea::RecordLeaderboardInteractionEvent(const std::string& event, bool calledByDefault) const {
    auto payload = std::make_shared<ContestLeaderboardInteractionMetricsPayload>();
    payload->user_type = ::Common::Metrics::UserKind();
    payload->called_by_default = calledByDefault;
    ::Common::Metrics::RecordEventAWS({{METRICS_EVENT_CATEGORY, 1, event, payload}}, false);
}

REGISTER_TYPE(ContestRankDisplay)
REGISTER_TYPE(ContestLeaderboardTab)
REGISTER_TYPE(ContestLeaderboardArea)
REGISTER_TYPE(ContestLeaderboardInteractionMetricsPayload)

}
