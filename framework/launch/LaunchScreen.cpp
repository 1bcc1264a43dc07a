/*
 * Fills the screen shown before a game, keeping the slower parts hidden or behind a spinner until
 * their answer comes. GLS_Manager::Show is the way in: it makes the root active, hands the game to
 * the scope, task, instructions and leaderboard components, and starts the screenshot and the
 * badge itself. Portrait, screenshot and badge arrive through callbacks or a routine, in no fixed
 * order, and none holds up the others. The current user and activity are read from shared state,
 * and either may be missing.
 */
#include "framework/launch/LaunchScreen.h"

#include "core/content/AssetBundleManager.h"
#include "core/log/EditorDebug.h"
#include "engine/content/Assets.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/game/LobbyObject.h"
#include "framework/together/PlayerPortrait.h"
#include "online/api/WebAPI.h"
#include "online/records/Activity.h"
#include "online/user/User.h"

namespace Kelvex::GameLaunchScreen {

REGISTER_TYPE(GLS_ScopeDisplay)
REGISTER_TYPE(GLS_TaskDisplay)
REGISTER_TYPE(GLS_Manager)

using ::Common::User;
using Achievements::BadgeData;

// Only a multiplayer game looks at the scope, and there anything but world or class counts as a
// robot. Multiplayer with scope "class" reads the key GameLaunchScreen/ScopeDisplay_School; a
// single-player game with a clock reads the one ending in Timed.
std::string GLS_ScopeDisplay::GetHumanReadableScopeName(const std::string& scope, bool isMultiplayer, bool hasTimer) {
    const char* kind = isMultiplayer ? scope == "world" ? "World" : scope == "class" ? "School" : "Robot"
                       : hasTimer    ? "Timed"
                                     : "NotTimed";
    return Language::Now().Text(std::string("GameLaunchScreen/ScopeDisplay_") + kind);
}

// Unlike the name, the picture goes by the scope first: the timer matters only for "single", and
// an unknown scope gives no sprite instead of the robot.
AssetRef<Sprite> GLS_ScopeDisplay::GetScopeSprite(const std::string& scope, bool hasTimer) const {
    return scope == "world"      ? worldSprite
           : scope == "class"    ? schoolSprite
           : scope == "computer" ? robotSprite
           : scope != "single"   ? nullptr
           : hasTimer            ? timerSprite
                                 : noTimerSprite;
}

void GLS_ScopeDisplay::Initialise(const GamesFramework::Common::GameMetadata& game, const std::string& scope) {
    parentObj->SetActive(false);
    loadingSpinnerObj->SetActive(true);
    auto user = User::Current();
    displayNameText->SetText(!game.Multiplayer ? Language::Now().Text("GameLaunchScreen/ScopeDisplay_SinglePlayer")
                             : user            ? user->DisplayName
                                               : "");
    versusText->Object().SetActive(game.Multiplayer);
    scopeText->SetText(GetHumanReadableScopeName(scope, game.Multiplayer, game.HasTimer));
    scopeParent->SetActive(true);
    scopeImage->SetSprite(GetScopeSprite(scope, game.HasTimer));
    // With no image to fill, no opponent or no user there is nothing to wait for, so the content
    // shows at once. The request below relies on this check, as it uses avatarImage and user
    // unguarded.
    if (!avatarImage || !game.Multiplayer || !user) {
        if (avatarImage) avatarImage->SetSprite(singlePlayerSprite);
        return ShowContentArea();
    }
    GamesFramework::Manager::RequestPlayerPortrait(
        user->Id,
        {this, [this](const AssetRef<Sprite>& face) {
             avatarImage->SetSprite(face);
             avatarImage->Object().SetActive(true);
             ShowContentArea();
         }},
        // The rest is worth seeing without a face.
        {this, [this] {
             avatarImage->Object().SetActive(false);
             ShowContentArea();
         }});
}

void GLS_ScopeDisplay::ShowContentArea() {
    parentObj->SetActive(true);
    loadingSpinnerObj->SetActive(false);
}

void GLS_TaskDisplay::Initialise() {
    auto activity = Activities::Activity::Current();
    // Set both ways, so a display hidden for want of an activity comes back when a later call
    // finds one.
    taskDisplayParent->SetActive(activity != nullptr);
    if (!activity) return ::Common::EditorDebug::Log("Activity.Current was null when trying to initialise GameLaunchScreenTaskDisplay");
    taskTitle->SetText(activity->Title());
    subjectIcon->SetSprite(activity->subject == "spelling" ? spellingIcon : activity->subject == "english" ? englishIcon : mathsIcon);
}

void GLS_Manager::OnCreated() { Locked() = false; }
void GLS_Manager::OnStarted() {
    // Show may have run before this; hiding the root then would take away a screen already in use.
    if (!_isShown) parentTf->SetActive(false);
}

// Keeps what stands before the first space, so "12 points" gives "12". A text without a space
// stays whole, and so does one that begins with a space, whose first part would be empty.
std::string GLS_Manager::ReturnFormattedScoreForGame(const GamesFramework::Common::GameMetadata& game, int score) {
    auto text = game.FormatScore(score);
    auto first = text.substr(0, text.find(' '));
    return first.empty() ? text : first;
}

void GLS_Manager::Show(const GamesFramework::Common::GameMetadata& game, const std::string& scope,
                       const std::optional<::Synchronisation::GameStatisticsResponse>& statistics) {
    _isShown = true;
    parentTf->SetActive(true);
    if (auto lobby = World::Now().Find<GamesFramework::Manager::LobbyObject>()) lobby->HideLobbyHeader();
    if (loadingTextTf) loadingTextTf->SetActive(false);
    gameTitleText->SetText(game.DisplayName());
    ShowScreenshot(game.GameId);
    scopeDisplay->Initialise(game, scope);
    taskDisplay->Initialise();
    instructionsScreen->Initialise(game);
    // Missing statistics count as never played, so the instructions open.
    if (statistics && statistics->play_count > 0) instructionsScreen->Hide(true);
    else instructionsScreen->Show(true);
    ShowBadge(game.GameBadgeName);
    // A best score of 0 is treated as having none.
    bool hasBest = statistics && statistics->best_score != 0;
    bestScoreParent->SetActive(hasBest);
    if (hasBest) bestScoreText->SetText(ReturnFormattedScoreForGame(game, statistics->best_score));
    leaderboardsManager->Initialise(game);
    leaderboardsManager->HideLeaderboard();
}

void GLS_Manager::ShowScreenshot(const std::string& gameId) {
    gameScreenshotLoadingSpinner->SetActive(true);
    gameScreenshotImage->SetColour({0, 0, 0, 1});
    // gameId is copied because the collection may load after the caller's string is gone. If it
    // has no picture of that name, the image stays black and the spinner stays on.
    gameScreenshotLoader->OnCollectionLoaded({this, [this, gameId] {
        auto picture = gameScreenshotLoader->Collection->GetSprite(gameId);
        if (!picture || !gameScreenshotImage) return;
        gameScreenshotImage->SetColour({1, 1, 1, 1});
        gameScreenshotImage->SetSprite(picture);
        gameScreenshotLoadingSpinner->SetActive(false);
    }});
}

void GLS_Manager::ShowBadge(const std::string& badgeName) {
    badgeAreaParent->SetActive(false);
    auto user = User::Current();
    if (!user || user->UserType != ::Common::UserType::Student || badgeName.empty()) return;
    // Badges already kept on the user are used again, which spares the request.
    if (!user->Badges.empty()) {
        StartRoutine(*this, BadgeRoutine(badgeName));
        return;
    }
    ::Synchronisation::WebAPI::GetBadges(
        {this, [this, user, badgeName](const std::vector<BadgeData>& badges) {
             // Another answer may have filled the list in the meantime; adding to it again would
             // double the badges.
             if (user->Badges.empty())
                 for (auto& badge : badges) user->Badges.push_back(std::make_shared<BadgeData>(badge));
             StartRoutine(*this, BadgeRoutine(badgeName));
         }},
        {this, [](int code, const std::string& message) {
             Log::Error("[GameLaunchScreen] Failed to get data: (" + std::to_string(code) + ") " + message);
         }});
}

// The name is taken by value because the routine runs on after the call that started it. Each
// early exit leaves the badge area hidden, as ShowBadge set it.
Routine GLS_Manager::BadgeRoutine(std::string badgeName) {
    for (int i = 0; i < badgeSpawnPos->ChildCount(); ++i) Destroy(badgeSpawnPos->Child(i));
    auto load = GamesFramework::Assets::AssetBundleManager::LoadSingleBundle(BADGES_BUNDLE);
    // Waiting time is summed frame by frame: with steps of 0.5 s, waited first exceeds 6 at 6.5,
    // and the routine gives up.
    for (float waited = 0; !load->IsDone(); waited += Time::Step()) {
        if (waited > TIMEOUT) co_return;
        co_await NextFrame();
    }
    // Asked for only now, since the user may have changed or gone during the wait.
    auto user = User::Current();
    if (load->Failed() || !user) co_return;
    auto badge = std::find_if(user->Badges.begin(), user->Badges.end(), [&](auto& b) { return b->code == badgeName; });
    if (badge == user->Badges.end()) co_return;
    auto medal = std::dynamic_pointer_cast<const Template>(load->GetTemplate(badgeName));
    // A badge without a template of its own borrows the default one.
    if (!medal) medal = std::dynamic_pointer_cast<const Template>(load->GetTemplate("default"));
    if (!medal) co_return;
    auto& shown = Copy(medal->Object(), badgeSpawnPos.Get());
    shown.SetLocalScale(1);
    for (auto& graphic : shown.FindAllBelow<Graphic>(Also::Inactive))
        graphic->SetMaterial((*badge)->achieved ? nullptr : grayscaleMaterial);
    badgeDisplayText->SetText((*badge)->DescriptionWithoutName());
    // Comes last, so the area appears only once medal, material and text are in place.
    badgeAreaParent->SetActive(true);
}

}
