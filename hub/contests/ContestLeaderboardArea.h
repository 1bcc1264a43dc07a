#pragma once
#include "hub/contests/ContestLeaderboardScopeSelector.h"
#include "hub/contests/LeaderboardItem.h"
#include "online/metrics/MetricsRecords.h"
#include "online/records/Activity.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

class ContestPanel;
class ContestLeaderboardArea;

/// A good place: "3rd", with raised letters. It hides for all places after the tenth.
class ContestRankDisplay : public Component {
public:
    static constexpr const char* TEXT_PATTERN = "{0}<sup>{1}</sup>";
    static constexpr int MIN_RANK_TO_DISPLAY = 10;

    void UpdateRank(const std::string& rank);
    void Hide() { Object().SetActive(false); }

private:
    Ref<Text> text;
    DESCRIBE(ContestRankDisplay, (Component), text, Hide)
};

/// Opens one of the leaderboards. The one that is open lies on top of the others.
class ContestLeaderboardTab : public Component {
public:
    void SetHighlight(bool highlighted);
    void OnTabPressed();
    ContestLeaderboardType Type() const { return tabType; }

private:
    Ref<ContestLeaderboardArea> leaderboardArea;
    ContestLeaderboardType tabType = ContestLeaderboardType::School;
    Ref<Graphic> background;
    Colour normalColor, highlightedColor;
    Vec2 normalSizeDelta{0}, highlightedSizeDelta{0};
    /// What ties the open tab to its board; may be missing.
    Ref<SceneObject> guidelineConnectorParent, guidelineConnector;
    /// Its place among the tabs while it is not open.
    int deselectedIndexPos = 0;
    Ref<SceneObject> guidelineConnectorInstance;
    DESCRIBE(ContestLeaderboardTab, (Component), leaderboardArea, tabType, background, normalColor, highlightedColor,
             normalSizeDelta, highlightedSizeDelta, guidelineConnectorParent, guidelineConnector, deselectedIndexPos, OnTabPressed)
};

/// Who leads in a contest: schools, children, and who won each day.
class ContestLeaderboardArea : public Component {
public:
    static constexpr const char* METRICS_EVENT_CATEGORY = "contest-leaderboard-interaction";
    static constexpr const char *OPEN_LEADERBOARD_EVENT = "open", *SELECT_SCHOOL_EVENT = "select-school",
                                *SELECT_STUDENT_EVENT = "select-student", *SELECT_DAILY_EVENT = "select-daily";
    static constexpr bool ClientSupportsFullResults = false;

    void Initialise(const std::shared_ptr<Activities::ContestActivity>& contest);
    void OnShowLeaderboardsButtonPressed();
    void OnLeaderboardTabSelected(ContestLeaderboardType type, bool calledByDefault);
    void OnRetryPressed() { OnLeaderboardTabSelected(_selectedTabType, false); }
    void OnScopeSelectorChanged() { OnLeaderboardTabSelected(_selectedTabType, false); }
    void PopulateLeaderboard(const std::vector<ContestLeaderboardEntry>& entries);
    void ClearLeaderboard();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    ContestScope Scope() const { return _scopeSelector ? _scopeSelector->CurrentScope() : ContestScope::All; }
    std::optional<int> ContestId() const;
    ContestLeaderboardItem& NextRow(std::size_t index);
    void ShowInstead(const SceneObject* shown);
    void RecordLeaderboardInteractionEvent(const std::string& event, bool calledByDefault) const;

    Ref<ContestPanel> _contestPanel;
    Ref<ContestRankDisplay> _studentRankDisplay, _teamRankDisplay;
    /// May be missing.
    Ref<ContestLeaderboardScopeSelector> _scopeSelector;
    /// All of them, and the one that is open at first.
    std::vector<Ref<ContestLeaderboardTab>> _tabs;
    Ref<ContestLeaderboardTab> _initialPanelTab;
    Ref<SceneObject> _retryButtonParent, _noPlayersMessage, _loadingSpinner, _leaderboardOuterParent;
    Ref<Rectangle> _leaderboardContainer;
    Ref<ContestLeaderboardItem> _leaderboardItemTemplate;
    LeaderboardStyle _rows;
    /// May be missing.
    Ref<Button> _fullResultsButton;
    std::vector<Ref<ContestLeaderboardItem>> _itemInstances;
    ContestLeaderboardType _selectedTabType = ContestLeaderboardType::School;
    std::shared_ptr<Activities::ContestActivity> _contest;
    DESCRIBE(ContestLeaderboardArea, (Component), _contestPanel, _studentRankDisplay, _teamRankDisplay, _scopeSelector, _tabs,
             _initialPanelTab, _retryButtonParent, _noPlayersMessage, _loadingSpinner, _leaderboardOuterParent,
             _leaderboardContainer, _leaderboardItemTemplate, _rows, _fullResultsButton, OnShowLeaderboardsButtonPressed,
             OnRetryPressed)
};

}
