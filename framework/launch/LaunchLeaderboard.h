#pragma once
#include "framework/leaderboards/LeaderboardPanel.h"

namespace Kelvex::GameLaunchScreen {
using namespace Engine;
using Synchronisation::LeaderboardResponse;

/// The best score of friends or of the school, at a glance.
class GLS_LeaderboardPreview : public Component {
public:
    void SetHeader(const std::string& header);
    void SetScore(const std::string& score);
    void SetBackground(bool userHasBestScore);

private:
    Ref<Text> headerText;
    std::vector<Ref<Text>> scoreTexts;
    /// Its usual look, and the one for a child who leads.
    Ref<SceneObject> standardParent, userScoreParent;
    DESCRIBE(GLS_LeaderboardPreview, (Component), headerText, scoreTexts, standardParent, userScoreParent)
};

/// The leaderboards on the launch screen: two previews, and all of it behind a button.
class GLS_LeaderboardManager : public Component {
public:
    void Initialise(const GamesFramework::Common::GameMetadata& game);
    void ShowLeaderboard() { SetOpen(true); }
    void HideLeaderboard() { SetOpen(false); }
    void ToggleLeaderboardVisibility();
    /// The leaderboard covers the game's menu while it is open.
    Event<> onOpened, onClosed;

    void OnCreated() override;
    void OnStarted() override { HideLeaderboard(); }

private:
    void Preview(GLS_LeaderboardPreview& preview, const LocalisedText& header, bool& isDropped, const LeaderboardResponse& board);
    void Drop(GLS_LeaderboardPreview& preview, bool& isDropped);
    void SetOpen(bool open);
    void MoveButton(float height) const;
    bool NoPreviewsToShow() const { return _hideSchoolElement && _hideFriendsElement; }

    Ref<Text> gameTitleText;
    /// Where the previews would be, when nobody else has a score; may be missing.
    Ref<SceneObject> invitation;
    Ref<SceneObject> leaderboardPopupParent, leaderboardPreviewsParent, leaderboardPreviewLoadingSpinner, mainLeaderboardsButtonObj;
    Ref<Leaderboard::LeaderboardPanel_V2> leaderboard;
    Ref<GLS_LeaderboardPreview> friendsBestPreview, schoolBestPreview;
    LocalisedText friendsBestHeader, schoolBestHeader;
    float raisedButtonHeight = 1, loweredButtonHeight = -120;
    std::optional<GamesFramework::Common::GameMetadata> _gameMetadata;
    bool _hideSchoolElement = false, _hideFriendsElement = false;
    DESCRIBE(GLS_LeaderboardManager, (Component), onOpened, onClosed, gameTitleText, invitation, leaderboardPopupParent,
             leaderboardPreviewsParent, leaderboardPreviewLoadingSpinner, mainLeaderboardsButtonObj, leaderboard,
             friendsBestPreview, schoolBestPreview, friendsBestHeader, schoolBestHeader, raisedButtonHeight,
             loweredButtonHeight, ToggleLeaderboardVisibility)
};

}
