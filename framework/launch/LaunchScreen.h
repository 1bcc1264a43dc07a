/*
 * Declares the components that make up the launch screen. GLS_Manager holds the scope and task
 * displays, the leaderboards and the instructions, and drives them all from one call to Show. That
 * call may come before or after OnStarted, and _isShown tells OnStarted which it was.
 */
#pragma once
#include "core/collections/CollectionLoader.h"
#include "framework/launch/LaunchInstructions.h"
#include "framework/launch/LaunchLeaderboard.h"
#include "online/records/AchievementRecords.h"
#include "online/records/GameRecords.h"

namespace Kelvex::GameLaunchScreen {

/// Whom the child plays against, or whether a clock runs.
class GLS_ScopeDisplay : public Component {
public:
    void Initialise(const GamesFramework::Common::GameMetadata& game, const std::string& scope);
    static std::string GetHumanReadableScopeName(const std::string& scope, bool isMultiplayer, bool hasTimer);
    AssetRef<Sprite> GetScopeSprite(const std::string& scope, bool hasTimer) const;

private:
    void ShowContentArea();

    // parentObj and loadingSpinnerObj take turns: Initialise shows the spinner, and
    // ShowContentArea swaps it for the content.
    Ref<SceneObject> parentObj, loadingSpinnerObj, scopeParent;
    Ref<Text> displayNameText, scopeText, versusText;
    // avatarImage may be missing, and then no portrait is requested; scopeImage has to be set.
    Ref<Image> avatarImage, scopeImage;
    AssetRef<Sprite> worldSprite, schoolSprite, robotSprite, singlePlayerSprite, timerSprite, noTimerSprite;
    DESCRIBE(GLS_ScopeDisplay, (Component), parentObj, loadingSpinnerObj, scopeParent, displayNameText, scopeText, versusText,
             avatarImage, scopeImage, worldSprite, schoolSprite, robotSprite, singlePlayerSprite, timerSprite, noTimerSprite)
};

/// What the child works on.
class GLS_TaskDisplay : public Component {
public:
    void Initialise();

private:
    Ref<SceneObject> taskDisplayParent;
    Ref<Text> taskTitle;
    Ref<Image> subjectIcon;
    // mathsIcon also serves for a subject that is neither spelling nor english.
    AssetRef<Sprite> mathsIcon, spellingIcon, englishIcon;
    DESCRIBE(GLS_TaskDisplay, (Component), taskDisplayParent, taskTitle, subjectIcon, mathsIcon, spellingIcon, englishIcon)
};

/// What a child sees before a game: picture, opponents, task, badge, instructions, best score and leaderboards. Each part
/// fills when its answer comes, and stays away without one.
class GLS_Manager : public Component {
public:
    // Templates are looked up in this bundle by badge code, then under "default".
    static constexpr const char* BADGES_BUNDLE = "badges";
    /// For the badges to arrive, in seconds.
    static constexpr float TIMEOUT = 6;

    // Empty statistics are allowed and mean neither past plays nor a best score.
    void Show(const GamesFramework::Common::GameMetadata& game, const std::string& scope,
              const std::optional<::Synchronisation::GameStatisticsResponse>& statistics);
    /// Without its unit.
    static std::string ReturnFormattedScoreForGame(const GamesFramework::Common::GameMetadata& game, int score);

    void OnCreated() override;
    void OnStarted() override;

private:
    void ShowScreenshot(const std::string& gameId);
    // Goes no further than hiding the badge area unless the user is a student and the game names a
    // badge.
    void ShowBadge(const std::string& badgeName);
    Routine BadgeRoutine(std::string badgeName);

    // Only loadingTextTf may be left unset; the others are used without a check.
    Ref<SceneObject> parentTf, gameScreenshotLoadingSpinner, badgeAreaParent, badgeSpawnPos, bestScoreParent, loadingTextTf;
    Ref<Text> gameTitleText, badgeDisplayText, bestScoreText;
    Ref<SpriteCollectionLoader> gameScreenshotLoader;
    Ref<Image> gameScreenshotImage;
    Ref<GLS_ScopeDisplay> scopeDisplay;
    Ref<GLS_TaskDisplay> taskDisplay;
    Ref<GLS_LeaderboardManager> leaderboardsManager;
    Ref<GLS_InstructionsManager> instructionsScreen;
    // Laid over the graphics of a badge not yet achieved; an achieved one gets a null material
    // instead.
    AssetRef<Material> grayscaleMaterial;
    // Set by Show and not reset by this class.
    bool _isShown = false;
    DESCRIBE(GLS_Manager, (Component), parentTf, gameScreenshotLoadingSpinner, badgeAreaParent, badgeSpawnPos, bestScoreParent,
             loadingTextTf, gameTitleText, badgeDisplayText, bestScoreText, gameScreenshotLoader, gameScreenshotImage,
             scopeDisplay, taskDisplay, leaderboardsManager, instructionsScreen, grayscaleMaterial)
};

}
