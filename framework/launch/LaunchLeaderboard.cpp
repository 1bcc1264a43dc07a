/*
 * Fills the school and friends previews from the leaderboard's replies, and opens and closes the
 * full popup. OnCreated subscribes to the replies and leaves the spinner showing; Initialise then
 * supplies the game. A usable board goes to Preview, a failed or unusable one to Drop, which hides
 * its preview. Once no preview remains, the main button's height depends on whether the popup is
 * open.
 */
#include "framework/launch/LaunchLeaderboard.h"

#include "engine/animation/Animate.h"
#include "framework/launch/LaunchInstructions.h"
#include "online/user/User.h"

namespace Kelvex::GameLaunchScreen {

REGISTER_TYPE(GLS_LeaderboardPreview)
REGISTER_TYPE(GLS_LeaderboardManager)

void GLS_LeaderboardPreview::SetHeader(const std::string& header) {
    if (headerText) headerText->SetText(header);
}
void GLS_LeaderboardPreview::SetScore(const std::string& score) {
    for (auto& text : scoreTexts)
        if (text) text->SetText(score);
}
void GLS_LeaderboardPreview::SetBackground(bool userHasBestScore) {
    userScoreParent->SetActive(userHasBestScore);
    standardParent->SetActive(!userHasBestScore);
}

void GLS_LeaderboardManager::OnCreated() {
    // The callback keeps these references after OnCreated returns, so they must be members of this
    // class and not locals.
    auto preview = [this](Ref<GLS_LeaderboardPreview>& shown, LocalisedText& header, bool& isDropped) {
        return Callback<const LeaderboardResponse&>(this, [this, &shown, &header, &isDropped](const LeaderboardResponse& board) {
            Preview(*shown, header, isDropped, board);
        });
    };
    auto drop = [this](Ref<GLS_LeaderboardPreview>& shown, bool& isDropped) {
        return Callback<int, const std::string&>(this, [this, &shown, &isDropped](int, const std::string&) { Drop(*shown, isDropped); });
    };
    leaderboard->onSchoolLeaderboardReceived.Add(preview(schoolBestPreview, schoolBestHeader, _hideSchoolElement));
    leaderboard->onSchoolLeaderboardFailed.Add(drop(schoolBestPreview, _hideSchoolElement));
    leaderboard->onFriendsLeaderboardReceived.Add(preview(friendsBestPreview, friendsBestHeader, _hideFriendsElement));
    leaderboard->onFriendsLeaderboardFailed.Add(drop(friendsBestPreview, _hideFriendsElement));
    leaderboardPreviewsParent->SetActive(false);
    schoolBestPreview->Object().SetActive(false);
    friendsBestPreview->Object().SetActive(false);
    leaderboardPreviewLoadingSpinner->SetActive(true);
}

void GLS_LeaderboardManager::Initialise(const GamesFramework::Common::GameMetadata& game) {
    // Stored before the leaderboard starts, because Preview formats scores with it.
    _gameMetadata = game;
    leaderboard->Initialise(game);
    if (gameTitleText) gameTitleText->SetText(game.DisplayName());
}

void GLS_LeaderboardManager::Preview(GLS_LeaderboardPreview& preview, const LocalisedText& header, bool& isDropped,
                                     const LeaderboardResponse& board) {
    // A board without other users counts as nothing to show; the empty test also guards front()
    // below.
    if (!board.IncludesOtherUsers() || board.scores.empty()) return Drop(preview, isDropped);
    // Relies on the scores arriving best first.
    auto& best = board.scores.front();
    auto user = ::Common::User::Current();
    preview.SetScore(_gameMetadata->FormatScore(best.score));
    preview.SetHeader(header.Text());
    preview.SetBackground(user && user->Id == best.user_id);
    preview.Object().SetActive(true);
    // The first usable board is enough to end the wait; the other preview joins when its reply
    // comes.
    leaderboardPreviewsParent->SetActive(true);
    leaderboardPreviewLoadingSpinner->SetActive(false);
}

void GLS_LeaderboardManager::Drop(GLS_LeaderboardPreview& preview, bool& isDropped) {
    isDropped = true;
    preview.Object().SetActive(false);
    if (!NoPreviewsToShow()) return;
    leaderboardPreviewsParent->SetActive(false);
    leaderboardPreviewLoadingSpinner->SetActive(false);
    if (invitation) invitation->SetActive(true);
    // While the popup is open the button is left alone; SetOpen lowers it on closing.
    if (!leaderboardPopupParent->IsActive()) MoveButton(loweredButtonHeight);
}

void GLS_LeaderboardManager::SetOpen(bool open) {
    leaderboardPopupParent->SetActive(open);
    if (NoPreviewsToShow()) MoveButton(open ? raisedButtonHeight : loweredButtonHeight);
}

void GLS_LeaderboardManager::MoveButton(float height) const {
    auto* place = Rectangle::Of(*mainLeaderboardsButtonObj);
    place->SetAnchoredPosition({place->AnchoredPosition().x, height});
}

void GLS_LeaderboardManager::ToggleLeaderboardVisibility() {
    if (std::exchange(Locked(), true)) return;
    bool opens = !leaderboardPopupParent->IsActive();
    SetOpen(opens);
    if (opens) leaderboard->OnLeaderboardOpenedByUser(), onOpened();
    else leaderboard->OnLeaderboardClosedByUser(), onClosed();
    // The flag is held for 0.1 after the switch, so a quick second press is ignored, as are
    // requests to show or hide the instructions. The callback captures nothing, so the release
    // does not depend on this component.
    Animate::Call(0.1f, [] { Locked() = false; }, true);
}

}
